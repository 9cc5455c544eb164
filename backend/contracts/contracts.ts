import type { MemberTag, Party } from '@/api/contractMember'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { Contract, Member, Version } from './records.ts'

/** Looking contracts and their people up, and the rights that follow from who they are. */

export function getContract({ world }: Api, id: number): Contract {
  const contract = world.table('contracts').get(id)
  if (!contract) throw new Refusal(world.table('dissolvedContracts').get(id) ? '合约已解散' : '合约不存在')
  return contract
}

export const membersOf = ({ world }: Api, contractId: number, party?: Party): Member[] =>
  world.table('contractMembers').filter(member => member.contractId === contractId && (!party || member.party === party))

export const findContractMember = ({ world }: Api, contractId: number | undefined, userId: number): Member | undefined =>
  world.table('contractMembers').find(member => member.contractId === contractId && member.userId === userId)

/** A party has one representative. Party B of an organisation's position may have two: the holder first, then his enterprise's authorised person. */
export const agentsOf = (api: Api, contractId: number, party?: Party): Member[] => membersOf(api, contractId, party).filter(({ isAgent }) => isAgent)

export function tagsOf({ initiatorId }: Contract, { userId, party, isAgent, isAuthorizer }: Omit<Member, 'id' | 'contractId'>): MemberTag[] {
  const tags: MemberTag[] = userId === initiatorId ? ['INITIATOR'] : []
  if (!party) return tags
  if (isAuthorizer) tags.push('AUTHORIZER')
  if (isAgent) tags.push('AGENT')
  if (!isAgent && !isAuthorizer) tags.push('USER')
  return [...tags, party]
}

/** The node id of the enterprise behind a party. There is none while its seat is free, or when a natural person signs. */
export const enterpriseOf = ({ partyaEntId, partybEntId }: Contract, party: Party): number | undefined => party === 'PARTY_A' ? partyaEntId : partybEntId

/** The node in which a party's people work. The holder of a position works in party A's. */
export const nodeIdOf = ({ partyaId, partybId }: Contract, party: Party): number => party === 'PARTY_A' ? partyaId : partybId ?? partyaId
export const spaceIdOf = ({ world }: Api, contract: Contract, party: Party): number => world.table('nodes').get(nodeIdOf(contract, party))!.spaceId

/** The oldest comes first. */
export const versionsOf = ({ world }: Api, { id }: Contract): Version[] => world.table('contractVersions').filter(({ contractId }) => contractId === id)
export const lastVersion = (api: Api, contract: Contract): Version | undefined => versionsOf(api, contract).at(-1)

/** Tells which contracts a person may read: his own, and those of the spaces and enterprises in which he is a formal member. */
export function canSee(api: Api, userId: number): (contract: Contract) => boolean {
  const { world } = api
  const { memberships, isFormal } = new Spaces(api)
  const ownIds = new Set(world.table('contractMembers').filter(member => member.userId === userId).map(({ contractId }) => contractId))
  const spaceIds = new Set(memberships.filter(row => row.userId === userId && isFormal(row)).map(({ spaceId }) => spaceId))
  const isInSpaceOf = (nodeId?: number) => spaceIds.has(world.table('nodes').get(nodeId)?.spaceId ?? 0)
  return ({ id, sourceId, partyaId, partybId, partyaEntId, partybEntId }) =>
    ownIds.has(id) || [sourceId, partyaId, partybId, partyaEntId, partybEntId].some(isInSpaceOf)
}

export function getVisibleContract(api: Api, userId: number, id: number): Contract {
  const contract = getContract(api, id)
  if (!canSee(api, userId)(contract)) throw new Refusal('您无权查看该合约')
  return contract
}

export function mustBeMember(api: Api, userId: number, contractId: number): { contract: Contract, member: Member } {
  const contract = getContract(api, contractId)
  const member = findContractMember(api, contractId, userId)
  if (!member) throw new Refusal('您不在该合约内')
  return { contract, member }
}

export function mustBeEditing({ sts }: Contract): void {
  if (sts !== 'EDITING') throw new Refusal('该操作仅可在合约拟定状态下进行')
}

/** The check before every write to a contract's content, its stages and tasks included. */
export function getEditableContract(api: Api, userId: number, contractId: number): Contract {
  const { contract } = mustBeMember(api, userId, contractId)
  mustBeEditing(contract)
  return contract
}
