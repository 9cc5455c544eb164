import { afterEach, beforeEach, expect, test } from 'vitest'
import { answerQrApplyJoin, applyJoin, JoinAnswer, JoinOutcome } from '@/api/joining'
import { AccessRule, Capacity, getSpaceContent, GovernanceModel, SettingsChange } from '@/api/space'
import { createJoinCode } from '@/api/spaceCard'
import { findChangeRecords, getChangeRecord, getSpaceSettings, getVotedChange, modifySettings, modifySpaceBasics, type Settings } from '@/api/spaceSettings'
import { castVote, VoteChoice, VoteStatus } from '@/api/vote'
import { findTodos } from '../notices/todos.ts'
import { startServer, type Backend } from '../server.ts'
import type { Space } from '../spaces/records.ts'
import { callAs, playStandIn, type Caller } from '../testing.ts'

let backend: Backend
let gu: Caller
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  gu = await callAs(backend, '顾明远')
})
afterEach(() => backend.close())

async function change(by: Caller, { id, kind }: Space, wish: Partial<Settings>) {
  const { accessRuleMemberList = [], spaceRegulation = '', ...settings } = await gu(getSpaceSettings, { spaceId: id })
  return by(modifySettings, { ...settings, accessRuleMemberList, spaceRegulation, id, spaceType: kind, ...wish })
}
const agree = async (name: string, voteId: number) => (await callAs(backend, name))(castVote, { voteId, optionType: VoteChoice.AGREE, optionContent: '' })

test('a governor who decides alone changes at once, and then his sole vote passes in the answer', async () => {
  const { space } = backend.demo.spaces.qiming
  expect(await change(gu, space, { governanceModel: GovernanceModel.GOVERNORS_VOTE, spaceRegulation: '一' })).toEqual({ changeNum: 2 })
  expect((await change(gu, space, { spaceRegulation: '二' })).voteResp?.voteStatus).toBe(VoteStatus.PASSED)
  expect(await gu(getSpaceSettings, { spaceId: space.id })).toMatchObject({ spaceRegulation: '二', isModify: SettingsChange.NONE })

  const { data } = await gu(findChangeRecords, { spaceId: space.id, spaceType: space.kind, current: 1 })
  expect(data.map(({ governanceModel, voteId }) => [governanceModel, !!voteId]))
    .toEqual([[GovernanceModel.GOVERNORS_VOTE, true], [GovernanceModel.GOVERNOR_DECIDES, false]])
})

test('the model in force decides, not the proposed one; the change waits for more than half of all members', async () => {
  const { space } = backend.demo.settings.solar
  const { voteResp, channelInfoResp } = await change(gu, space, { governanceModel: GovernanceModel.GOVERNOR_DECIDES })
  expect(voteResp).toMatchObject({ supportCount: 1, totalVoters: 4 })
  expect(channelInfoResp?.channelName).toBe(`${space.name}全员`)
  await expect(change(gu, space, { spaceRegulation: '另一项' })).rejects.toThrow('正在投票')
  const [todo] = findTodos(backend.api, { userId: backend.demo.users.lin.id, spaceId: space.id, isOpen: true })
  expect(todo?.contentData).toMatchObject({ id: space.id, roleKey: 'USER' })

  await agree('林嘉树', voteResp!.id)
  expect(await gu(getSpaceSettings, { spaceId: space.id })).toMatchObject({ governanceModel: GovernanceModel.MEMBERS_VOTE, isModify: SettingsChange.PENDING })
  await agree('周雅宁', voteResp!.id)
  expect(await gu(getSpaceSettings, { spaceId: space.id })).toMatchObject({ governanceModel: GovernanceModel.GOVERNOR_DECIDES, isModify: SettingsChange.NONE })
  expect(await gu(getVotedChange, { spaceId: space.id })).toMatchObject({ voteId: voteResp!.id, changeFieldList: ['governanceModel'] })
})

test('a change whose time runs out is dropped, and approvers alone then change without a vote', async () => {
  const { space } = backend.demo.settings.harbour
  const { regulation } = space
  playStandIn(backend, '到期事项', `修改「${space.name}」`, '立即到期')
  expect(await gu(getSpaceSettings, { spaceId: space.id })).toMatchObject({ spaceRegulation: regulation, isModify: SettingsChange.NONE })
  expect(await change(gu, space, { accessRuleMemberList: [{ userId: backend.demo.users.wang.id }] })).toEqual({ changeNum: 1 })
})

test('only the space\'s own governors change it, only its members read it, and approvers are full members', async () => {
  const { users, spaces: { storage: { space } }, settings } = backend.demo
  const [unitGovernor, outsider] = [await callAs(backend, '周雅宁'), await callAs(backend, '赵一航')]
  await expect(change(unitGovernor, space, { spaceRegulation: '' })).rejects.toThrow('仅向治理人开放')
  await expect(unitGovernor(modifySpaceBasics, { id: space.id, spaceName: '改名', spaceImg: '' })).rejects.toThrow('仅向治理人开放')
  await expect(outsider(getSpaceSettings, { spaceId: space.id })).rejects.toThrow('不在该数字空间')
  await expect(outsider(getChangeRecord, { id: settings.passed.record.id })).rejects.toThrow('不在该数字空间')
  await expect(change(gu, space, {})).rejects.toThrow('未修改')
  await expect(change(gu, space, { accessRule: AccessRule.NAMED_APPROVERS, accessRuleMemberList: [{ userId: users.wang.id }] })).rejects.toThrow('正式成员')
})

test('the admission rule acts: a waiting application goes to the newly named approver, and a free space lets people in', async () => {
  const { users, spaces: { storage: { space, node } } } = backend.demo
  const [applicant, approver] = [await callAs(backend, '陈思雨'), await callAs(backend, '林嘉树')]
  const application = { qrCode: (await gu(createJoinCode, { spaceId: space.id, opeId: node.id }))!.qrCode, isInternal: Capacity.NATURAL_PERSON }
  const findAsked = (userId: number) => findTodos(backend.api, { userId, spaceId: space.id, isOpen: true }).find(({ content }) => content.includes('陈思雨申请'))
  expect(await applicant(applyJoin, application)).toBe(JoinOutcome.AWAITS_APPROVAL)
  const { businessGroup } = findAsked(users.gu.id)!

  await change(gu, space, { accessRule: AccessRule.NAMED_APPROVERS, accessRuleMemberList: [{ userId: users.lin.id }] })
  expect([!!findAsked(users.gu.id), !!findAsked(users.lin.id)]).toEqual([false, true])
  await expect(gu(answerQrApplyJoin, { businessGroup, result: JoinAnswer.AGREE })).rejects.toThrow()
  await approver(answerQrApplyJoin, { businessGroup, result: JoinAnswer.REFUSE })

  await change(gu, space, { accessRule: AccessRule.FREE })
  expect(await applicant(applyJoin, application)).toBe(JoinOutcome.JOINED)
})

test('a new name reaches the node, except the registered name of an authenticated enterprise', async () => {
  const { storage, qiming } = backend.demo.spaces
  for (const [{ space }, opeName] of [[storage, '新名称'], [qiming, qiming.node.name]] as const) {
    await gu(modifySpaceBasics, { id: space.id, spaceName: ' 新名称 ', spaceImg: '' })
    expect(await gu(getSpaceContent, { spaceId: space.id })).toMatchObject({ spaceName: '新名称', opeName })
  }
})
