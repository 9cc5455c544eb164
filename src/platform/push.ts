/** Push notifications need the optional plugin @capacitor/push-notifications, which a browser doesn't have. */
import { findPlugin } from './system'

/** What the plugin's events carry. */
interface PushEvents {
  registration: { value: string }
  registrationError: { error: string }
  pushNotificationActionPerformed: { notification: { data: Record<string, unknown> } }
}

interface PushNotifications {
  requestPermissions: () => Promise<unknown>
  register: () => Promise<void>
  removeAllDeliveredNotifications: () => Promise<void>
  addListener: <Name extends keyof PushEvents>(event: Name, listener: (data: PushEvents[Name]) => void) => unknown
}

const plugin = findPlugin<PushNotifications>('PushNotifications')

export const hasPush = !!plugin

let clientId: Promise<string> | undefined

/** The device's id with the push service. The phone may first ask the user whether it may notify. */
export function getClientId(): Promise<string> {
  clientId ??= new Promise((resolve, reject) => {
    if (!plugin) return reject(new Error('没有推送服务'))
    plugin.addListener('registration', ({ value }) => {
      clientId = Promise.resolve(value)
      resolve(value)
    })
    plugin.addListener('registrationError', ({ error }) => reject(new Error(error)))
    plugin.requestPermissions().then(plugin.register).catch(reject)
  })
  clientId.catch(() => { clientId = undefined })
  return clientId
}

export async function clearNotifications(): Promise<void> {
  await plugin?.removeAllDeliveredNotifications()
}

/** What a tapped notification carries. */
export interface NotificationData { type?: number, sendId?: number, groupId?: number, content?: string, payload?: { type?: number } }

/** Some push services carry every value as a text. */
function readNotification(data: Record<string, unknown>): NotificationData {
  const toNumber = (value: unknown) => value === undefined ? undefined : Number(value)
  return {
    type: toNumber(data.type),
    sendId: toNumber(data.sendId),
    groupId: toNumber(data.groupId),
    content: data.content as string | undefined,
    payload: typeof data.payload === 'string' ? JSON.parse(data.payload) : data.payload as NotificationData['payload'],
  }
}

let handleClick: ((data: NotificationData) => void) | undefined
/** A notification tap that started the app is kept until the first listener is set. */
let waiting: NotificationData | undefined

function receiveClick(data: Record<string, unknown>) {
  const click = readNotification(data)
  if (handleClick) handleClick(click)
  else waiting = click
}
void plugin?.addListener('pushNotificationActionPerformed', ({ notification }) => receiveClick(notification.data))
// In a browser this event simulates a tapped notification.
addEventListener('notificationclick', event => receiveClick((event as CustomEvent).detail))

/** A new listener replaces the previous one. */
export function onNotificationClick(listener: (data: NotificationData) => void): void {
  handleClick = listener
  if (waiting) listener(waiting)
  waiting = undefined
}
