import { WS_CMD } from '@/common/commands'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { Spaces } from '../spaces/spaces.ts'
import { findContractMember, spaceIdOf } from './contracts.ts'
import { findHostNodeId } from './guests.ts'
import { removeMember } from './members.ts'
import type { Contract, Member } from './records.ts'

/** Whoever leaves a node leaves the contracts in which he took part for it. A contract can't be without its representatives, so they stay. */
export function followLeavers(api: Api): void {
  api.events.on('memberLeft', ({ membership: { userId, nodeId } }) => {
    for (const contract of api.world.table('contracts').all()) {
      const member = findContractMember(api, contract.id, userId)
      if (!member || member.isAgent || (userId === contract.initiatorId && !contract.isSigned)) continue
      if (nodeId !== (member.party ? findHostNodeId(contract, member) : contract.partyaId)) continue
      removeMember(api, contract, member)
      api.hub.send(userId, WS_CMD.EXIT_CONTRACT, { docId: contract.id })
    }
  })
}

/** Party A's representative of a signed position can be removed from its space. He must not grant that space's tools afterwards. */
export function mustStillBelong(api: Api, contract: Contract, { userId, party }: Pick<Member, 'userId' | 'party'>): void {
  if (party === 'PARTY_A' && !new Spaces(api).homeOf(userId, spaceIdOf(api, contract, party))) throw new Refusal('您已不在该签约方的数字空间内')
}
