import { beforeEach, expect, test, vi } from 'vitest'
import { saveOrgTargets, savePostRules, type ModuleData } from '@/api/contractModule'
import { ConfirmStep } from '@/api/contractSigning'
import { WS_CMD } from '@/common/commands'
import { removeLoginInfo, setLoginInfo, type LoginInfo } from '@/common/login'
import { sendMessage } from '@/common/wssocket'
import '@/common/request'
import { relaunch, startNavigation, topPage } from '@/platform/navigation'
import { setRecord } from '@/platform/storage'
import { areChangesSaved, saveModule } from './contractSaves'
import { contractStore } from './contractStore'
import { userStore } from './userStore'

/** The back end's answers, keyed by the end of the call's path. */
let answers: Record<string, unknown> = {}
let asked: string[] = []
vi.mock('@/platform/network', () => ({
  getNetworkType: () => 'wifi',
  async sendRequest({ url }: { url: string }) {
    const path = url.split('?')[0]!.split('/').slice(-2).join('/')
    asked.push(path)
    return path in answers ? { code: 1000, data: await answers[path] } : { code: 5000, message: '拒绝' }
  },
}))
vi.mock('@/common/wssocket', async original => ({ ...await original<object>(), sendMessage: vi.fn() }))

const frames = () => vi.mocked(sendMessage).mock.calls.map(([text]) => JSON.parse(text))
const settle = () => new Promise(resolve => setTimeout(resolve))

const modules = [{ id: 91, moduleType: 'SUBJECT', title: '签约主体', showFlag: 'Y' }, { id: 92, moduleType: 'CONTENT', title: '正文', showFlag: 'Y' }]
const contract = {
  id: 9,
  contType: 'CONT_PRO',
  channelInfo: { groupId: 70 },
  contractModuleList: modules,
  partyaId: 11,
  partyaEntId: 21,
  partyaSpaceId: 31,
  partybEntId: 22,
  partybSpaceId: 32,
}
const me = { id: 1, nickName: '顾明远', headImageUrl: 'a.png', partyType: 'PARTY_A', memberTagList: ['AGENT', 'PARTY_A'] }
const optUser = { id: 1, terminal: 3, userName: '顾明远', headImage: 'a.png' }

beforeEach(async () => {
  localStorage.clear()
  // Closing also ends the repeats of the loads that the last test has made fail.
  contractStore.closeContract()
  contractStore.$reset()
  answers = {
    'info/9': structuredClone(contract),
    'identityInfo/9': me,
    'info/91': { partyaTitle: '启明储能', partybTitle: '恒岳电气' },
    'info/92': { content: '第一条' },
    'contract-module-chat/pageList': { data: [], totalCount: 0 },
  }
  userStore.setUserInfo({ id: 1, nickName: '顾明远', headImageUrl: 'a.png' })
  await contractStore.openContract(9)
  await settle()
  vi.clearAllMocks()
  asked = []
})

test('opening a contract loads all that belongs to it and tells the others', async () => {
  await contractStore.openContract(9)
  await settle()
  expect(contractStore).toMatchObject({ isAgent: true, getPartyaTitle: '启明储能', getPartybTitle: '恒岳电气', allModuleData: { CONTENT: { content: '第一条' } } })
  const data = { regionId: 'global', groupId: 70, viewStatus: 1, extFiled: '{}', optUser }
  expect(frames()).toEqual([{ cmd: 10, data: { ...data, docId: '9-chat' } }, { cmd: 10, data: { ...data, docId: 9 } }])
})

test('a party that has lost its last member is no enterprise\'s any more', async () => {
  answers['info/91'] = { partyaMemberList: null, partyaEntId: null, partybMemberList: [{ userId: 3 }], partybEntId: 22 }
  await contractStore.loadContent(91, 'SUBJECT')
  expect([contractStore.contractObj.partyaEntId, contractStore.contractObj.partybEntId]).toEqual([undefined, 22])
})

test('a contract that answers late doesn\'t replace the one opened since', async () => {
  let answerLate = (_contract: object) => {}
  answers['info/8'] = new Promise((resolve) => { answerLate = resolve })
  const late = contractStore.openContract(8)
  await contractStore.openContract(9)
  answerLate({ ...contract, id: 8 })
  await late
  expect(contractStore.contractObj.id).toBe(9)
})

