import { IDBFactory } from 'fake-indexeddb'
import 'fake-indexeddb/auto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket as Socket } from 'ws'
import { login } from '@/api/login'
import { sendPrivateMessage } from '@/api/message'
import { WS_CMD } from '@/common/commands'
import { appConfig } from '@/common/config'
import { getLoginInfo, removeLoginInfo, setLoginInfo, type LoginInfo } from '@/common/login'
import { onLoginRefused } from '@/common/request'
import { modals, sheets, showActionSheet } from '@/platform/feedback'
import { relaunch, startNavigation, topPage } from '@/platform/navigation'
import { chatStore } from '@/store/chatStore'
import { userStore } from '@/store/userStore'
import { demoPassword } from '../../backend/demo/users'
import { startServer } from '../../backend/server'
import { app } from './app'
import { handleFrame } from './frames'

/** The app's waits (10 s to reconnect, 5 s to retry) pass this many times faster. */
const speed = 100
const realTimeout = globalThis.setTimeout
const realFetch = globalThis.fetch

/** The chance of each kind of network failure. */
const noTrouble = { drop: 0, delay: 0, brokenFrame: 0, lostCall: 0, refusedCall: 0, expiredToken: 0 }
const trouble = { ...noTrouble }
const happens = (chance: number) => Math.random() < chance

class ShakySocket extends Socket {
  constructor(url: string) {
    super(url)
    // A browser's socket doesn't throw when it is closed while it opens.
    this.on('error', () => {})
    this.on('message', () => {
      if (happens(trouble.drop)) return this.terminate()
      if (!happens(trouble.delay)) return
      this.pause()
      realTimeout(() => this.resume(), Math.random() * 40)
    })
  }

  /** Now and then a broken frame is slipped in before a real one. */
  emit(event: string, ...args: unknown[]): boolean {
    if (event === 'message' && happens(trouble.brokenFrame)) super.emit(event, Buffer.from(brokenFrames[Math.floor(Math.random() * brokenFrames.length)]!), false)
    return super.emit(event, ...args)
  }
}
const brokenFrames = [
  '{"cmd":3',
  'null',
  '{"cmd":4,"code":1000}',
  '{"cmd":3,"code":1000,"data":"?"}',
  '{"cmd":3,"code":1000,"data":{"type":0,"content":"?"}}',
  '{"cmd":5,"code":1000,"data":{"type":0,"content":"?"}}',
  '{"cmd":3,"code":1000,"data":{"type":30,"content":"?"}}',
  '{"cmd":-1,"code":1000,"data":{}}',
]

let backend: Awaited<ReturnType<typeof startServer>>
let friendToken = ''
let sentCalls = 0
/** Only a token that has worked once may expire, because the app rightly signs out when every new token is refused. */
let provenToken: string | undefined
const person = { id: 1, phoneNo: '13800000001' }
const friend = { id: 2, phoneNo: '13800000002' }
const chat = { type: 'PRIVATE', targetId: friend.id } as const

/** The friend sends past the simulated failures. */
async function sendAsFriend(content: string) {
  const call = (url: string, payload: object, accesstoken = '') => backend.server.inject({ method: 'POST', url: `/v1-zanth${url}`, payload, headers: { accesstoken } })
  friendToken ||= (await call('/user/login', { userName: friend.phoneNo, password: demoPassword, loginType: 1 })).json().data.accessToken
  await call('/im/message/private/send', { recvId: person.id, type: 0, content }, friendToken)
}

const until = (isTrue: () => boolean) => vi.waitFor(() => expect(isTrue()).toBe(true), { timeout: 20_000, interval: 20 })

beforeEach(async () => {
  Object.assign(trouble, noTrouble)
  friendToken = ''
  vi.stubGlobal('WebSocket', ShakySocket)
  vi.stubGlobal('setTimeout', (run: () => void, delay = 0, ...args: []) => realTimeout(run, delay / speed, ...args))
  window.setTimeout = globalThis.setTimeout as never
  vi.stubGlobal('fetch', async (...args: Parameters<typeof fetch>) => {
    sentCalls++
    const token = getLoginInfo()?.accessToken
    const session = backend.api.sessions.find(token)
    if (session && token === provenToken && happens(trouble.expiredToken)) session.expires = 0
    if (happens(trouble.lostCall)) throw new TypeError('连接中断')
    if (happens(trouble.refusedCall)) return Response.json({ code: 5000, message: '拒绝', data: null })
    const reply = await realFetch(...args)
    provenToken = token
    return reply
  })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  localStorage.clear()
  vi.stubGlobal('indexedDB', new IDBFactory())
  const page = async () => ({ default: {} })
  startNavigation({ 'pages/login/login': page, 'pages/home/index': page })
  await relaunch('pages/home/index')
  onLoginRefused(app.exit)
})

