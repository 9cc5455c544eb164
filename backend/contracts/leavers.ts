import { hasSeats } from '@/api/contract'
import { WS_CMD } from '@/common/commands'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Hold } from '../core/holds.ts'
import { sendNotice } from '../notices/notices.ts'
import { isGovernor, Spaces } from '../spaces/spaces.ts'
import { findContractMember, spaceIdOf } from './contracts.ts'
import { findHostNodeId } from './guests.ts'
import { placeMember, removeMember } from './members.ts'
import type { Contract, Member } from './records.ts'

/** The node for which a representative signs. The holder of a position signs for himself. */
function findSignedFor({ partyaId, partybId, partybEntId, holderId }: Contract, { party, userId }: Member): number | undefined {
  if (party === 'PARTY_A') return partyaId
  return partybId ?? (userId === holderId ? undefined : partybEntId)
}

/** Another governor of the node can represent it in his place, the authorised person of an enterprise first. Nobody signs for both parties. */
function findSuccessor(api: Api, contract: Contract, member: Member, nodeId: number): number | undefined {
  const spaces = new Spaces(api)
  const { authPersonId } = spaces.spaceOf(nodeId)
  const isOpposed = (userId: number) => (findContractMember(api, contract.id, userId)?.party ?? member.party) !== member.party
  const governorIds = spaces.membersOf(nodeId).filter(isGovernor).map(({ userId }) => userId)
    .filter(userId => userId !== member.userId && !isOpposed(userId))
  return governorIds.find(userId => userId === authPersonId) ?? governorIds[0]
}

/** What keeps someone in a contract. Where each party has one seat he hands it over himself; elsewhere another governor takes over. */
function findHold(api: Api, contract: Contract, userId: number): Hold | undefined {
  const { id, type, name, sts, isSigned, initiatorId, partyaId } = contract
  const member = findContractMember(api, id, userId)
  const represented = member?.isAgent ? { id, name } : undefined
  if (!isSigned && initiatorId === userId && type !== 'CONT_INDUSTRY') {
    return { nodeId: partyaId, reason: `发起的「${name}」尚未签署`, remedy: '签署或解散该合约', contract: represented }
  }
  if (!member || !represented) return
  const hold = { reason: `是「${name}」的签约代表`, contract: represented }
  const nodeId = findSignedFor(contract, member)
  if (!nodeId) return sts === 'SIGNED_SUCCESS' ? undefined : { ...hold, remedy: isSigned ? '完成改约' : '签署或退出该合约' }
  if (hasSeats(type)) return { ...hold, nodeId, remedy: isSigned ? '更换签约代表' : '签署或退出该合约' }
  // A confirmation names the representatives, so none of them changes while one runs.
  if (sts !== 'SIGNED_SUCCESS' && sts !== 'EDITING') return { ...hold, nodeId, remedy: '完成该合约的确认与签署' }
  if (!findSuccessor(api, contract, member, nodeId)) return { ...hold, remedy: `为「${new Spaces(api).getNode(nodeId).name}」任命其他治理人` }
}

function succeed(api: Api, contract: Contract, member: Member, userId: number) {
  const { party, isAgent, entId } = member
  if (!contract.isSigned && contract.initiatorId === member.userId) contract.initiatorId = userId
  removeMember(api, contract, member)
  placeMember(api, contract, { userId, party, isAgent, entId })
  sendNotice(api, { userId, templateType: 'XTXX', title: '签约代表变更', content: `原签约代表已离开，您已成为「${contract.name}」的签约代表` })
}

/** Whoever leaves a node leaves the contracts in which he took part for it. */
export function followLeavers(api: Api): void {
  const contracts = api.world.table('contracts')
  api.holds.add(userId => contracts.all().flatMap(contract => findHold(api, contract, userId) ?? []))

  function takeOut(contract: Contract, member: Member) {
    removeMember(api, contract, member)
    api.hub.send(member.userId, WS_CMD.EXIT_CONTRACT, { docId: contract.id })
  }

  api.events.on('memberLeft', ({ membership: { userId, nodeId } }) => {
    for (const contract of contracts.all()) {
      const member = findContractMember(api, contract.id, userId)
      if (!member) continue
      if (member.isAgent) {
        const successorId = !hasSeats(contract.type) && findSignedFor(contract, member) === nodeId && findSuccessor(api, contract, member, nodeId)
        if (successorId) succeed(api, contract, member, successorId)
      }
      else if (userId !== contract.initiatorId || contract.isSigned) {
        if (nodeId === (member.party ? findHostNodeId(contract, member) : contract.partyaId)) takeOut(contract, member)
      }
    }
  })

  // Some take part without being in a party's space. The holder of a signed position stays named in it.
  api.events.on('accountCancelled', ({ userId }) => {
    for (const contract of contracts.all()) {
      const member = findContractMember(api, contract.id, userId)
      if (member && !member.isAgent) takeOut(contract, member)
    }
  })
}

/** Party A's representative of a signed position can be removed from its space. He must not grant that space's tools afterwards. */
export function mustStillBelong(api: Api, contract: Contract, { userId, party }: Pick<Member, 'userId' | 'party'>): void {
  if (party === 'PARTY_A' && !new Spaces(api).homeOf(userId, spaceIdOf(api, contract, party))) throw new Refusal('您已不在该签约方的数字空间内')
}
