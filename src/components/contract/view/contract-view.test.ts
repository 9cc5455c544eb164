import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { WebSocket as Socket } from 'ws'
import { toFlag } from '@/api/contract'
import { getModuleData, saveBaseInfo, saveOrgTargets, saveTools, ToolLevel, type ModuleData, type ModuleType } from '@/api/contractModule'
import { app } from '@/app/app'
import { handleFrame } from '@/app/frames'
import { appConfig } from '@/common/config'
import { setLoginInfo } from '@/common/login'
import '@/common/request'
import { close, CLOSED_BY_APP, connect, onMessage } from '@/common/wssocket'
import { modals, sheet, toast } from '@/platform/feedback'
import { createPageRecord, pageKey, pageStack } from '@/platform/navigation'
import { areChangesSaved } from '@/store/contractSaves'
import { contractStore } from '@/store/contractStore'
import { userStore } from '@/store/userStore'
import { modulesOf } from '../../../../backend/contracts/modules'
import { roomOf, tellChanged } from '../../../../backend/contracts/rooms'
import type { Connection } from '../../../../backend/core/hub'
import { signIn } from '../../../../backend/demo/users'
import { startServer, type Backend } from '../../../../backend/server'
import { stagesOf } from '../../../../backend/tasks/stages'
import { callAs } from '../../../../backend/testing'
import EntryMenu from '../../task/entry-menu.vue'
import ContractView from './contract-view.vue'

const realFetch = globalThis.fetch
/** The end of a call's path. Its next answer is lost, after the back end has acted. */
let cutCall = ''
/** The back end writes null for an empty text. */
let hasNulls = false
/** Is told of each call when it has been answered. */
let noteCall: (url: string) => unknown = () => {}
const cleanUps: (() => unknown)[] = []
const openCalls = new Set<Promise<unknown>>()

