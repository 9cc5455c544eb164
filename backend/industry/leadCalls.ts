import { answerLeadApplication, getProjectLead, LeadAnswer } from '@/api/lead'
import { Capacity } from '@/api/space'
import { enums } from '@/common/enums'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { handOverLead, turnDownApplicant } from './leads.ts'

export function leadCalls(api: Api): void {
  const leads = api.world.table('projectLeads')
  const applications = api.world.table('leadApplications')

  api.answer(getProjectLead, { id: read.id }, (user, { id }) => {
    const lead = leads.get(id)
    return lead && (lead.createBy === user.id || lead.projectStatus === enums.PROJECT_STATUS.PUBLISHED) ? lead : null
  })

  api.answer(answerLeadApplication, {
    id: read.id,
    status: read.oneOf(LeadAnswer),
    entId: read.optional(read.id),
    inviteIsInternal: read.optional(read.oneOf(Capacity), Capacity.EMPLOYEE),
  }, (user, { id, status, entId, inviteIsInternal }) => {
    const application = applications.get(id)
    if (!application || leads.get(application.leadId)?.createBy !== user.id) throw new Refusal('申请不存在')
    if (application.isAnswered) throw new Refusal('该申请已处理')
    if (status === LeadAnswer.AGREE) return { spaceCreateResp: handOverLead(api, application, { entId, isInternal: inviteIsInternal }) }
    turnDownApplicant(api, application)
    return {}
  })
}
