import { afterEach, beforeEach, expect, test } from 'vitest'
import * as calls from '@/api/lead'
import { LeadAnswer, LeadStatus, type LeadFilter } from '@/api/lead'
import { BusinessStatus, getSystemMessages } from '@/api/notice'
import { getProjectInfo, saveProjectInfo } from '@/api/projectInfo'
import { ProjectFileType } from '@/api/projectRules'
import { insertQrRecord } from '@/api/qrCode'
import { Capacity } from '@/api/space'
import { toLeadContent, unpublishedSamples } from '../demo/leads.ts'
import { startServer, type Backend } from '../server.ts'
import { leave } from '../spaces/memberships.ts'
import { Spaces } from '../spaces/spaces.ts'
import { callAs, playStandIn, type Caller } from '../testing.ts'
import { applyToLead } from './applications.ts'

let backend: Backend
let publisher: Caller
let visitor: Caller
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  publisher = await callAs(backend, '顾明远')
  visitor = await callAs(backend, '赵一航')
})
afterEach(() => backend.close())

const newestNotice = async (caller: Caller) => (await caller(getSystemMessages, { categoryId: 1, current: 1 })).data[0]
const draft = () => ({ ...toLeadContent(unpublishedSamples.offline), projectName: '码头岸电', industryId: backend.demo.platform.industries.energy.id })

async function findNames(caller: Caller, filter: Partial<LeadFilter> = {}) {
  const { data } = await caller(calls.findLeads, { industryId: draft().industryId, current: 1, ...filter })
  return data.map(lead => lead.projectName)
}

test('others see a lead only after the review, whatever its body claims, and a change is reviewed again', async () => {
  const createBy = backend.demo.users.gu.id
  await publisher(calls.insertLead, { ...draft(), ...{ projectStatus: LeadStatus.PUBLISHED } })
  expect(await findNames(publisher, { createBy })).toContain('码头岸电')
  expect(await findNames(visitor, { createBy })).not.toContain('码头岸电')

  playStandIn(backend, '项目线索审核', '码头岸电', '通过')
  const [lead] = (await visitor(calls.findLeads, { industryId: draft().industryId, current: 1 })).data
  expect(lead?.projectName).toBe('码头岸电')
  await expect(visitor(calls.updateLead, lead!)).rejects.toThrow('不是您发布的')
  await expect(publisher(calls.deleteLead, lead!)).rejects.toThrow('才能删除')

  await publisher(calls.updateLead, lead!)
  await expect(visitor(calls.getLeadDetail, { id: lead!.id })).rejects.toThrow('已下架')
  playStandIn(backend, '项目线索审核', '码头岸电', '驳回', { reason: '缺少图纸' })
  expect(await publisher(calls.getProjectLead, { id: lead!.id })).toMatchObject({ projectStatus: LeadStatus.REJECTED, auditResult: '缺少图纸' })
  await publisher(calls.deleteLead, { id: lead!.id })
  expect(await publisher(calls.getProjectLead, { id: lead!.id })).toBeNull()
})

test('a faulty lead is refused', async () => {
  const video = { fileUrl: '/a.mp4', fileType: ProjectFileType.VIDEO }
  const faults = [
    { projectName: '码头 岸电' },
    { hamletAreaFileUrls: [] },
    { hamletAreaFileUrls: [video, video] },
    { hamletDevelopFileUrls: [video] },
    { hamletDevelopFileUrls: [{ fileUrl: 'javascript:alert(1)', fileType: ProjectFileType.DOCUMENT }] },
    { budget: 100, budgetMax: 50 },
  ]
  for (const fault of faults) await expect(publisher(calls.insertLead, { ...draft(), ...fault })).rejects.toMatchObject({ code: 5000 })
})

test('the filters of the library narrow it', async () => {
  expect(await findNames(visitor, { budget: '100', budgetMax: '260' })).toEqual(['高速服务区光储充一体站', '工业园屋顶光伏二期'])
  expect(await findNames(visitor, { budget: '0', budgetMax: '30' })).toEqual([])
  expect(await findNames(visitor, { budget: '500', budgetMax: null })).toEqual(['沿海滩涂渔光互补电站'])
  expect(await findNames(visitor, { cooperationNeedsType: 0, provinceCode: '330000' })).toEqual(['高速服务区光储充一体站'])
})

