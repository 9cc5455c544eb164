import { call, type Id } from '@/common/call'

export const parties = ['PARTY_A', 'PARTY_B'] as const
export type Party = typeof parties[number]

/** AGENT signs for a party, AUTHORIZER is the authorised person of its enterprise, and USER is a member who is neither. */
export const memberTags = ['INITIATOR', 'AGENT', 'PARTY_A', 'USER', 'PARTY_B', 'AUTHORIZER'] as const
export type MemberTag = typeof memberTags[number]

/** How many people one party can hold, the invited ones included. */
export const PARTY_SIZE = 20

export const JoinStatus = { JOINED: 0, INVITED: 1 } as const

export interface ContractMember {
  userId: number
  userNickName: string
  showNickName: string
  headImage: string
  memberTagList: MemberTag[]
  requestStatus: typeof JoinStatus[keyof typeof JoinStatus]
}

export const isInvited = ({ requestStatus }: ContractMember): boolean => requestStatus === JoinStatus.INVITED
export const isAgent = ({ memberTagList }: ContractMember): boolean => memberTagList.includes('AGENT')

export const roleChanges = ['INITIATOR_2_PARTYA_AGENT', 'INITIATOR_2_PARTYB_AGENT', 'INITIATOR_LEAVE_PARTY', 'AGENT_2_MEMBER'] as const
export type RoleChange = typeof roleChanges[number]

export const changeContractRole = call.postOnce<{ contractId: Id, sourceUserId: Id, changeType: RoleChange }>('/zanth-contract/app/contract-member/changeRole')
export const removeContractMember = call.postOnce<{ contractId: Id, userId: Id, partyType: Party }>('/zanth-contract/app/contract-member/remove')
export const quitContract = call.postOnce<{ contractId: Id, partyType: Party }>('/zanth-contract/app/contract-member/quit')
/** Takes every member of one party out of the contract. */
export const disbandParty = call.post<{ contractId: Id, partyType: Party }>('/zanth-contract/app/contract-member/party/disband')
export const disbandContract = call.postOnce<{ contractId: Id }>('/zanth-contract/app/contract/disband')

/** The guarded controls of the member page of an enterprise's position: ending the contract, leaving it, and removing a member of party A. */
export type ButtonCode = 'break_channel' | 'quit_channel' | 'remove_a'
export const getButtonPermissions = call.post<
  { pageCode: 'channel-member-manage', contractType: string, identityTypes: MemberTag[] },
  { buttons?: { buttonCode: ButtonCode }[] } | null
>('/zanth-contract/app/contract/button-permission/query')
