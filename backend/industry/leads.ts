import type { LeadApplication, ProjectLead } from '@/api/lead'
import { BusinessStatus } from '@/api/notice'
import { SpaceType, type SpaceContent } from '@/api/space'
import { enums } from '@/common/enums'
import type { Api } from '../core/api.ts'
import { sendNotice, settleMatter } from '../notices/notices.ts'
import { checkIdentity } from '../spaces/identities.ts'
import { join } from '../spaces/memberships.ts'
import type { Identity } from '../spaces/records.ts'
import { foundSpace } from '../spaces/structure.ts'
import type { ApplicationToLead } from './records.ts'

const nameOf = ({ world }: Api, userId: number) => world.table('users').get(userId)!.nickName

export function applyToLead(api: Api, userId: number, { id: leadId, projectName, industryId, createBy }: ProjectLead): ApplicationToLead {
  const application = api.world.table('leadApplications').add({ leadId, userId, isAnswered: false })
  const replyUserName = nameOf(api, userId)
  sendNotice(api, {
    userId: createBy,
    category: 'XXTZ',
    templateType: 'YCPRA',
    title: '项目负责人确认',
    content: `${replyUserName}申请负责您发布的项目「${projectName}」，请答复`,
    industryId,
    businessGroup: application.id,
    contentData: { id: application.id, industryId, projectName, replyUserName } satisfies LeadApplication,
  })
  return application
}

/** `answer` is LAPSED for an applicant who lost to another. */
export function turnDownApplicant(api: Api, application: ApplicationToLead, answer: BusinessStatus = BusinessStatus.REFUSED): void {
  const { projectName, industryId } = api.world.table('projectLeads').get(application.leadId)!
  application.isAnswered = true
  settleMatter(api, application.id, { answer })
  const content = `项目「${projectName}」的发布者未选择您为负责人`
  sendNotice(api, { userId: application.userId, category: 'XXTZ', templateType: 'YCTSS', title: '项目申请未通过', content, industryId })
}

/** The project gets a space, which the applicant governs and the publisher joins under the identity that he wishes. */
export function handOverLead(api: Api, application: ApplicationToLead, wish: Partial<Identity>): SpaceContent {
  const lead = api.world.table('projectLeads').get(application.leadId)!
  const { projectName, industryId, createBy } = lead
  const identity = checkIdentity(api, createBy, wish)
  const { space, node } = foundSpace(api, { userId: application.userId, kind: SpaceType.PROJECT, name: projectName, industryId })
  join(api, { userId: createBy, nodeId: node.id, identity })

  lead.projectStatus = enums.PROJECT_STATUS.OFFLINE
  application.isAnswered = true
  settleMatter(api, application.id)
  for (const rival of api.world.table('leadApplications').filter(row => row.leadId === lead.id && !row.isAnswered)) {
    turnDownApplicant(api, rival, BusinessStatus.LAPSED)
  }

  const created = { id: space.id, opeId: node.id, rootOpeId: node.id, spaceType: space.kind, spaceName: space.name, did: space.did }
  sendNotice(api, {
    userId: application.userId,
    category: 'XXTZ',
    templateType: 'YCPRM',
    title: '项目已移交给您',
    content: `${nameOf(api, createBy)}同意由您负责项目「${projectName}」，项目空间已创建`,
    industryId,
    contentData: { ...created, spaceId: space.id },
  })
  return created
}