test('only the publisher reads a contact in the clear', async () => {
  const { id, contactPhone } = backend.demo.industry.village
  expect(JSON.stringify(await visitor(calls.getProjectLead, { id }))).not.toContain(contactPhone)
  expect(await (await callAs(backend, '陈思雨'))(calls.getProjectLead, { id })).toMatchObject({ contactPhone })
})

test('only the publisher hands a lead over, once and for good; the leader keeps his identity and the rival is told', async () => {
  const { lead } = backend.demo.industry
  const { wang } = backend.demo.users
  const { id } = applyToLead(backend.api, wang.id, lead.id, '有经验', { isInternal: Capacity.NATURAL_PERSON })
  const agreement = { id, status: LeadAnswer.AGREE, inviteIsInternal: Capacity.NATURAL_PERSON }
  await expect(visitor(calls.answerLeadApplication, agreement)).rejects.toThrow('申请不存在')

  const space = (await publisher(calls.answerLeadApplication, agreement)).spaceCreateResp!
  expect(new Spaces(backend.api).homeOf(wang.id, space.id)?.isInternal).toBe(Capacity.NATURAL_PERSON)
  await expect(publisher(calls.answerLeadApplication, agreement)).rejects.toThrow('该申请已处理')
  expect((await newestNotice(await callAs(backend, '陈思雨')))?.templateType).toBe('YCTSS')
  expect(await visitor(calls.getProjectLead, { id: lead.id })).toBeNull()
  await expect(publisher(calls.updateLead, lead)).rejects.toThrow('项目已移交')
})

test('a lead is not handed over to an enterprise that the applicant has left', async () => {
  const { api, demo: { industry, users: { lin } } } = backend
  const { id, identity } = applyToLead(api, lin.id, industry.lead.id, '有经验')
  leave(api, new Spaces(api).memberAt(lin.id, identity.entId)!, lin.id)
  await expect(publisher(calls.answerLeadApplication, { id, status: LeadAnswer.AGREE })).rejects.toThrow('已不在所选企业')
  expect(await visitor(calls.getProjectLead, { id: industry.lead.id })).toMatchObject({ projectStatus: LeadStatus.PUBLISHED })
})

test('a lead without a budget gives its new space none', async () => {
  const { lead, application } = backend.demo.industry
  Object.assign(lead, { budget: 0, budgetMax: 0 })
  const { spaceCreateResp } = await publisher(calls.answerLeadApplication, { id: application.id, status: LeadAnswer.AGREE })
  expect(await publisher(getProjectInfo, { spaceId: spaceCreateResp!.id })).toMatchObject({ projectName: lead.projectName, budget: '' })
})

test('the information of the new space can be saved as it came, also if the publisher has a long name', async () => {
  const { users: { gu }, industry: { application } } = backend.demo
  gu.realName = '阿卜杜热合曼·吐尔逊江'
  const { id: spaceId } = (await publisher(calls.answerLeadApplication, { id: application.id, status: LeadAnswer.AGREE })).spaceCreateResp!
  const leader = await callAs(backend, '陈思雨')
  const info = (await leader(getProjectInfo, { spaceId }))!
  await leader(saveProjectInfo, info)
  expect(info.contactPerson).toBe(gu.realName)
})

test('nobody applies twice or for his own lead, and taking it offline voids the applications', async () => {
  const { id: projectId, industryId } = backend.demo.industry.lead
  const check = (caller: Caller) => caller(calls.checkLeadApplication, { projectId, industryId, replyUserId: '' })
  await expect(check(publisher)).rejects.toThrow('自己发布')
  applyToLead(backend.api, backend.demo.users.zhao.id, projectId, '有经验')
  await expect(check(visitor)).rejects.toThrow('已提交过申请')

  await publisher(calls.takeLeadOffline, { id: projectId, inviteStatus: LeadStatus.OFFLINE })
  expect((await newestNotice(publisher))?.businessStatus).toBe(BusinessStatus.LAPSED)
  expect((await newestNotice(visitor))?.content).toContain('已下架')
  await expect(check(visitor)).rejects.toThrow('已下架')
})

test('a shared link opens only the page of its own kind', async () => {
  const params = await visitor(insertQrRecord, { qrContent: 'type=lq-pro&id=7&fromOrigin=myPublish' })
  const follow = async (path: string) => decodeURIComponent(String((await backend.server.inject(`/h5/${path}?params=${params}`)).headers.location))
  expect(await follow('lq-pro')).toContain('improve-pro-info-detail?id=7&isFrom=h5')
  expect(await follow('economy')).toBe('/h5/download')
})
