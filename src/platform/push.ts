/** Push is an optional service: a browser has none, and says so. */
export async function hasPush(): Promise<boolean> {
  return false
}

/** The device's id with the push service; empty while it isn't known yet. */
export async function getClientId(): Promise<string> {
  return ''
}

export async function clearNotifications(): Promise<void> {}

/** What a tapped notification carries. */
export interface NotificationData { type?: number, sendId?: number, groupId?: number, content?: string, payload?: { type?: number } }

let handleClick = (_data: NotificationData) => {}

/** One listener at a time. In a browser the event `notificationclick` on `window` is a tapped notification. */
export function onNotificationClick(listener: (data: NotificationData) => void): void {
  handleClick = listener
}
addEventListener('notificationclick', event => handleClick((event as CustomEvent<NotificationData>).detail))
