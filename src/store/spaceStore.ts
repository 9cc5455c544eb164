import { defineStore } from 'pinia'
import type { AddressBookSpace } from '@/api/addressBook'
import { getManagerChannel } from '@/api/channel'
import { findStageContracts, type ContractType } from '@/api/contract'
import type { SpaceType } from '@/api/space'
import { getSpaceTodos } from '@/api/todo'
import { type Id } from '@/common/call'
import { pinia } from './pinia'
import { resetAtLogout } from './resetAtLogout'

/** The state that pages share about spaces. Which one is the current, `currentSpace` knows. */
export const spaceStore = defineStore('space', {
  state: () => ({
    /** 1 while a change of the space's settings is voted on or edited. */
    spaceSetStatus: 0,
    /** The enterprise that was opened in the address book. */
    curEnterpriseData: {} as Partial<AddressBookSpace>,
    /** The credentials that a trading opportunity asks for. */
    credentialIds: [] as Id[],
    shareData: {
      weChat: { title: '1', summary: '2', path: '', imageUrl: '/static/home/logo.png' },
      businessData: { id: '' as Id, detailsObj: {} },
    },
  }),
  actions: {
    setSpaceSetStatus(status: number) { this.spaceSetStatus = status },
    setCurEnterpriseData(enterprise: Partial<AddressBookSpace>) { this.curEnterpriseData = enterprise },
    setCredentialIds(ids: Id[]) { this.credentialIds = ids },
    setShareData({ weChat, businessData }: { weChat?: object, businessData?: object }) {
      Object.assign(this.shareData.weChat, weChat)
      Object.assign(this.shareData.businessData, businessData)
    },

    getManagersInfo: (opeId: Id, spaceId: Id, spaceType: SpaceType) => getManagerChannel({ opeId, spaceType, spaceId }),
    getPendingMessage: (spaceId: number) => getSpaceTodos({ spaceId }),
    getContractList: (contType: ContractType, sourceId: Id, myselfFlag: 'Y' | 'N', stageSts: string) =>
      findStageContracts({ contType, sourceId, myselfFlag, stageSts }),
  },
})(pinia)

resetAtLogout(spaceStore)
