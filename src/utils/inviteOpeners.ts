/** How an invitation into a contract begins: what it puts into the invitation store, and where the people are then chosen. */
import { isPosition, type ContractInfo, type ContractType } from '@/api/contract'
import type { Party } from '@/api/contractMember'
import type { InviteType } from '@/api/invite'
import { getUserIdentity } from '@/api/joining'
import { Capacity, SpaceType, SpaceTypeText, type SpaceContent } from '@/api/space'
import { isSame } from '@/common/isSame'
import { openPage, whileHere } from '@/platform/navigation'
import { inviteStore, type Invitation, type InviteInfo } from '@/store/inviteStore'

/** Whom a picker lists. */
export const ListType = { OWN_NODE: 0, ORGANISATION: 1, OWN_ENTERPRISE: 2, PROJECT: 3, FRIENDS: 4, PARTY_A_GROUP: 8, PARTY_ENTERPRISE: 10 } as const
export type ListType = typeof ListType[keyof typeof ListType]

export interface PickerSetup {
  /** There is a picker for each kind of space. They differ in their rows and tips. */
  variant: SpaceType
  type: ListType
  /** Stands in place of the title that follows from the invitation. */
  popupTile?: string
  isChangeAgent?: boolean
  /** The holder of an organisation's position may also bring his enterprise's external members. */
  isOrgPosition?: boolean
}

export interface Opening extends Invitation {
  /** The picker that opens in place. Without one the invitation page opens. */
  picker?: PickerSetup
  /** The ways through the user's enterprise are offered only if he works for one here. */
  lookup?: { spaceId: number, opeId: number }
}

const spaceTypes: Record<ContractType, SpaceTypeText> = {
  CONT_PRO: SpaceTypeText.PROJECT,
  CONT_ORG: SpaceTypeText.ORGANISATION,
  CONT_ORG_JOB: SpaceTypeText.ORGANISATION,
  CONT_ENT_JOB: SpaceTypeText.ENTERPRISE,
  CONT_INDUSTRY: SpaceTypeText.ENTERPRISE,
}

function placeOf(contract: ContractInfo, party: Party) {
  const { partyaSpaceId, partyaId, partyaEntId, partybSpaceId, partybId, partybEntId } = contract
  const isOwnNode = party === 'PARTY_B' && !isPosition(contract.contType)
  const place = isOwnNode ? { spaceId: partybSpaceId!, opeId: partybId!, entId: partybEntId } : { spaceId: partyaSpaceId, opeId: partyaId, entId: partyaEntId }
  if (spaceTypes[contract.contType] !== SpaceTypeText.ENTERPRISE) return place
  // In an enterprise's space the enterprise itself is the node.
  return { ...place, opeId: place.entId ?? place.opeId }
}

function toOpening(contract: ContractInfo, partyType: Party, inviteType: InviteType, picker?: PickerSetup, more?: InviteInfo): Opening {
  const { id, contType, channelInfo } = contract
  return {
    picker,
    inviteInfo: { contractId: id, ...placeOf(contract, partyType), sourceId: channelInfo.rootOpeId, ...more },
    inviteIdentity: {
      spaceType: spaceTypes[contType],
      partyType,
      inviteType,
      userTag: inviteType === 'ADD_MEMBER' ? 'USER' : 'AGENT',
      contractOrSpace: 'contract',
      isDirectInvite: !!picker,
      isPostContract: isPosition(contType),
      isInternal: Capacity.EMPLOYEE,
    },
  }
}

/** A representative for a free seat. He is looked for in the space in which the user works, if that is one of the contract's. */
export function toAgentOpening(contract: ContractInfo, party: Party, current: Partial<SpaceContent> = {}): Opening {
  if (isPosition(contract.contType)) return toOpening(contract, party, 'ADD_AGENT')
  const isOfContract = [contract.partyaSpaceId, contract.partybSpaceId].some(id => id && isSame(id, current.id))
  const { spaceId, opeId } = isOfContract ? { spaceId: current.id, opeId: current.opeId } : placeOf(contract, 'PARTY_A')
  return toOpening(contract, party, 'ADD_AGENT', undefined, { spaceId, opeId, entId: contract.partybEntId })
}

const { ENTERPRISE, ORGANISATION } = SpaceType
const fromPartyEnterprise: PickerSetup = { variant: ENTERPRISE, type: ListType.PARTY_ENTERPRISE, popupTile: '请选择想要邀请的企业成员' }

/** The contracts whose members are picked in place. */
const memberPickers: Partial<Record<ContractType, Partial<Record<Party, PickerSetup>>>> = {
  CONT_ENT_JOB: { PARTY_A: { variant: ENTERPRISE, type: ListType.OWN_ENTERPRISE, popupTile: '选择想要邀请的企业成员' } },
  CONT_ORG_JOB: {
    PARTY_A: { variant: ORGANISATION, type: ListType.ORGANISATION, popupTile: '请选择想要邀请的组织成员' },
    PARTY_B: { variant: ENTERPRISE, type: ListType.OWN_ENTERPRISE, popupTile: '请选择企业成员', isOrgPosition: true },
  },
  CONT_INDUSTRY: { PARTY_A: fromPartyEnterprise, PARTY_B: fromPartyEnterprise },
}

/** More people for a party. The first person of a position's party B is its holder. */
export function toMemberOpening(contract: ContractInfo, party: Party, { isEmpty = false, isAuthorizer = false } = {}): Opening {
  const { contType, signedFlag, partybEntId } = contract
  const { spaceId, opeId } = placeOf(contract, party)
  if (isPosition(contType) && party === 'PARTY_B' && isEmpty) return { ...toAgentOpening(contract, party), lookup: { spaceId, opeId } }

  const picker = memberPickers[contType]?.[party]
  // The authorised person who signs beside a holder may be a stranger to the organisation, which then can't tell his enterprise.
  if (picker?.isOrgPosition && isAuthorizer) return toOpening(contract, party, 'ADD_MEMBER', { ...picker, type: ListType.PARTY_ENTERPRISE }, { entId: partybEntId })
  if (picker) return toOpening(contract, party, 'ADD_MEMBER', picker)
  return { ...toOpening(contract, party, 'ADD_MEMBER', undefined, party === 'PARTY_B' ? { signedFlag } : {}), lookup: { spaceId, opeId } }
}

/** A successor for the representative of a signed contract. */
export function toChangeOpening(contract: ContractInfo, party: Party, changeUserId: number): Opening {
  const list = contract.contType === 'CONT_PRO' ? { variant: ENTERPRISE, type: ListType.OWN_ENTERPRISE } : { variant: ORGANISATION, type: ListType.OWN_NODE }
  return toOpening(contract, party, 'CHANGE_AGENT', { ...list, popupTile: '更换签约代表', isChangeAgent: true }, { changeUserId })
}

export async function startInvitation({ inviteInfo, inviteIdentity, picker, lookup }: Opening, openPicker?: (setup: PickerSetup) => void): Promise<void> {
  const hasNoEnterprise = lookup && !await whileHere(getUserIdentity(lookup))
  inviteStore.setInviteInfo({ inviteInfo, inviteIdentity: { ...inviteIdentity, isInternal: hasNoEnterprise ? Capacity.NATURAL_PERSON : Capacity.EMPLOYEE } })
  if (picker) openPicker?.(picker)
  else await openPage('pages/group/channel-invite')
}