async function callLate(...args: Parameters<typeof fetch>) {
  const answer = await realFetch(...args)
  noteCall(String(args[0]))
  await new Promise(resolve => setTimeout(resolve, 100))
  if (cutCall && String(args[0]).endsWith(cutCall)) {
    cutCall = ''
    throw new TypeError('连接中断')
  }
  return hasNulls ? new Response((await answer.text()).replaceAll(':""', ':null')) : answer
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.stubGlobal('WebSocket', Socket)
  vi.stubGlobal('fetch', (...args: Parameters<typeof fetch>) => {
    const call = callLate(...args).finally(() => openCalls.delete(call))
    openCalls.add(call)
    return call
  })
})
afterEach(async () => {
  for (const cleanUp of cleanUps.splice(0).reverse()) await cleanUp()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/** 顾明远 has the contract open, with the real store and socket. Every answer takes 100 ms. */
async function open() {
  const backend: Backend = await startServer({ port: 0 })
  const { testingGroup: { id } } = backend.demo.contracts
  cleanUps.push(backend.close, async () => {
    while (openCalls.size) await Promise.allSettled(openCalls)
  })
  setLoginInfo(await signIn(backend, '顾明远'))
  appConfig.BASE_URL = backend.url
  onMessage((cmd, data) => handleFrame(cmd, data, app))
  connect(`${backend.url.replace('http', 'ws')}/zanth-socket`)
  cleanUps.push(() => close(CLOSED_BY_APP))
  await userStore.loadUser()
  await vi.waitFor(() => expect(backend.api.hub.isOnline(userStore.userInfo.id!)).toBe(true), 10_000)

  const page = createPageRecord('pages/contract-view/contract-view', {}, {})
  pageStack.splice(0, pageStack.length, page)
  await contractStore.openContract(id)
  cleanUps.push(contractStore.closeContract)
  const view = mount(ContractView, { global: { provide: { [pageKey as symbol]: page } }, attachTo: document.body })
  cleanUps.push(() => view.unmount())

  const contract = backend.api.world.table('contracts').get(id)!
  const name = () => view.get<HTMLTextAreaElement>('[aria-label=基本信息] textarea')
  const target = () => view.get<HTMLInputElement>('[aria-label=组织目标] input')
  async function write(field: ReturnType<typeof name | typeof target>, ...texts: string[]) {
    for (const text of texts) {
      field.element.focus()
      await field.setValue(text)
      field.element.blur()
    }
  }
  const { contractModuleList } = contractStore.contractObj
  await vi.waitFor(() => expect(contractModuleList.every(({ moduleType }) => contractStore.allModuleData[moduleType])).toBe(true), 10_000)
  await nextTick()
  toast.value = null
  return { backend, contract, view, name, target, write, targets: () => contract.terms.targets.map(({ targetName }) => targetName) }
}

test('whoever corrects himself while his words are being saved hears of no others, and his last words stand', async () => {
  const { contract, name, target, write, targets } = await open()
  const { name: oldName } = contract
  await write(target(), '建成联合实验是', '建成联合实验室')
  await write(name(), '检测共建合越', '检测共建合约')
  expect(await areChangesSaved()).toBe(true)
  expect([targets(), contract.name, toast.value]).toEqual([['建成联合实验室'], '检测共建合约', null])
  await write(name(), oldName, '写错的名称', oldName)
  expect(await areChangesSaved()).toBe(true)
  expect([contract.name, name().element.value]).toEqual([oldName, oldName])
})

test('a name whose answer was lost stays in its field, is saved when that is left again, and is no other party\'s', async () => {
  const { contract, name, target, write, targets } = await open()
  const { name: oldName } = contract
  cutCall = 'modify/baseInfo'
  await write(name(), '检测共建合越')
  expect(await areChangesSaved()).toBe(false)
  toast.value = null
  cutCall = 'modify/orgTarget'
  await write(target(), '建成联合实验是')
  expect(await areChangesSaved()).toBe(false)
  await vi.waitFor(() => expect(toast.value).not.toBeNull())
  expect([name().element.value, target().element.value]).toEqual(['检测共建合越', '建成联合实验是'])

  toast.value = null
  await write(name(), oldName)
  await write(target(), '建成联合实验室')
  expect(await areChangesSaved()).toBe(true)
  expect([contract.name, targets(), toast.value]).toEqual([oldName, ['建成联合实验室'], null])
})

test('whoever closes the question about another party\'s change to write on keeps his words', async () => {
  const { backend, contract, name, write } = await open()
  const wang = await callAs(backend, '王启明')
  const { id: moduleId } = modulesOf(backend.api, contract.id).find(({ type }) => type === 'BASE_INFO')!
  const answerQuestion = async (choice: number) => {
    await vi.waitFor(() => expect(sheet.value?.title).toContain('乙方的名称'))
    sheet.value!.answer(choice)
    await areChangesSaved()
  }
  name().element.focus()
  await name().setValue('甲方的名称')
  await wang(saveBaseInfo, { contractId: contract.id, moduleId, moduleType: 'BASE_INFO', contName: '乙方的名称', contNo: '' })
  name().element.blur()
  await answerQuestion(-1)
  expect([contract.name, name().element.value]).toEqual(['乙方的名称', '甲方的名称'])
  await write(name(), '甲方的新名称')
  await answerQuestion(0)
  expect([contract.name, name().element.value]).toEqual(['甲方的新名称', '甲方的新名称'])
})

test('whoever has written two things that others have changed is asked about each', async () => {
  const { backend, contract, name, target, targets } = await open()
  const wang = await callAs(backend, '王启明')
  const idOf = (type: ModuleType) => modulesOf(backend.api, contract.id).find(module => module.type === type)!.id
  await name().setValue('甲方的名称')
  await target().setValue('甲方的目标')
  await wang(saveBaseInfo, { contractId: contract.id, moduleId: idOf('BASE_INFO'), moduleType: 'BASE_INFO', contName: '乙方的名称', contNo: '' })
  await wang(saveOrgTargets, { contractId: contract.id, moduleId: idOf('ORG_TARGET'), orgTargetRespList: [] })
  const isSaved = areChangesSaved()
  const questions: string[] = []
  while (questions.length < 2) {
    await vi.waitFor(() => expect(sheet.value).toBeDefined(), 10_000)
    questions.push(sheet.value!.title!)
    sheet.value!.answer(0)
  }
  // Both are saved at once, and either can be asked about first.
  expect(['乙方的名称', '甲方的目标'].map(subject => questions.filter(title => title.includes(subject)).length)).toEqual([1, 1])
  expect([await isSaved, contract.name, targets()]).toEqual([true, '甲方的名称', ['甲方的目标']])
})

test('whoever names a new target at once keeps its field, also where its empty name comes back as null and another party removes the one above', async () => {
  const { backend, contract, view, targets } = await open()
  hasNulls = true
  cleanUps.push(() => { hasNulls = false })
  const wang = await callAs(backend, '王启明')
  const { id: moduleId } = modulesOf(backend.api, contract.id).find(({ type }) => type === 'ORG_TARGET')!
  await wang(saveOrgTargets, { contractId: contract.id, moduleId, orgTargetRespList: [] })

  await view.findAll('[aria-label=组织目标] button').find(button => button.text() === '添加目标')!.trigger('click')
  const field = view.get<HTMLInputElement>('[aria-label=目标2] input')
  field.element.focus()
  await field.setValue('新目标')
  // The other party's removal shows once the new target is stored.
  await vi.waitFor(() => expect(view.find('[aria-label=目标2]').exists()).toBe(false), 10_000)
  expect([document.activeElement === field.element, field.element.value]).toEqual([true, '新目标'])
  field.element.blur()
  await vi.waitFor(() => expect([targets(), sheet.value]).toEqual([['新目标'], undefined]), 10_000)
})

test('the parties begin to confirm only once a stage that is being deleted is gone', async () => {
  const { backend, contract, view } = await open()
  view.getComponent(EntryMenu).props('entries').find(({ label }) => label === '删除该合约阶段')!.act()
  expect(await areChangesSaved()).toBe(true)
  expect(stagesOf(backend.api, contract.id)).toHaveLength(1)
})

test('a switch waits for the party who was a moment quicker, and keeps its module locked until it is stored', async () => {
  const { backend, contract, view } = await open()
  const wang = await callAs(backend, '王启明')
  const room = roomOf(backend.api, contract.id)
  const { id } = modulesOf(backend.api, contract.id).find(({ type }) => type === 'TOOL')!
  const { toolRespListModule: tools } = await wang(getModuleData, { id }) as ModuleData<'TOOL'>
  const [one, other] = tools.filter(({ selectedFlag, toolLevel }) => selectedFlag === 'N' && toolLevel === ToolLevel.OPTIONAL)
  const holders = () => room.locks.map(({ optUser }) => optUser.id)
  const holdersAtSave: number[][] = []
  noteCall = url => url.includes('modify/tool') && holdersAtSave.push(holders())

  room.lock({ connection: {} as Connection, regionId: id, extFiled: '{}', optUser: { id: 4, terminal: 3 } })
  await view.get(`[aria-label=${one!.toolName}]`).trigger('click')
  await wang(saveTools, { contractId: contract.id, moduleId: id, moduleType: 'TOOL', toolRespListModule: tools.map(tool => ({ ...tool, selectedFlag: toFlag(tool === other || tool.selectedFlag === 'Y') })) })
  room.unlock(() => true)
  expect(await areChangesSaved()).toBe(true)
  expect(holdersAtSave).toEqual([[1]])
  expect(contract.terms.tools.map(({ toolCode }) => toolCode)).toEqual(expect.arrayContaining([one!.toolCode, other!.toolCode]))
  await vi.waitFor(() => expect(holders()).toEqual([]), 10_000)
})

test('a half word that the other party\'s lock has cut off is marked until it is given up, and then forgotten', async () => {
  const { backend, contract, name, write } = await open()
  const { name: oldName } = contract
  const room = roomOf(backend.api, contract.id)
  const { id: regionId } = modulesOf(backend.api, contract.id).find(({ type }) => type === 'BASE_INFO')!
  const isMarked = () => name().element.closest('[class*=text-danger-deep]') !== null

  room.lock({ connection: {} as Connection, regionId, extFiled: '{}', optUser: { id: 4, terminal: 3 } })
  name().element.focus()
  await name().setValue('写了一半')
  await vi.waitFor(() => expect([name().element.disabled, isMarked()]).toEqual([true, true]), 10_000)
  room.unlock(() => true)
  await vi.waitFor(() => expect(name().element.disabled).toBe(false), 10_000)
  // A real browser has taken the focus from the closed field.
  name().element.blur()
  await write(name(), oldName)
  await name().setValue('重新写')
  expect(isMarked()).toBe(false)
})

test('whoever is too late with his change, since the confirmation has begun, must read that the old text stands', async () => {
  const { backend, contract, name, target, write } = await open()
  const { name: oldName } = contract
  cutCall = 'modify/baseInfo'
  await write(name(), '甲方的名称')
  expect(await areChangesSaved()).toBe(false)
  Object.assign(contract, { sts: 'CONFIRMING', name: oldName })
  await write(target(), '建成联合实验室')
  await areChangesSaved()
  tellChanged(backend.api, contract.id)
  await vi.waitFor(() => expect(modals.map(({ content }) => content!.match(/「(.*)」/)![1]).sort()).toEqual(['基本信息', '组织目标']), 10_000)
  await vi.waitFor(() => expect(name().element.value).toBe(oldName), 10_000)
  modals.length = 0
})
