import { MessageType } from '@/api/message'
import { acceptCards, ownGroups } from '../chats/groups.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { lastConfirmation, toVote } from './confirmations.ts'

/** A contract's chat group, and the cards that may be posted into it. */
export function contractChannels(api: Api): void {
  const { world } = api
  const findByGroup = (groupId: number) => world.table('contracts').find(contract => contract.groupId === groupId)

  ownGroups(api, (groupId) => {
    // A phone that was offline at a dissolution learns from the channel that the chat was a contract's.
    const contract = findByGroup(groupId) ?? world.table('dissolvedContracts').find(dissolved => dissolved.groupId === groupId)
    return contract && { id: contract.channelId, conId: contract.id, contractType: contract.type }
  })

  acceptCards(api, MessageType.MSG_CARD_CONTRACT, { id: read.id, moduleId: read.id, content: read.text(1000) }, (card, { userId, groupId }) => {
    const comment = world.table('moduleComments').get(card.id)
    const isOwn = comment?.userId === userId && comment.moduleId === card.moduleId && comment.content === card.content
    return isOwn && world.table('contractModules').get(card.moduleId)!.contractId === findByGroup(groupId)?.id
  })

  const agents = read.list(read.object({ primaryId: read.id }))
  const amendment = { currentContractId: read.id, status: read.text(20), confirmPartyas: agents, confirmPartybs: agents }
  acceptCards(api, MessageType.MSG_CARD_CONTRACT_AMEND, amendment, (card, { groupId }) => {
    const confirmation = findByGroup(groupId)?.id === card.currentContractId && lastConfirmation(api, card.currentContractId, 'REDIT_CONFIRM')
    if (!confirmation) return false
    const { sts, confirmPartyaList, confirmPartybList } = toVote(api, confirmation)
    // The other party may have answered while the first card was on its way.
    const isCurrent = card.status === sts || card.status === 'PROCESSING'
    return isCurrent && card.confirmPartyas[0]?.primaryId === confirmPartyaList![0]!.id && card.confirmPartybs[0]?.primaryId === confirmPartybList![0]!.id
  })
}
