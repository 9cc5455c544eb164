/** What the sender of the event-bus demo emits, by event name. */
export interface DemoEvents {
  'message-sent': { content: string, timestamp: string }
  'count-updated': { count: number, timestamp: string }
  'global-event': { type: string, message: string, timestamp: string }
}
