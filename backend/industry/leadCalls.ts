import * as calls from '@/api/lead'
import { LeadAnswer, LeadStatus, PublisherIdentity } from '@/api/lead'
import { addressRules, BudgetType, cooperationModes, MAX_BUDGET, nameRules } from '@/api/projectRules'
import { Capacity } from '@/api/space'
import { findFault } from '@/common/rules'
import { readProjectDocuments, readProjectMedia } from '../business/readers.ts'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { applyToLead, getLeadToApplyFor, handOverLead, refuseApplication } from './applications.ts'
import { findLeadsWhere, isPublished, resubmitLead, submitLead, toProjectLead, withdrawLead } from './leads.ts'

const readAmount = read.optional(read.number(0, MAX_BUDGET), 0)
const readMode = read.oneOf(cooperationModes.map(({ value }) => value))

/** Status, review, publisher and times have no reader, so a body can't set them. */
const readDraft = {
  ...read.region,
  industryId: read.id,
  projectName: read.words(20),
  hamletAddress: read.words(100),
  hamletAreaFileUrls: readProjectMedia,
  hamletBusinessDesc: read.words(500),
  cooperationNeedsType: readMode,
  cooperationNeeds: read.words(10),
  createUserIdentity: read.oneOf(PublisherIdentity),
  budgetType: read.oneOf(BudgetType),
  budget: readAmount,
  budgetMax: readAmount,
  hamletDevelopFileUrls: read.optional(readProjectDocuments, []),
}

export function leadCalls(api: Api): void {
  const { world } = api
  const leads = world.table('projectLeads')

  function findReadable(userId: number, id: number) {
    const lead = leads.get(id)
    return isPublished(lead) || lead?.createBy === userId ? lead : undefined
  }

  function getOwn(userId: number, id: number) {
    const lead = leads.get(id)
    if (lead?.createBy !== userId) throw new Refusal('项目不存在或不是您发布的')
    return lead
  }

  function checkDraft({ industryId, projectName, hamletAddress, budget, budgetMax }: calls.LeadContent & { industryId: number }) {
    if (!world.table('industries').get(industryId)) throw new Refusal('产业不存在')
    const fault = findFault(projectName, undefined, nameRules) ?? findFault(hamletAddress, undefined, addressRules)
    if (fault) throw new Refusal(fault)
    if (budgetMax && Number(budget) >= Number(budgetMax)) throw new Refusal('起始金额不能大于结束金额')
  }

  api.answer(calls.getProjectLead, { id: read.id }, (user, { id }) => {
    const lead = findReadable(user.id, id)
    return lead ? toProjectLead(api, lead, user.id) : null
  })

  api.answer(calls.getLeadDetail, { id: read.id }, (user, { id }) => {
    const lead = findReadable(user.id, id)
    if (!lead) throw new Refusal('项目不存在或已下架')
    const { phoneNo, authStatus, vitalityScore } = world.table('users').get(lead.createBy)!
    return { ...toProjectLead(api, lead, user.id), phoneNo, authStatus, vitalityScore }
  })

  api.answer(calls.findLeads, {
    ...read.paging,
    industryId: read.id,
    projectStatus: read.optional(read.oneOf(LeadStatus)),
    createBy: read.optional(read.id),
    provinceCode: read.optional(read.region.provinceCode),
    cityCode: read.optional(read.region.cityCode),
    areaCode: read.optional(read.region.areaCode),
    cooperationNeedsType: read.optional(readMode),
    createUserIdentity: read.optional(read.oneOf(PublisherIdentity)),
    budget: read.optional(read.number(0, MAX_BUDGET)),
    budgetMax: read.optional(read.number(0, MAX_BUDGET)),
  }, (user, { current, pageSize, budget: least, budgetMax: most, ...exact }) => {
    const wanted = Object.entries(exact).filter(([, value]) => value !== undefined) as [keyof typeof exact, unknown][]
    const found = findLeadsWhere(api, (lead) => {
      const amount = Number(lead.budget)
      const hasBudget = amount > 0 || Number(lead.budgetMax) > 0
      const fitsBudget = (least ?? most) === undefined || (hasBudget && amount >= (least ?? 0) && amount <= (most ?? Infinity))
      return (isPublished(lead) || exact.createBy === user.id) && fitsBudget && wanted.every(([field, value]) => lead[field] === value)
    })
    return pageOf(found.map(lead => toProjectLead(api, lead, user.id)), { current, pageSize })
  })

  api.answer(calls.insertLead, readDraft, (user, draft) => {
    checkDraft(draft)
    submitLead(api, user.id, draft)
  })

  api.answer(calls.updateLead, { id: read.id, ...readDraft }, (user, { id, ...draft }) => {
    const lead = getOwn(user.id, id)
    checkDraft(draft)
    resubmitLead(api, lead, draft)
  })

  api.answer(calls.takeLeadOffline, { id: read.id }, (user, { id }) => withdrawLead(api, getOwn(user.id, id)))

  api.answer(calls.deleteLead, { id: read.id }, (user, { id }) => {
    const { projectStatus } = getOwn(user.id, id)
    if (projectStatus !== LeadStatus.REJECTED && projectStatus !== LeadStatus.OFFLINE) throw new Refusal('只有未通过或已下线的项目才能删除')
    leads.remove(id)
  })

  api.answer(calls.checkLeadApplication, { projectId: read.id }, (user, { projectId }) => void getLeadToApplyFor(api, user.id, projectId))

  api.answer(calls.applyForLead, {
    projectId: read.id,
    applyReason: read.text(200).min(1),
    replyEntId: read.id,
    replyIsInternal: read.oneOf(Capacity),
  }, (user, { projectId, applyReason, replyEntId, replyIsInternal }) => {
    applyToLead(api, user.id, projectId, applyReason, { entId: replyEntId, isInternal: replyIsInternal })
    return true
  })

  api.answer(calls.answerLeadApplication, {
    id: read.id,
    status: read.oneOf(LeadAnswer),
    entId: read.optional(read.id),
    inviteIsInternal: read.optional(read.oneOf(Capacity), Capacity.EMPLOYEE),
  }, (user, { id, status, entId, inviteIsInternal }) => {
    const application = world.table('leadApplications').get(id)
    if (!application || leads.get(application.leadId)?.createBy !== user.id) throw new Refusal('申请不存在')
    if (application.isAnswered) throw new Refusal('该申请已处理')
    if (status === LeadAnswer.AGREE) return { spaceCreateResp: handOverLead(api, application, { entId, isInternal: inviteIsInternal }) }
    refuseApplication(api, application)
    return {}
  })
}
