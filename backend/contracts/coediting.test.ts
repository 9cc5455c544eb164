// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { ConfirmStep, startConfirmation } from '@/api/contractSigning'
import { WS_CMD } from '@/common/commands'
import { MINUTE } from '@/common/date'
import { signIn } from '../demo/users.ts'
import { startServer, type Backend } from '../server.ts'
import { callAs } from '../testing.ts'
import { modulesOf } from './modules.ts'
import { roomOf } from './rooms.ts'

let backend: Backend
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

/** A phone that has the contract open. `tell` waits until the back end has handled the frame. */
async function enter(name: string) {
  const docId = backend.demo.contracts.testingGroup.id
  const regionId = modulesOf(backend.api, docId)[1]!.id
  const socket = new WebSocket(`${backend.url.replace('http', 'ws')}/zanth-socket`)
  const frames: { cmd: number, data: { docLockInfoList: { optUser: { id: number } }[], optUser: { id: number } } }[] = []
  socket.on('message', text => frames.push(JSON.parse(String(text))))
  await new Promise(resolve => socket.on('open', resolve))
  const heard = (wanted: number) => frames.filter(({ cmd }) => cmd === wanted).map(({ data }) => data)

  async function tell(cmd: number, data?: object) {
    const beats = heard(WS_CMD.HEARTBEAT).length
    socket.send(JSON.stringify({ cmd, data: { docId, regionId, optUser: { id: 6, terminal: 3 }, ...data } }))
    socket.send(JSON.stringify({ cmd: WS_CMD.HEARTBEAT }))
    await expect.poll(() => heard(WS_CMD.HEARTBEAT).length, { interval: 5, timeout: 5000 }).toBeGreaterThan(beats)
  }
  await tell(WS_CMD.LOGIN, await signIn(backend, name))
  await tell(WS_CMD.PAGE_PRESENCE, { viewStatus: 1 })
  const holders = () => heard(WS_CMD.PAGE_PRESENCE).at(-1)?.docLockInfoList.map(({ optUser }) => optUser.id)
  return { docId, socket, tell, heard, holders }
}

test('the first lock wins, outlasts a save, holds up the confirmation and ends with its socket, or with a phone that falls silent', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const [gu, wang] = [await enter('顾明远'), await enter('王启明')]
  await gu.tell(WS_CMD.START_EDIT)
  await gu.tell(WS_CMD.MODULE_CHANGE)
  await wang.tell(WS_CMD.START_EDIT)
  await wang.tell(WS_CMD.STOP_EDIT)
  expect(wang.holders()).toEqual([1])
  await expect((await callAs(backend, '王启明'))(startConfirmation, { contractId: gu.docId })).rejects.toThrow('编辑状态')
  gu.socket.close()
  await expect.poll(wang.holders).toEqual([])

  await wang.tell(WS_CMD.START_EDIT)
  vi.advanceTimersByTime(5 * MINUTE)
  vi.useRealTimers()
  await expect.poll(() => roomOf(backend.api, gu.docId).locks).toEqual([])
})

test('a stranger hears nothing, and nobody can tell what isn\'t true', async () => {
  const [gu, wang, stranger] = [await enter('顾明远'), await enter('王启明'), await enter('赵一航')]
  await stranger.tell(WS_CMD.START_EDIT)
  await stranger.tell(WS_CMD.MODULE_CHANGE)
  for (const type of [ConfirmStep.BOTH_CONFIRMED, ConfirmStep.ENTRY_REJECTED]) await gu.tell(WS_CMD.SIGN_CONFIRM, { extFiled: JSON.stringify({ type }) })
  await gu.tell(WS_CMD.REMOVE_PEOPLE, { docId: `${gu.docId}-chat`, userIds: [4] })
  await gu.tell(WS_CMD.MODULE_CHANGE)
  await wang.tell(WS_CMD.PAGE_PRESENCE, { viewStatus: 1 })

  expect([wang.holders(), wang.heard(WS_CMD.SIGN_CONFIRM), wang.heard(WS_CMD.EXIT_CONTRACT)]).toEqual([[], [], []])
  expect(wang.heard(WS_CMD.MODULE_CHANGE)).toMatchObject([{ optUser: { id: 1 } }])
  expect(stranger.holders()).toBeUndefined()
})

test('someone who has left announces only the change of the parties', async () => {
  const { testingGroup } = backend.demo.contracts
  testingGroup.formerUserIds.push(backend.demo.users.zhao.id)
  const subjectId = modulesOf(backend.api, testingGroup.id).find(({ type }) => type === 'SUBJECT')!.id
  const [wang, leaver] = [await enter('王启明'), await enter('赵一航')]
  await leaver.tell(WS_CMD.SIGN_CONFIRM, { extFiled: JSON.stringify({ type: ConfirmStep.BACK_TO_EDIT }) })
  await leaver.tell(WS_CMD.MODULE_CHANGE)
  await leaver.tell(WS_CMD.MODULE_CHANGE, { regionId: subjectId })
  await wang.tell(WS_CMD.PAGE_PRESENCE, { viewStatus: 1 })

  expect(wang.heard(WS_CMD.SIGN_CONFIRM)).toEqual([])
  expect(wang.heard(WS_CMD.MODULE_CHANGE)).toMatchObject([{ regionId: subjectId }])
})
