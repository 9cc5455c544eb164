import { LeadStatus } from '@/api/lead'
import { BusinessStatus } from '@/api/notice'
import type { ProjectDetails } from '@/api/projectInfo'
import { Capacity, SpaceType, type SpaceContent } from '@/api/space'
import { keepProjectInfo } from '../business/projectInfos.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice, settleMatter } from '../notices/notices.ts'
import { checkIdentity, jobsOf } from '../spaces/identities.ts'
import { join } from '../spaces/memberships.ts'
import type { Identity } from '../spaces/records.ts'
import { foundSpace } from '../spaces/structure.ts'
import { signingName } from '../users/users.ts'
import type { ApplicationToLead, Lead } from './records.ts'

const nameOf = ({ world }: Api, userId: number) => signingName(world.table('users').get(userId)!)
const openApplicationsTo = ({ world }: Api, lead: Lead) => world.table('leadApplications').filter(row => row.leadId === lead.id && !row.isAnswered)

/** The lead, if the user may apply for it. */
export function getLeadToApplyFor(api: Api, userId: number, leadId: number): Lead {
  const lead = api.world.table('projectLeads').get(leadId)
  if (lead?.projectStatus !== LeadStatus.PUBLISHED) throw new Refusal('项目不存在或已下架')
  if (lead.createBy === userId) throw new Refusal('不能申请自己发布的项目')
  if (openApplicationsTo(api, lead).some(application => application.userId === userId)) throw new Refusal('您已提交过申请，请等待发布者审核')
  return lead
}

export function applyToLead(api: Api, userId: number, leadId: number, reason: string, wish: Partial<Identity> = {}): ApplicationToLead {
  const { projectName, industryId, createBy } = getLeadToApplyFor(api, userId, leadId)
  const identity = checkIdentity(api, userId, wish)
  const application = api.world.table('leadApplications').add({ leadId, userId, identity, reason, isAnswered: false })
  const replyUserName = nameOf(api, userId)
  sendNotice(api, {
    userId: createBy,
    templateType: 'YCPRA',
    title: '项目负责人确认',
    content: `${replyUserName}申请负责您发布的项目「${projectName}」。${reason.trim() && `申请理由：${reason}`}`,
    industryId,
    businessGroup: application.id,
    contentData: { id: application.id, industryId, projectName, replyUserName },
  })
  return application
}

function turnDown(api: Api, application: ApplicationToLead, answer: BusinessStatus, why: string): void {
  const { projectName, industryId } = api.world.table('projectLeads').get(application.leadId)!
  application.isAnswered = true
  settleMatter(api, application.id, { answer })
  sendNotice(api, { userId: application.userId, templateType: 'YCTSS', title: '项目申请未通过', content: `项目「${projectName}」${why}`, industryId })
}

export const refuseApplication = (api: Api, application: ApplicationToLead): void => turnDown(api, application, BusinessStatus.REFUSED, '的发布者未选择您为负责人')

/** The lead leaves the public eye, so whoever still waits for an answer is told. */
export function voidApplications(api: Api, lead: Lead): void {
  for (const application of openApplicationsTo(api, lead)) turnDown(api, application, BusinessStatus.LAPSED, lead.spaceId ? '已由他人负责' : '已下架')
}

/** A cancelled account can't lead a project, so its publisher is no longer asked. */
export function withdrawApplications(api: Api, userId: number): void {
  for (const application of api.world.table('leadApplications').filter(row => row.userId === userId && !row.isAnswered)) {
    application.isAnswered = true
    settleMatter(api, application.id, { answer: BusinessStatus.LAPSED })
  }
}

/** The new space starts with what the lead told, and with its publisher as the contact. */
function toProjectDetails(api: Api, lead: Lead): ProjectDetails {
  const { projectName, cooperationNeedsType, cooperationNeeds, budgetType, budget } = lead
  return {
    projectName,
    cooperationNeedsType,
    cooperationNeeds,
    budgetType,
    // A lead stores 0 for an amount that was not given, where the project information would show it as a budget.
    budget: budget || lead.budgetMax ? budget : '',
    budgetMax: lead.budgetMax || '',
    developmentStatus: lead.hamletBusinessDesc,
    villageAreaDescriptionAttachment: lead.hamletAreaFileUrls,
    developmentStatusAttachment: lead.hamletDevelopFileUrls,
    villageDomainProvinceCode: lead.provinceCode,
    villageDomainProvinceText: lead.provinceName,
    villageDomainCityCode: lead.cityCode,
    villageDomainCityText: lead.cityName,
    villageDomainDistrictCode: lead.areaCode,
    villageDomainDistrictText: lead.areaName,
    villageDomainLocation: lead.hamletAddress,
    contactPerson: nameOf(api, lead.createBy),
    contactPhone: api.world.table('users').get(lead.createBy)!.phoneNo,
  }
}

/** An application may wait for weeks, in which the applicant may have left the enterprise that he applied for. */
function mustStillHoldIdentity(api: Api, { userId, identity }: ApplicationToLead): void {
  const hasLeft = identity.isInternal === Capacity.EMPLOYEE && !jobsOf(api, userId).some(({ nodeId }) => nodeId === identity.entId)
  if (hasLeft) throw new Refusal('申请人已不在所选企业，请拒绝后由其重新申请')
}

/** The project gets a space, which the applicant governs and the publisher joins. Each comes under the identity that he has chosen. */
export function handOverLead(api: Api, application: ApplicationToLead, wish: Partial<Identity>): SpaceContent {
  const lead = api.world.table('projectLeads').get(application.leadId)!
  const { projectName, industryId, createBy } = lead
  const identity = checkIdentity(api, createBy, wish)
  mustStillHoldIdentity(api, application)
  const { space, node } = foundSpace(api, {
    userId: application.userId,
    identity: application.identity,
    kind: SpaceType.PROJECT,
    name: projectName,
    industryId,
  })
  join(api, { userId: createBy, nodeId: node.id, identity })
  keepProjectInfo(api, space.id, toProjectDetails(api, lead))

  lead.projectStatus = LeadStatus.OFFLINE
  lead.spaceId = space.id
  application.isAnswered = true
  settleMatter(api, application.id)
  voidApplications(api, lead)

  sendNotice(api, {
    userId: application.userId,
    templateType: 'YCPRM',
    title: '项目已移交给您',
    content: `${nameOf(api, createBy)}同意由您负责项目「${projectName}」，项目空间已创建`,
    industryId,
    contentData: { spaceId: space.id, opeId: node.id },
  })
  return { id: space.id, opeId: node.id, rootOpeId: node.id, spaceType: space.kind, spaceName: space.name, did: space.did }
}
