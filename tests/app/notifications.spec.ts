import { toFriendRequest } from '../../backend/contacts/requests'
import type { Backend } from '../../backend/server'
import { MessageType } from '../../src/api/message'
import { expect, test } from '../world'

const { SYSTEM_MESSAGE, FRIEND_REQ_APPLY, RTC_SETUP_VOICE, RTC_SETUP_VIDEO, RTC_GROUP_SETUP } = MessageType

const aboutRequest = ({ api, demo }: Backend, name: keyof Backend['demo']['contacts']) =>
  ({ type: FRIEND_REQ_APPLY, content: JSON.stringify(toFriendRequest(api, demo.contacts[name])) })

const notifications: [name: string, toData: (backend: Backend) => object, shows: string][] = [
  ['a notice', () => ({ payload: JSON.stringify({ type: SYSTEM_MESSAGE }) }), '邀请消息'],
  ['an open friend request', backend => aboutRequest(backend, 'waitingRequest'), '储能论坛上见过，想请教并网流程'],
  ['an answered friend request', backend => aboutRequest(backend, 'rejectedRequest'), '该请求已被处理或撤销'],
  ['a voice call', ({ demo }) => ({ type: RTC_SETUP_VOICE, sendId: demo.users.lin.id }), '通话已结束'],
  ['a video call', ({ demo }) => ({ type: `${RTC_SETUP_VIDEO}`, sendId: `${demo.users.lin.id}` }), '通话已结束'],
  ['a group call', ({ demo }) => ({ type: RTC_GROUP_SETUP, groupId: demo.chats.weeklyMeeting.id }), '通话已结束'],
]

for (const [name, toData, shows] of notifications) {
  test(`the notification of ${name}, tapped while the app starts, shows "${shows}"`, async ({ backend, openAs }) => {
    const phone = await openAs('顾明远', 'pages/no-content/no-content')

    // The app starts anew, and its start ends only after the tap.
    let release = () => {}
    const released = new Promise<void>((resolve) => { release = resolve })
    await phone.route('**/getUserInfo', route => released.then(() => route.continue()))
    await phone.goto('/')
    await expect(phone.getByRole('button', { name: '智能制造' })).toBeVisible()
    await phone.evaluate(detail => dispatchEvent(new CustomEvent('notificationclick', { detail })), toData(backend))
    release()
    await expect(phone.getByText(shows)).toBeVisible()
  })
}