test('nothing of a contract stays under another that fails to load, not even an answer that comes late', async () => {
  let answerLate = (_content: object) => {}
  answers['info/92'] = new Promise((resolve) => { answerLate = resolve })
  const late = contractStore.updateModuleData({ docId: 9, regionId: 92, extFiled: '{"moduleType":"CONTENT"}' })
  contractStore.takeLock(contractStore.contractObj.contractModuleList[1]!)
  contractStore.news = { step: ConfirmStep.SUBMITTED }
  await expect(contractStore.openContract(8)).rejects.toBeDefined()
  answerLate({ content: '第二条' })
  await late
  const { contractObj, allModuleData, currentPeopleInfo, news } = contractStore
  expect([contractObj, allModuleData, currentPeopleInfo, news]).toEqual([{ contractModuleList: [] }, {}, {}, undefined])
  expect(frames().map(({ cmd, data }) => [cmd, data.docId])).toEqual([[6, 9], [7, 9], [10, '9-chat'], [10, 9]])
})

const hideRules = () => saveModule({ moduleType: 'POST_RULE', change: () => ({ postRuleModuleList: [], showFlag: 'N' }), send: savePostRules })
const saveTargets = () => saveModule({ moduleType: 'ORG_TARGET', change: () => ({ orgTargetRespList: [] }), send: saveOrgTargets })

test('a failed deletion of the rules hides them for nobody', async () => {
  contractStore.allModuleData.POST_RULE = { contractModuleResp: { id: 93, contractId: 9, moduleType: 'POST_RULE', showFlag: 'Y' } } as ModuleData<'POST_RULE'>
  answers['info/93'] = contractStore.allModuleData.POST_RULE
  const refused = hideRules()
  expect(await areChangesSaved()).toBe(false)
  await expect(refused).rejects.toBeDefined()
  answers['modify/postRule'] = null
  await hideRules()
  const changes = frames().filter(({ cmd }) => cmd === WS_CMD.MODULE_CHANGE)
  expect(changes.map(({ data }) => JSON.parse(data.extFiled).showFlag)).toEqual(['Y', 'N'])
})

test('a save waits for the one before it, and still goes to its own contract when that has been left', async () => {
  contractStore.allModuleData.ORG_TARGET = { contractModuleResp: { id: 94, contractId: 9, moduleType: 'ORG_TARGET' } } as ModuleData<'ORG_TARGET'>
  let answerFirst = (_data: null) => {}
  answers['info/94'] = {}
  answers['modify/orgTarget'] = new Promise((resolve) => { answerFirst = resolve })
  const saves = [saveTargets(), saveTargets()]
  await settle()
  expect(asked).toEqual(['info/94', 'modify/orgTarget'])

  const saved = areChangesSaved()
  contractStore.closeContract()
  answerFirst(null)
  expect(await saved).toBe(true)
  await Promise.all(saves)
  expect(asked).toEqual(['info/94', 'modify/orgTarget', 'info/94', 'modify/orgTarget'])
  expect(frames().at(-1).data).toMatchObject({ docId: 9, regionId: 94 })
})

test('a save that the end of the login has cut off doesn\'t hold up the saves after the next sign-in', async () => {
  const targets = { contractModuleResp: { id: 94, contractId: 9, moduleType: 'ORG_TARGET' } } as ModuleData<'ORG_TARGET'>
  Object.assign(answers, { 'info/94': settle().then(() => ({})), 'modify/orgTarget': null })
  setLoginInfo({ accessToken: 'token', id: 1 } as LoginInfo)
  contractStore.allModuleData.ORG_TARGET = targets
  void saveTargets()
  await Promise.resolve()
  removeLoginInfo()
  userStore.clear()
  await settle()

  contractStore.allModuleData.ORG_TARGET = targets
  await saveTargets()
  expect(asked).toContain('modify/orgTarget')
  expect(await areChangesSaved()).toBe(true)
})

const lock = (regionId: number | string, id: number | string, { lockStatus = 1, terminal = 3 } = {}) => ({ regionId, lockStatus, optUser: { id, terminal } })
test.each([
  ['another\'s lock', [lock('91', 2)], [true, false]],
  ['the own lock', [lock(91, '1')], [false, false]],
  ['the own lock elsewhere', [lock(92, 1, { terminal: 4 })], [false, true]],
  ['a lock that was given up', [lock(91, 2), lock(91, 3, { lockStatus: 0 })], [false, false]],
  ['no lock', undefined, [false, false]],
])('%s decides who may edit', (_, docLockInfoList, editing) => {
  contractStore.contractObj.contractModuleList[0]!.editIng = true
  contractStore.setModuleState({ docId: '9', regionId: 'global', docLockInfoList })
  expect(contractStore.contractObj.contractModuleList.map(({ editIng }) => editIng)).toEqual(editing)
  contractStore.setModuleState({ docId: '9-chat', regionId: 'global', docLockInfoList: [lock(91, 5), lock(92, 5)] })
  expect(contractStore.contractObj.contractModuleList.map(({ editIng }) => editIng)).toEqual(editing)
})

