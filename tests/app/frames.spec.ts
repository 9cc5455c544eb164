/** The socket frames that no journey of an area brings about. The development back end has no cause to send some of them. */
import type { Locator, Page } from '@playwright/test'
import { renameGroup } from '../../backend/chats/groups'
import { postMessage, toMessage } from '../../backend/chats/messages'
import { toFriendRequest } from '../../backend/contacts/requests'
import { findContractMember } from '../../backend/contracts/contracts'
import { removeMember } from '../../backend/contracts/members'
import type { Backend } from '../../backend/server'
import { MessageType, TODO_SIGNAL } from '../../src/api/message'
import { WS_CMD } from '../../src/common/commands'
import type { PagePath } from '../../src/pages'
import { openContract } from '../contracts/steps'
import { expect, test } from '../world'

const { PRIVATE_MESSAGE, GROUP_MESSAGE, SYSTEM_MESSAGE, SERVER_ERROR } = WS_CMD

const send = ({ api, demo }: Backend, cmd: number, data: object) => api.hub.send(demo.users.gu.id, cmd, data)
const untilOnline = ({ api }: Backend, userId: number) => expect.poll(() => api.hub.isOnline(userId), { timeout: 20_000 }).toBe(true)
/** Resolves while the phone is offline, which lasts only a moment if its last attempt to connect is long ago. */
async function breakConnection(backend: Backend) {
  const { api: { hub }, demo: { users: { gu } } } = backend
  const broken = new Promise<void>(resolve => hub.onPresence((id, isOnline) => {
    if (id === gu.id && !isOnline) resolve()
  }))
  send(backend, SERVER_ERROR, {})
  await broken
}
const text = (words: string) => (phone: Page) => phone.getByText(words).filter({ visible: true })

interface Case {
  path: PagePath
  /** The name of a chat to open from the list. */
  chat?: string
  cause: (backend: Backend) => void
  brings?: (phone: Page) => Locator
  removes?: (phone: Page) => Locator
}

const cases: Record<string, Case> = {
  'a friend comes online': {
    path: 'pages/address-book/friend-list',
    cause: (backend) => {
      const content = JSON.stringify({ userId: backend.demo.users.lin.id, online: true })
      send(backend, PRIVATE_MESSAGE, { type: MessageType.FRIEND_ONLINE, content })
    },
    brings: phone => phone.getByTitle('用户当前在线'),
  },
  'a friend request is taken back': {
    path: 'pages/address-book/address-book',
    cause: (backend) => {
      const content = JSON.stringify(toFriendRequest(backend.api, backend.demo.contacts.waitingRequest))
      send(backend, PRIVATE_MESSAGE, { type: MessageType.FRIEND_REQ_RECALL, content })
    },
    removes: phone => phone.getByRole('button', { name: /新的好友\s*1|1\s*新的好友/ }),
  },
  'somebody who is no friend writes': {
    path: 'pages/chat/chat',
    cause: ({ api, demo: { users } }) => postMessage(api, { sendId: users.zhao.id, recvId: users.gu.id, content: '您好' }),
    brings: text('赵一航'),
  },
  'a group is renamed': {
    path: 'pages/chat/chat',
    chat: '储能项目周会',
    cause: ({ api, demo }) => renameGroup(api, demo.chats.weeklyMeeting.id, '并网专题会'),
    brings: text('并网专题会'),
  },
  'another message is pinned': {
    path: 'pages/chat/chat',
    chat: '储能项目周会',
    cause: (backend) => {
      const { api, demo: { users, chats } } = backend
      const groupId = chats.weeklyMeeting.id
      const pinned = toMessage(api, postMessage(api, { sendId: users.lin.id, groupId, content: '改到周四' }), users.gu.id)
      send(backend, GROUP_MESSAGE, { type: MessageType.GROUP_TOP_MESSAGE, groupId, content: JSON.stringify(pinned) })
    },
    brings: text('林嘉树: 改到周四'),
    removes: text('周雅宁: 本周五'),
  },
  'the pinned message is taken down': {
    path: 'pages/chat/chat',
    chat: '储能项目周会',
    cause: backend => send(backend, GROUP_MESSAGE, { type: MessageType.GROUP_TOP_MESSAGE, groupId: backend.demo.chats.weeklyMeeting.id, content: '' }),
    removes: text('周雅宁: 本周五'),
  },
  'the account is banned': {
    path: 'pages/home/index',
    cause: backend => send(backend, SYSTEM_MESSAGE, { type: MessageType.USER_BANNED, content: '发布虚假项目' }),
    brings: text('您的账号已被管理员封禁，原因:发布虚假项目'),
    removes: phone => phone.getByRole('button', { name: '个人信息' }),
  },
}

for (const [name, { path, chat, cause, brings, removes }] of Object.entries(cases)) {
  test(`an open page follows when ${name}`, async ({ backend, openAs }) => {
    const phone = await openAs('顾明远', path)
    if (chat) {
      await phone.getByRole('heading', { name: chat }).tap()
      await expect(phone.getByLabel('发送消息')).toBeVisible()
    }
    if (removes) await expect(removes(phone)).toBeVisible()
    if (brings) await expect(brings(phone)).toBeHidden()

    // A record that the page has asked for before may arrive after the frame and undo it.
    await expect(async () => {
      cause(backend)
      if (removes) await expect(removes(phone)).toBeHidden({ timeout: 3000 })
      if (brings) await expect(brings(phone)).toBeVisible({ timeout: 3000 })
    }).toPass({ timeout: 20_000 })
  })
}

test('the signal of a to-do lights the bell', async ({ backend, openAs }) => {
  const { api, demo: { users: { zhao } } } = backend
  for (const notice of api.world.table('notices').all()) notice.isRead = true
  const phone = await openAs('赵一航')
  await phone.getByRole('button', { name: '数字空间', exact: true }).tap()
  await expect(phone.getByText('创建您的数字空间')).toBeVisible()
  const dot = phone.locator('.van-badge--dot:visible')
  await expect(dot).toBeHidden()

  // The tab's own count may arrive after a signal and put the dot out again.
  await expect(async () => {
    api.hub.send(zhao.id, GROUP_MESSAGE, { type: TODO_SIGNAL })
    await expect(dot).toBeVisible({ timeout: 1000 })
  }).toPass({ timeout: 20_000 })
})

test('after a fault of the server\'s socket the app connects anew and fetches what it missed', async ({ backend, openAs }) => {
  const { api, demo: { users: { gu, lin }, contracts: { testingGroup } } } = backend
  const phone = await openAs('顾明远', 'pages/chat/chat')
  await breakConnection(backend)
  postMessage(api, { sendId: lin.id, recvId: gu.id, content: '断线时发的' })
  await untilOnline(backend, gu.id)
  await expect(phone.getByText('断线时发的')).toBeVisible()

  await openContract(phone, testingGroup.name)
  await breakConnection(backend)
  removeMember(api, testingGroup, findContractMember(api, testingGroup.id, gu.id)!)
  await expect(phone.getByText('您已被移出签约频道')).toBeVisible({ timeout: 20_000 })
})
