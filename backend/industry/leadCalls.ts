import type { LeadApplication, ProjectLead } from '@/api/talk'
import { enums } from '@/common/enums'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { ApplicationToLead } from './records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { joinAs } from '../spaces/joiningCalls.ts'
import { sendNotice, settleNotices } from '../notices/noticeCalls.ts'

const AGREED = 1
const REFUSED = 2
const LAPSED = 3

export function applyToLead(api: Api, userId: number, lead: ProjectLead): void {
  const { id } = api.world.table('leadApplications').add({ leadId: lead.id, userId, isAnswered: false })
  const { nickName } = new Spaces(api).users.get(userId)!
  const { projectName, industryId, createBy } = lead
  sendNotice(api, {
    userId: createBy,
    category: 'XXTZ',
    templateType: 'YCPRA',
    title: '项目负责人确认',
    content: `${nickName}申请负责您发布的项目「${projectName}」，请答复`,
    industryId,
    businessGroup: id,
    contentData: { id, industryId, projectName, replyUserName: nickName } satisfies LeadApplication,
  })
}

export function leadCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const leads = world.table('projectLeads')
  const applications = world.table('leadApplications')

  function answer(application: ApplicationToLead, status: number) {
    application.isAnswered = true
    settleNotices(api, application.id, status)
    if (status === AGREED) return
    const { projectName, industryId } = leads.get(application.leadId)!
    const content = `项目「${projectName}」的发布者未选择您为负责人`
    sendNotice(api, { userId: application.userId, category: 'XXTZ', templateType: 'XTXX', title: '项目申请未通过', content, industryId })
  }

  /** With the agreement the project gets a space, which its leader governs. */
  api.post('/zanth-core-biz/app/projectLead/apply/auth', ({ user, body }) => {
    const application = applications.get(body.id)
    const lead = leads.get(application?.leadId)
    if (!application || lead?.createBy !== user.id) throw new Refusal('申请不存在')
    if (application.isAnswered) throw new Refusal('该申请已处理')
    if (Number(body.status) !== AGREED) return answer(application, REFUSED)

    answer(application, AGREED)
    for (const other of applications.filter(row => row.leadId === lead.id && !row.isAnswered)) answer(other, LAPSED)
    lead.projectStatus = enums.PROJECT_STATUS.OFFLINE
    const { projectName, industryId } = lead
    const { space, node } = spaces.create({ userId: application.userId, kind: 1, name: projectName, industryId })
    joinAs(api, user.id, node.id, { isInternal: Number(body.inviteIsInternal) ? 1 : 0 })
    const opened = { id: space.id, opeId: node.id, rootOpeId: node.id, spaceType: space.kind, spaceName: space.name, did: space.did }
    sendNotice(api, {
      userId: application.userId,
      category: 'XXTZ',
      templateType: 'YCPRM',
      title: '项目已移交给您',
      content: `${user.nickName}同意由您负责项目「${projectName}」，项目空间已创建`,
      industryId,
      contentData: { ...opened, spaceId: space.id },
    })
    return { spaceCreateResp: opened }
  })
}
