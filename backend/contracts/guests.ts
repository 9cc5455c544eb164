import { isPosition } from '@/api/contract'
import { ChangeDetail } from '@/api/memberTool'
import { Capacity, isTemporary, Role } from '@/api/space'
import type { Api } from '../core/api.ts'
import { join, leave } from '../spaces/memberships.ts'
import type { Membership } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { membersOf, nodeIdOf } from './contracts.ts'
import type { Contract, Member } from './records.ts'

/** Whoever comes into a contract from outside his party's node is a temporary member there until the contract is signed. */

const how = ChangeDetail.CONTRACTED

/** Those who only advise the holder of a position join nothing, and an industry contract's people are in their enterprises already. */
export function findHostNodeId(contract: Contract, { userId, party }: Member): number | undefined {
  if (!party || contract.type === 'CONT_INDUSTRY') return undefined
  if (isPosition(contract.type) && party === 'PARTY_B' && userId !== contract.holderId) return undefined
  return nodeIdOf(contract, party)
}

/** Joining a work unit also joins its project, so there can be two. The unit's comes first. */
function findTemporaryMemberships(api: Api, userId: number, nodeId: number): Membership[] {
  const spaces = new Spaces(api)
  const { spaceId, rootId } = spaces.getNode(nodeId)
  const temporary = spaces.membershipsOf(userId, spaceId).filter(({ role }) => isTemporary(role))
  return [...new Set([nodeId, rootId])].flatMap(id => temporary.filter(row => row.nodeId === id))
}

/** The representative of a new organisation or work unit will govern it. */
export function admitGuest(api: Api, contract: Contract, member: Member): void {
  const { userId, party, isAgent, entId } = member
  const nodeId = findHostNodeId(contract, member)
  if (!nodeId) return
  const willGovern = isAgent && party === 'PARTY_B' && !isPosition(contract.type)
  const role = willGovern ? Role.TEMPORARY_MANAGER : Role.TEMPORARY_USER
  join(api, { userId, nodeId, role, how, identity: { entId, isInternal: entId ? Capacity.EMPLOYEE : Capacity.NATURAL_PERSON } })
}

export function makeGuestFull(api: Api, contract: Contract, member: Member): void {
  const hostId = findHostNodeId(contract, member)
  if (!hostId) return
  for (const { userId, nodeId } of findTemporaryMemberships(api, member.userId, hostId)) {
    const governs = nodeId === contract.partybId && member.isAgent
    join(api, { userId, nodeId, role: governs ? Role.MANAGER : Role.USER, how })
  }
}

/** Called with the member as he was, after he has left his party. He stays wherever another contract has brought him. */
export function sendGuestAway(api: Api, contract: Contract, former: Member): void {
  const hostId = findHostNodeId(contract, former)
  if (!hostId) return
  const spaces = new Spaces(api)
  const otherHosts = api.world.table('contracts').all()
    .flatMap(other => membersOf(api, other.id).filter(({ userId }) => userId === former.userId).map(member => findHostNodeId(other, member)))
    .flatMap(nodeId => spaces.nodes.get(nodeId) ?? [])
  for (const membership of findTemporaryMemberships(api, former.userId, hostId)) {
    const isNeeded = otherHosts.some(({ id, rootId, spaceId }) => spaceId === membership.spaceId && [id, rootId].includes(membership.nodeId))
    if (!isNeeded && spaces.memberships.get(membership.id)) leave(api, membership, former.userId)
  }
}
