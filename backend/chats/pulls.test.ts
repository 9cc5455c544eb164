import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { markPrivateChatRead, MessageStatus, MessageType, pullPrivateMessages, type ChatMessage } from '@/api/message'
import { toRequest } from '@/common/call'
import { WS_CMD } from '@/common/commands'
import { signIn } from '../demo/users.ts'
import { startServer, type Backend } from '../server.ts'
import { callAs } from '../testing.ts'
import { postMessage } from './groups.ts'

let backend: Backend
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

const writeToZhao = (count: number) => Array.from({ length: count }, (_, i) =>
  postMessage(backend.api, { sendId: backend.demo.users.gu.id, recvId: backend.demo.users.zhao.id, content: `第 ${i} 条` }))

/** A device of 赵一航 with a login and a socket of its own. */
async function openDevice() {
  const { accessToken } = await signIn(backend, '赵一航')
  const socket = new WebSocket(`${backend.url.replace('http', 'ws')}/zanth-socket`)
  const frames: { cmd: number, data: ChatMessage }[] = []
  socket.on('message', text => frames.push(JSON.parse(String(text))))
  await new Promise(resolve => socket.on('open', resolve))

  /** Frames keep their order, so all earlier ones are there when the answer to this one is. Returns the messages among them. */
  async function exchange(cmd: number, data = {}) {
    socket.send(JSON.stringify({ cmd, data }))
    await vi.waitFor(() => expect(frames.at(-1)?.cmd).toBe(cmd), { timeout: 5000 })
    return frames.splice(0).filter(frame => frame.cmd === WS_CMD.PRIVATE_MESSAGE).map(frame => frame.data)
  }
  await exchange(WS_CMD.LOGIN, { accessToken })

  const receive = () => exchange(WS_CMD.HEARTBEAT)
  async function pull() {
    await backend.server.inject({ url: toRequest(pullPrivateMessages, {}).url, query: { minId: '0' }, headers: { accessToken } })
    return (await receive()).filter(({ type }) => type === MessageType.TEXT)
  }
  return { pull, receive }
}

test('a pull reaches only the device that asked', async () => {
  writeToZhao(1)
  const [phone, tablet] = [await openDevice(), await openDevice()]
  expect(await phone.pull()).toHaveLength(1)
  expect(await tablet.receive()).toEqual([])
})

test('a new device gets all unread messages, and a read call counts only up to the message that it names', async () => {
  const written = writeToZhao(70)
  const zhao = await callAs(backend, '赵一航')
  await zhao(markPrivateChatRead, { friendId: backend.demo.users.gu.id, maxId: written[4]!.id })
  const pulled = await (await openDevice()).pull()
  expect(pulled.map(({ id, status }) => [id, status])).toEqual(written.slice(5).map(({ id }) => [id, MessageStatus.SENT]))
})
