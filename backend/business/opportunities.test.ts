import { afterEach, beforeEach, expect, test } from 'vitest'
import { CategoryLevel, getCategories } from '@/api/category'
import { checkRequiredWarrants, createOpportunity, findOpportunities, getOpportunity, OpportunityStatus, takeDownOpportunity } from '@/api/opportunity'
import { updateOpportunity, type OpportunityDraft, type OpportunityFilter } from '@/api/opportunity'
import { createBusinessTalk, findBusinessTalks, TalkType } from '@/api/talk'
import { startServer, type Backend } from '../server.ts'
import { serviceEnterprise } from '../spaces/identities.ts'
import { callAs, playStandIn, type Caller } from '../testing.ts'
import { toTradingOpportunity } from './opportunities.ts'
import { OPPORTUNITY_REVIEW, OPPORTUNITY_WATCH } from './reviewStandIns.ts'

const { UNDER_REVIEW, PUBLISHED, REJECTED, TAKEN_DOWN, TAKEN_DOWN_BY_PLATFORM } = OpportunityStatus

let backend: Backend
let gu: Caller, outsider: Caller
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  gu = await callAs(backend, '顾明远')
  outsider = await callAs(backend, '赵一航')
})
afterEach(() => backend.close())

const toDraft = (changes?: Partial<OpportunityDraft>): OpportunityDraft =>
  ({ ...toTradingOpportunity(backend.api, backend.demo.business.opportunities.cabinets), opeType: 1, economicId: '', inviteName: '变压器采购', ...changes })

async function listNames(person: Caller, filter?: Partial<OpportunityFilter>) {
  const industryId = backend.demo.platform.industries.energy.id
  const inviteStatus = Object.values(OpportunityStatus)
  const { data } = await person(findOpportunities, { inviteType: 1, inviteStatus, industryId, current: 1, pageSize: 100, ...filter })
  return data.map(({ inviteName }) => inviteName)
}

test('an opportunity is public only between its review and its take-down, whatever status its publisher sends', async () => {
  // His project still calls him by his real name.
  backend.demo.users.gu.nickName = '小顾'
  const id = await gu(createOpportunity, toDraft())
  async function expectStatus(inviteStatus: OpportunityStatus, auditResult = '') {
    expect(await gu(getOpportunity, { id })).toMatchObject({ inviteStatus, auditResult, createUserName: '顾明远', submitUserName: '顾明远' })
    expect(!!await outsider(getOpportunity, { id })).toBe(inviteStatus === PUBLISHED)
    expect((await listNames(outsider)).includes('变压器采购')).toBe(inviteStatus === PUBLISHED)
  }

  await expectStatus(UNDER_REVIEW)
  await expect(gu(takeDownOpportunity, { id, inviteStatus: TAKEN_DOWN })).rejects.toThrow('状态已变更')
  playStandIn(backend, OPPORTUNITY_REVIEW, '变压器', '驳回', { reason: '缺少数量' })
  await expectStatus(REJECTED, '缺少数量')
  await gu(updateOpportunity, { ...toDraft(), id })
  await expectStatus(UNDER_REVIEW)
  playStandIn(backend, OPPORTUNITY_REVIEW, '变压器', '通过')
  await expectStatus(PUBLISHED)
  playStandIn(backend, OPPORTUNITY_WATCH, '变压器', '强制下架', { reason: '不实' })
  await expectStatus(TAKEN_DOWN_BY_PLATFORM, '不实')
})

test('a member without the tool neither lists nor writes the opportunities of a work unit', async () => {
  const member = await callAs(backend, '林嘉树')
  const { id, nodeId } = backend.demo.business.opportunities.cabinets
  const tries = [
    () => listNames(member, { opeId: nodeId }),
    () => member(createOpportunity, toDraft()),
    () => member(updateOpportunity, { ...toDraft(), id }),
    () => member(takeDownOpportunity, { id, inviteStatus: TAKEN_DOWN }),
  ]
  for (const attempt of tries) await expect(attempt()).rejects.toThrow('暂无交易机会工具使用权限')
})

test('a faulty offer is refused', async () => {
  const faults: [Partial<OpportunityDraft>, string][] = [
    [{ inviteName: '一' }, '标题至少2个字'],
    [{ labels: ['ab'] }, '请输入2-5个汉字'],
    [{ pictureUrls: ['javascript:alert(1)'] }, 'pictureUrls'],
    [{ credentials: [] }, 'credentials'],
    [{ credentials: [{ id: 1, credentialId: 1, credentialName: '' }] }, '权证不存在'],
    [{ categoryTwoId: toDraft().categoryOneId }, '分类不存在'],
  ]
  for (const [changes, message] of faults) await expect(gu(createOpportunity, toDraft(changes))).rejects.toThrow(message)
})

test('lists and classification tabs follow province, category and entity', async () => {
  const { entities, categoryIds, opportunities } = backend.demo.business
  expect(await listNames(outsider, { provinceCode: '310000' })).toEqual([opportunities.cabinets.name, opportunities.cabling.name])
  expect(await listNames(outsider, { categoryTwoId: categoryIds.电站运维 })).toEqual([opportunities.upkeep.name])
  expect(await listNames(outsider, { economicId: entities.waiting.id })).toEqual([])
  const tabs = await outsider(getCategories, { typeLevel: CategoryLevel.SECOND, displaySts: 1, existsEcologicalDataFlag: 'Y', economicId: entities.storage.id })
  expect(tabs.map(({ title }) => title)).toEqual(['储能设备', '电气安装'])
})

test('a talk needs one of the warrants and an enterprise to speak for', async () => {
  const { business: { opportunities }, spaces, users } = backend.demo
  const ask = ({ id, createBy }: typeof opportunities.cabinets, sendEntId: number) =>
    gu(createBusinessTalk, { name: '顾明远', bizType: TalkType.TRADE_CHANCE, bizId: id, bizName: '', sendId: users.gu.id, recvId: createBy, sendEntId })
  const check = ({ industryId, warrantIds }: typeof opportunities.cabinets) => gu(checkRequiredWarrants, { industryId, credentialIds: warrantIds })

  expect(await check(opportunities.upkeep)).toMatchObject({ haveCredential: 0, credentialList: [{ credentialName: '安全作业' }] })
  await expect(ask(opportunities.upkeep, spaces.qiming.node.id)).rejects.toThrow('尚未获取')
  expect(await check(opportunities.inspection)).toEqual({ haveCredential: 1, credentialList: [] })
  await expect(ask(opportunities.inspection, serviceEnterprise.entId)).rejects.toThrow('自然人身份')
  await expect(ask(opportunities.inspection, spaces.hengyue.node.id)).rejects.toThrow('不是该认证企业的员工')
  expect(await ask(opportunities.inspection, spaces.qiming.node.id)).toMatchObject({ sendMessage: true })
})

test('each side of a talk sees the other person and the opportunity as its name', async () => {
  const { name } = backend.demo.business.opportunities.cabinets
  const wang = await callAs(backend, '王启明')
  expect(await wang(findBusinessTalks, { bizTypes: [TalkType.TRADE_CHANCE] })).toMatchObject([{ name: `顾明远-${name}` }])
  expect(await gu(findBusinessTalks, { bizTypes: [TalkType.TRADE_CHANCE] })).toMatchObject([{ name: `王启明-${name}` }])
})
