import 'fake-indexeddb/auto'
import { IDBFactory } from 'fake-indexeddb'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket as Socket } from 'ws'
import { demoPassword } from '../../backend/seed'
import { startServer } from '../../backend/server'
import { sendPrivateMessage } from '@/api/im'
import { login } from '@/api/user'
import { appConfig } from '@/common/config'
import { getLoginInfo, setLoginInfo, type LoginInfo } from '@/common/login'
import { onLoginRefused } from '@/common/request'
import { relaunch, startNavigation, topPage } from '@/platform/navigation'
import { chatStore } from '@/store/chatStore'
import { app } from './app'

/** The app's waits (10 s to reconnect, 5 s to retry) pass this many times faster. */
const speed = 200
const realTimeout = globalThis.setTimeout
const realFetch = globalThis.fetch

/** What goes wrong on the way. Each is the chance that it happens. */
const trouble = { drop: 0, brokenFrame: 0, lostCall: 0, refusedCall: 0 }
const happens = (chance: number) => Math.random() < chance

class ShakySocket extends Socket {
  constructor(url: string) {
    super(url)
    this.on('message', () => { if (happens(trouble.drop)) this.terminate() })
  }

  /** The browser's socket hands over text. */
  emit(event: string, ...args: any[]): boolean {
    if (event === 'message' && happens(trouble.brokenFrame)) super.emit(event, Buffer.from(brokenFrames[Math.floor(Math.random() * brokenFrames.length)]!), false)
    return super.emit(event, ...args)
  }
}
const brokenFrames = ['{"cmd":3', 'null', '{"cmd":4,"code":1000}', '{"cmd":3,"code":1000,"data":{"type":30,"content":"?"}}', '{"cmd":-1,"code":1000,"data":{}}']

let backend: Awaited<ReturnType<typeof startServer>>
const person = { id: 1, phoneNo: '13800000001' }
const friend = { id: 2, phoneNo: '13800000002' }
const chat = { type: 'PRIVATE', targetId: friend.id } as const

async function callAs(loginInfo: LoginInfo, method: 'POST' | 'PUT', url: string, payload = {}) {
  const reply = await backend.server.inject({ method, url: `/v1-zanth${url}`, payload, headers: { accesstoken: loginInfo.accessToken } })
  return reply.json()
}

const until = (isTrue: () => boolean) => vi.waitFor(() => expect(isTrue()).toBe(true), { timeout: 20_000, interval: 20 })

beforeEach(async () => {
  Object.assign(trouble, { drop: 0, brokenFrame: 0, lostCall: 0, refusedCall: 0 })
  vi.stubGlobal('WebSocket', ShakySocket)
  vi.stubGlobal('setTimeout', (run: () => void, delay = 0, ...args: []) => realTimeout(run, delay / speed, ...args))
  window.setTimeout = globalThis.setTimeout as never
  vi.stubGlobal('fetch', async (...args: Parameters<typeof fetch>) => {
    if (happens(trouble.lostCall)) throw new TypeError('连接中断')
    if (happens(trouble.refusedCall)) return Response.json({ code: 5000, message: '拒绝', data: null })
    return realFetch(...args)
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

async function start(tokenLife?: number) {
  backend = await startServer({ port: 0, tokenLife })
  appConfig.BASE_URL = backend.url
  appConfig.WS_URL = `${backend.url.replace('http', 'ws')}/zanth-socket`
  setLoginInfo(await login({ userName: person.phoneNo, password: demoPassword, code: '', loginType: 1 }) as LoginInfo)
  expect(await app.init()).toBe(true)
  await until(() => !!chatStore.findChatByFriend(friend.id) && backend.api.hub.isOnline(person.id))
  await chatStore.openMessages(chatStore.findChatIdx(chat))
}

/** What the back end holds of the chat, in its order. */
const stored = () => backend.api.world.table<any>('messages')
  .filter(({ recvId, sendId }) => [recvId, sendId].every(id => id === person.id || id === friend.id)).map(({ id }) => id)
const shown = () => chatStore.findChatByFriend(friend.id)!.messages.map(({ id }) => id)

test('1,000 messages of two people arrive once and in order over a connection that breaks and a token that expires', async () => {
  await start(400)
  const { data: friendLogin } = (await backend.server.inject({
    method: 'POST',
    url: '/v1-zanth/user/login',
    payload: { userName: friend.phoneNo, password: demoPassword, loginType: 1 },
  })).json()
  backend.api.sessions.find(friendLogin.accessToken)!.expires = Infinity
  trouble.drop = 0.02
  trouble.brokenFrame = 0.02

  const unreadBefore = chatStore.findChatByFriend(friend.id)!.unreadCount
  for (let i = 0; i < 500; i++) {
    await callAs(friendLogin, 'POST', '/im/message/private/send', { recvId: person.id, type: 0, content: `第 ${i} 条` })
    const message = await sendPrivateMessage({ recvId: friend.id, type: 0, content: `回复 ${i}`, tmpId: `own-${i}` })
    chatStore.insertMessage({ ...message, selfSend: true }, chat)
  }
  trouble.drop = 0
  await until(() => shown().length >= stored().length && !chatStore.isLoading)
  expect(shown()).toEqual(stored())
  expect(chatStore.findChatByFriend(friend.id)!.unreadCount).toBe(unreadBefore + 500)
}, 60_000)

test('whatever fails at random, the app ends connected with every message once, or on the sign-in page', async () => {
  await start(300)
  Object.assign(trouble, { drop: 0.05, brokenFrame: 0.1, lostCall: 0.03, refusedCall: 0.05 })
  const { data: friendLogin } = (await backend.server.inject({
    method: 'POST',
    url: '/v1-zanth/user/login',
    payload: { userName: friend.phoneNo, password: demoPassword, loginType: 1 },
  })).json()
  backend.api.sessions.find(friendLogin.accessToken)!.expires = Infinity
  for (let i = 0; i < 300; i++) {
    await callAs(friendLogin, 'POST', '/im/message/private/send', { recvId: person.id, type: 0, content: `第 ${i} 条` })
    if (i % 10 === 0) await new Promise(resolve => realTimeout(resolve, 5))
  }
  Object.assign(trouble, { drop: 0, brokenFrame: 0, lostCall: 0, refusedCall: 0 })
  if (getLoginInfo()) {
    await until(() => app.isExit || shown().length >= stored().length)
    if (!app.isExit) expect(shown()).toEqual(stored())
  }
  if (app.isExit) {
    await until(() => topPage()?.path === 'pages/login/login')
    expect(chatStore.chats).toEqual([])
    await until(() => !backend.api.hub.isOnline(person.id))
  }
}, 60_000)
