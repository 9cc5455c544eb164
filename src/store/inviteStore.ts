import { defineStore } from 'pinia'
import { inviteToContract } from '@/api/invite'
import { inviteToSpace } from '@/api/joining'
import { SpaceTypeText } from '@/api/space'
import type { Id } from '@/common/call'
import { pinia } from './pinia'
import { resetAtLogout } from './resetAtLogout'

/** The space or contract that people are invited into. */
export interface InviteInfo {
  contractId?: Id
  entId?: Id
  partyaId?: Id
  partyaEntId?: Id
  spaceId?: Id
  sourceId?: Id
  opeId?: Id
  /** "Y" once the contract is signed. */
  signedFlag?: string
  /** The representative who is replaced. */
  changeUserId?: Id
}

/** The role in which people are invited. */
export interface InviteIdentity {
  spaceType: SpaceTypeText
  /** 1 when the inviter works for no enterprise there, so that he has none to choose from. */
  isInternal: number
  partyType: 'PARTY_A' | 'PARTY_B' | 'PARTY_S' | 'PARTY_T' | 'OTHER'
  inviteType: 'ADD_MEMBER' | 'ADD_AGENT' | 'CHANGE_AGENT'
  userTag: 'USER' | 'AGENT'
  contractOrSpace: 'contract' | 'space'
  isDirectInvite: boolean
  isPostContract: boolean
}

/** How people are asked into a space: directly, or by a position contract that is made for them. */
export const InviteChoice = { DIRECT: 1, POSITION: 2 } as const
export type InviteChoice = typeof InviteChoice[keyof typeof InviteChoice]

export interface Invitation { inviteInfo: InviteInfo, inviteIdentity: InviteIdentity }

/** The chosen people. With the choice POSITION they enter a space through the contract `contractId`. */
export interface Chosen { idList: Id[], userList: { userId: Id, userName?: string }[], isCheck?: InviteChoice, contractId?: Id }

/** A page sets what it invites to, opens the person picker, and the choice is sent from here. */
export const inviteStore = defineStore('invite', {
  state: () => ({
    inviteInfo: {} as InviteInfo,
    inviteIdentity: {
      spaceType: SpaceTypeText.ORGANISATION,
      isInternal: 0,
      partyType: 'PARTY_B',
      inviteType: 'ADD_MEMBER',
      userTag: 'USER',
      contractOrSpace: 'contract',
      isDirectInvite: false,
      isPostContract: false,
    } as InviteIdentity,
  }),
  actions: {
    /** Fields that the new identity leaves out keep their previous values. */
    setInviteInfo({ inviteInfo, inviteIdentity }: { inviteInfo: InviteInfo, inviteIdentity?: Partial<InviteIdentity> }) {
      this.inviteInfo = inviteInfo
      Object.assign(this.inviteIdentity, inviteIdentity)
    },
    async sendInvite({ idList, userList, isCheck, contractId }: Chosen): Promise<void> {
      const { contractOrSpace, spaceType, partyType, inviteType, userTag } = this.inviteIdentity
      const { contractId: openContractId, changeUserId, opeId, spaceId } = this.inviteInfo
      if (contractOrSpace === 'contract') {
        await inviteToContract({ contractId: contractId || openContractId, partyType, inviteType, userTag, inviteItemReqList: userList, changeUserId })
      }
      else if (isCheck === InviteChoice.POSITION && spaceType !== SpaceTypeText.PROJECT) {
        await inviteToContract({ contractId, partyType: 'PARTY_B', inviteType: 'ADD_AGENT', userTag: 'AGENT', inviteItemReqList: userList })
      }
      else await inviteToSpace({ spaceType, opeId, spaceId, userIdSet: idList })
    },

    /* Published names, which the app itself doesn't use */

    setInviteIdentity(inviteIdentity: InviteIdentity) { this.inviteIdentity = inviteIdentity },
    clear() { this.inviteInfo = {} },
  },
})(pinia)

resetAtLogout(inviteStore)
