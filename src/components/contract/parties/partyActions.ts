/** What can be done about a party's seat, and by whom. */
import { hasSeats, isPosition, type ContractInfo } from '@/api/contract'
import {
  changeContractRole,
  disbandParty,
  isAgent,
  removeContractMember,
  type ContractMember,
  type MemberTag,
  type Party,
  type RoleChange,
} from '@/api/contractMember'
import { toRequest, type PartyChange } from '@/utils/contractMembers'

/** The groups of actions: for a free seat, the initiator's own seat, a seat that he oversees, and that of a representative who is not the initiator. */
export type ActionGroup = 'freeSeat' | 'initiatorSeat' | 'overseenSeat' | 'agentSeat'

/** A tap on a party offers a group of actions, opens a page, or tells why it can't. */
export type PartyTap = ActionGroup | 'inviteHolder' | 'addMembers' | 'members' | 'onlyInitiator' | 'alreadySigned'

export function getPartyTap(contract: Partial<ContractInfo>, viewerTags: MemberTag[], party: Party, isEmpty: boolean): PartyTap | undefined {
  const { contType, signedFlag } = contract
  const isInitiator = viewerTags.includes('INITIATOR')
  if (isEmpty) {
    if (!isInitiator) return 'onlyInitiator'
    if (isPosition(contType)) return party === 'PARTY_B' ? 'inviteHolder' : undefined
    return hasSeats(contType) ? 'freeSeat' : 'addMembers'
  }
  if (!hasSeats(contType)) return 'members'
  if (signedFlag === 'Y') return 'alreadySigned'
  const isSeated = viewerTags.includes('AGENT') && viewerTags.includes(party)
  if (isInitiator) return isSeated ? 'initiatorSeat' : 'overseenSeat'
  return isSeated ? 'agentSeat' : undefined
}

/** The party that was tapped, and the user who has tapped it. */
export interface Seat {
  contractId: number
  party: Party
  /** The party's label, such as 甲方. */
  tag: string
  members: ContractMember[]
  userId: number
}

export interface SeatAction {
  text: string
  title: string
  note?: string
  /** Without it there is nobody left to act on. */
  change?: PartyChange
}

/** The actions on a seat that is taken. Each is asked about before it is sent. */
export function getSeatActions(group: Exclude<ActionGroup, 'freeSeat'>, { contractId, party: partyType, tag, members, userId }: Seat): SeatAction[] {
  const agentId = members.find(isAgent)?.userId
  const changeRole = (sourceUserId: number, changeType: RoleChange) => ({ request: toRequest(changeContractRole, { contractId, sourceUserId, changeType }) })
  const remove = (removedId: number) => ({ request: toRequest(removeContractMember, { contractId, userId: removedId, partyType }), removedIds: [removedId] })
  const removeAll = { request: toRequest(disbandParty, { contractId, partyType }), removedIds: members.map(member => member.userId) }
  const stepDown = { text: `（我）转为${tag}普通成员`, title: `是否确认将自己转为${tag}普通签约成员？`, change: changeRole(userId, 'AGENT_2_MEMBER') }

  const groups: Record<typeof group, SeatAction[]> = {
    initiatorSeat: [
      {
        text: '离席',
        title: '是否确认此操作',
        note: `离席后您依然是此次签约的发起人，仍由您设置新的${tag}签约代表`,
        change: changeRole(userId, 'INITIATOR_LEAVE_PARTY'),
      },
      { ...stepDown, note: '提示：成为普通签约成员后您依然是本次签约的发起人，需要继续设置各方签约代表' },
    ],
    overseenSeat: [
      {
        text: '将此代表转为所属方普通签约成员',
        title: '是否确认将此代表转为所在签约方的普通成员？',
        change: agentId ? changeRole(agentId, 'AGENT_2_MEMBER') : undefined,
      },
      {
        text: '仅移出此代表',
        title: '是否确认将此代表移出签约？',
        note: '提示：代表所属签约方的其他普通签约成员仍将留在签约频道内',
        change: agentId ? remove(agentId) : undefined,
      },
      { text: '将此方成员全部移出签约', title: '是否确认要将此签约方全部成员（包含签约代表）移出签约频道？', change: removeAll },
    ],
    agentSeat: [
      { ...stepDown, note: '提示：签约代表负责合约的最终确认，普通签约成员只能参与合约内容的编辑' },
      { text: '仅自己退出', title: '是否确认要单独退出该签约以及对应的沟通频道？', change: { ...remove(userId), isLeaving: true } },
      { text: `${tag}全员退出`, title: '是否确认要带领团队全部退出该签约以及对应的沟通频道？', change: { ...removeAll, isLeaving: true } },
    ],
  }
  return groups[group]
}

export function toSeating({ contractId, party, userId }: Seat): PartyChange {
  const changeType = party === 'PARTY_A' ? 'INITIATOR_2_PARTYA_AGENT' : 'INITIATOR_2_PARTYB_AGENT'
  return { request: toRequest(changeContractRole, { contractId, sourceUserId: userId, changeType }) }
}

/** Takes back an invitation that hasn't been answered, for example because it went to a wrong number. */
export function toWithdrawal({ contractId, party: partyType }: Seat, { userId }: ContractMember): PartyChange {
  return { request: toRequest(removeContractMember, { contractId, userId, partyType }) }
}
