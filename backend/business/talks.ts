import { checkRequiredWarrants, OpportunityStatus } from '@/api/opportunity'
import { Capacity } from '@/api/space'
import { TalkType } from '@/api/talk'
import { offerTalks } from '../chats/groups.ts'
import { holdsAnyWarrant } from '../circles/warrants.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { checkIdentity, serviceEnterprise } from '../spaces/identities.ts'

/** The creator of a published opportunity is asked by those who hold one of its warrants and speak for an enterprise. */
export function opportunityTalks(api: Api): void {
  api.answer(checkRequiredWarrants, { credentialIds: read.list(read.id) }, (user, { credentialIds }) => ({
    haveCredential: holdsAnyWarrant(api, user.id, credentialIds) ? 1 as const : 0 as const,
    credentialList: api.world.table('warrantDefinitions').filter(({ id }) => credentialIds.includes(id) && !holdsAnyWarrant(api, user.id, [id])),
  }))

  offerTalks(api, TalkType.TRADE_CHANCE, ({ bizId, askerId, recvId, sendEntId }) => {
    const opportunity = api.world.table('opportunities').get(bizId)
    if (opportunity?.status !== OpportunityStatus.PUBLISHED || opportunity.createBy !== recvId) return
    const { name, industryId, warrantIds } = opportunity
    if (warrantIds.length && !holdsAnyWarrant(api, askerId, warrantIds)) throw new Refusal('您尚未获取该交易机会要求的权证')
    const isNaturalPerson = sendEntId === serviceEnterprise.entId || checkIdentity(api, askerId, { entId: sendEntId }).isInternal === Capacity.NATURAL_PERSON
    if (isNaturalPerson) throw new Refusal('自然人身份无法担任签约代表')
    return { bizName: name, industryId }
  })
}