afterEach(async () => {
  app.exit()
  await backend.close()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

async function signIn() {
  setLoginInfo(await login({ userName: person.phoneNo, password: demoPassword, code: '', loginType: 1 }) as LoginInfo)
  expect(await app.init()).toBe(true)
  await until(() => !!chatStore.findChatByFriend(friend.id) && backend.api.hub.isOnline(person.id))
  await chatStore.historyOf(chat)!.open()
  while (await chatStore.historyOf(chat)!.loadOlder());
}

async function start() {
  backend = await startServer({ port: 0 })
  appConfig.BASE_URL = backend.url
  appConfig.WS_URL = `${backend.url.replace('http', 'ws')}/zanth-socket`
  await signIn()
}

/** The ids of the chat's messages in the back end, in order. */
const stored = () => backend.api.world.table('messages')
  .filter(({ recvId, sendId }) => [recvId, sendId].every(id => id === person.id || id === friend.id)).map(({ id }) => id)
const shown = () => chatStore.findChatByFriend(friend.id)!.messages.map(({ id }) => id)

/** Alone, the long tests take some ten seconds each. Beside a whole suite they get a fraction of the processor. */
const LONG = 180_000

test('1,000 messages of two people arrive once and in order over a connection that breaks and a token that expires', async () => {
  await start()
  Object.assign(trouble, { drop: 0.02, delay: 0.1, brokenFrame: 0.02, expiredToken: 0.05 })
  const unreadBefore = chatStore.findChatByFriend(friend.id)!.unreadCount
  for (let i = 0; i < 500; i++) {
    await sendAsFriend(`第 ${i} 条`)
    const message = await sendPrivateMessage({ recvId: friend.id, type: 0, content: `回复 ${i}`, tmpId: `own-${i}` })
    chatStore.insertMessage({ ...message, selfSend: true }, chat)
  }
  Object.assign(trouble, noTrouble)
  await until(() => shown().length >= stored().length && !chatStore.isLoading)
  expect(shown()).toEqual(stored())
  expect(chatStore.findChatByFriend(friend.id)!.unreadCount).toBe(unreadBefore + 500)
}, LONG)

test('a list that gets no answer after a reconnection is asked for again, and the user stays signed in', async () => {
  await start()
  const shakyFetch = globalThis.fetch
  let friendLists = 0
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    if (url.includes('/im/friend/list') && ++friendLists === 1) throw new TypeError('连接中断')
    return shakyFetch(url, init)
  })
  app.reconnectWs()
  await sendAsFriend('断线时发的')
  await until(() => app.isExit || (friendLists === 2 && shown().length >= stored().length))
  expect([app.isExit, shown()]).toEqual([false, stored()])
})

test('what a user is being asked goes with his login, and only the reason for its end stays', async () => {
  await start()
  void showActionSheet(['保存我的内容'])
  // Another tab of the browser can have forgotten the login before this one hears of its end.
  removeLoginInfo()
  handleFrame(WS_CMD.FORCE_OFFLINE, {}, app)
  app.end()
  expect([sheets.length, modals.map(({ content }) => content)]).toEqual([0, ['您已在其他地方登录，将被强制下线']])
})

test('whatever fails at random, the app ends connected with every message once, or on the sign-in page with nothing left behind', async () => {
  await start()
  for (let round = 0; round < 6; round++) {
    Object.assign(trouble, { drop: 0.05, delay: 0.1, brokenFrame: 0.1, lostCall: 0.03, refusedCall: 0.05, expiredToken: 0.1 })
    for (let i = 0; i < 60; i++) {
      await sendAsFriend(`第 ${round}-${i} 条`)
      if (i % 5 === 0) await new Promise(resolve => realTimeout(resolve, 5))
    }
    Object.assign(trouble, noTrouble)
    await until(() => app.isExit || shown().length >= stored().length)
    if (app.isExit) {
      await until(() => topPage()?.path === 'pages/login/login' && !backend.api.hub.isOnline(person.id))
      const callsBefore = sentCalls
      // Longer than the longest wait of the app.
      await new Promise(resolve => realTimeout(resolve, 25_000 / speed))
      expect([sentCalls - callsBefore, getLoginInfo(), chatStore.chats, userStore.userInfo, backend.api.hub.isOnline(person.id)])
        .toEqual([0, undefined, [], {}, false])
      await signIn()
      await until(() => shown().length >= stored().length)
    }
    expect(shown()).toEqual(stored())
  }
}, LONG)