test.each([
  [2, 1, 1, true],
  [2, 2, 2, true],
  [2, 3, 3, true],
  [2, 4, 4, false],
  [2, 100, undefined, true],
  [2, 5, undefined, false],
  [1, 1, undefined, true],
])('user %i takes step %i of signing', async (userId, type, told, isReloaded) => {
  const frame = { regionId: 'global', extFiled: JSON.stringify({ type }), optUser: { id: userId } }
  await contractStore.updateContractContent({ ...frame, docId: 8 })
  expect(asked).toEqual([])
  await contractStore.updateContractContent({ ...frame, docId: 9 })
  expect(contractStore.news?.step).toBe(told)
  expect(asked.includes('info/9')).toBe(isReloaded)
  contractStore.clearContractDialogState()
  expect(contractStore.news).toBeUndefined()
})

test('a changed module is hidden or shown and read again; new parties may change who the user is', async () => {
  await contractStore.updateModuleData({ docId: 9, regionId: 92, extFiled: 'no JSON' })
  await contractStore.updateModuleData({ docId: 9, regionId: 92, extFiled: '{"moduleType":"CONTENT","showFlag":"N"}' })
  expect(contractStore.contractObj.contractModuleList[1]!.showFlag).toBe('N')
  expect(asked).toEqual(['info/92', 'contract-module-chat/pageList'])
  await contractStore.updateModuleData({ docId: 9, regionId: 91, extFiled: '{"moduleType":"SUBJECT"}' })
  expect(asked.slice(2)).toEqual(['info/91', 'contract-module-chat/pageList', 'identityInfo/9'])
})

test('frames say what happened, in whose name and where', async () => {
  contractStore.sendContractMessage('startConfirm', 'global', { type: 100 })
  contractStore.announceRemoval([])
  userStore.setUserInfo({ id: 5, nickName: '陈思雨', headImageUrl: '' })
  await contractStore.announceMembers(9)
  await contractStore.rejectContractEnter(9)
  const guest = { id: 5, terminal: 3, userName: '陈思雨', headImage: '' }
  expect(frames()).toEqual([
    { cmd: WS_CMD.SIGN_CONFIRM, data: { docId: 9, groupId: 70, confirmType: 'SIGN_CONFIRM', extFiled: '{"type":100}', optUser } },
    { cmd: WS_CMD.REMOVE_PEOPLE, data: { docId: '9-chat', groupId: 70, userIds: [], extFiled: '{}', optUser } },
    { cmd: WS_CMD.MODULE_CHANGE, data: { docId: 9, regionId: 91, groupId: 70, extFiled: '{"moduleType":"SUBJECT"}', optUser: guest } },
    { cmd: WS_CMD.SIGN_CONFIRM, data: { docId: 9, regionId: 'global', groupId: 70, confirmType: 'SIGN_CONFIRM', extFiled: '{"type":4}', optUser: guest } },
  ])
})

test.each([
  ['a member of the space', [{ entId: 1 }], 'pages/space-details/space-details'],
  ['someone else', [], 'pages/home/index'],
])('taken out of the contract, %s goes on', async (_, memberships, page) => {
  setRecord('current-space-data', { id: 31, opeId: 11, spaceType: 1 })
  answers['digital-space-member/list'] = memberships
  const load = async () => ({ default: {} })
  startNavigation({ 'pages/chat/chat': load, 'pages/space-details/space-details': load, 'pages/home/index': load })
  await relaunch('pages/chat/chat')
  await contractStore.exitContract({ docId: 8 })
  expect(topPage()!.path).toBe('pages/chat/chat')
  await contractStore.exitContract({ docId: '9-chat', regionId: 'global' })
  await vi.waitFor(() => expect(topPage()!.path).toBe(page))
})

test('the next user finds nothing of it', () => {
  userStore.clear()
  expect(contractStore.contractObj).toEqual({ contractModuleList: [] })
})
