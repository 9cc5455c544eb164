import { defineStore } from 'pinia'
import * as api from '@/api/contract'
import type { ChatGroup } from '@/api/group'
import { getEnterprise, getSpaceContent, SpaceType, type SpaceContent } from '@/api/space'
import { getMemberships } from '@/api/spaceMember'
import { isSame } from '@/common/isSame'
import { showToast } from '@/platform/feedback'
import { pageStack, relaunch, topPage, whileHere } from '@/platform/navigation'
import { getStorage, removeStorage, setRecord } from '@/platform/storage'
import { sendContractFrame, type ContractFrame, type DocLock, type FrameKind } from './contractFrames'
import { getCurrentSpace, setCurrentSpace } from './currentSpace'
import { pinia } from './pinia'
import { resetAtLogout } from './resetAtLogout'
import { userStore } from './userStore'

type Id = number | string

/** The subject of a complaint and the place where it was raised. */
export interface ComplaintParam {
  scene: Id
  subType: string
  contractType: string
  targetType: number
  targetId: Id
  targetName: string
}

/** Opened by what the other side does; the contract view shows them. */
const closedDialogs = {
  enterSignDialog: false,
  backTipDialog: false,
  signCompleteDialog: false,
  rejectEnterDialog: false,
}

/** The steps of confirming and signing, by their number in the frame. */
const confirmSteps: Record<number, { dialog?: keyof typeof closedDialogs, isChanged?: boolean }> = {
  1: { dialog: 'enterSignDialog' },
  2: { dialog: 'backTipDialog' },
  3: { dialog: 'signCompleteDialog', isChanged: true },
  4: { dialog: 'rejectEnterDialog' },
  100: { isChanged: true },
}

/** Answers can overtake each other: one that was asked for before the last that was kept is old news. */
function keepOrder() {
  let asked = 0
  let kept = 0
  return () => {
    const own = ++asked
    return () => {
      if (own < kept) return false
      kept = own
      return true
    }
  }
}
const askContract = keepOrder()
const askIdentity = keepOrder()

/** The space in which the user takes part in a contract. */
async function findOwnSpace(contract: api.ContractInfo, { id, partyType, memberTagList }: api.ContractIdentity): Promise<number | undefined> {
  const { contType, partyaId, partyaEntId, partyaSpaceId, partybEntId, partybSpaceId } = contract
  const spaceOf = async (entId: number) => (await getEnterprise({ entId })).spaceId
  if (contType === 'CONT_PRO' || contType === 'CONT_ORG') return { PARTY_A: partyaSpaceId, PARTY_B: partybSpaceId }[partyType]
  if (contType === 'CONT_INDUSTRY') return spaceOf(partyType === 'PARTY_A' ? partyaEntId : partybEntId)
  if (contType === 'CONT_ORG_JOB' && memberTagList.includes('AUTHORIZER')) {
    const memberships = await getMemberships({ spaceId: partyaSpaceId, opeId: partyaId, spaceType: SpaceType.ORGANISATION, userId: id })
    if (!memberships.length) return spaceOf(partyaEntId)
  }
  return partyaSpaceId
}

function keepCurrentSpace(space: SpaceContent): SpaceContent {
  setRecord('current-space-details-data', space)
  setCurrentSpace(space)
  return space
}

/** The contract that the user has open, as all its parties see it. */
export const contractStore = defineStore('contract', {
  state: () => ({
    contractObj: { contractModuleList: [] } as Pick<api.ContractInfo, 'contractModuleList'> & Partial<api.ContractInfo>,
    /** Who the user is in it. */
    currentPeopleInfo: {} as Partial<api.ContractIdentity>,
    /** Content and comments of its modules, by type. */
    allModuleData: {} as Record<string, api.ModuleData>,
    allMessageData: {} as Record<string, api.ModuleComments>,
    docLockInfoList: [] as DocLock[],
    /** The group of its channel. */
    group: {} as Partial<ChatGroup>,
    /** The contract whose channel is being opened. */
    currentContractId: '' as Id,
    currentContractType: '',
    /** The element that the contract view scrolls to. */
    scrollIntoView: '',
    currentComplaintParam: {} as Partial<ComplaintParam>,
    ...closedDialogs,
  }),
  getters: {
    getPartyaTitle: ({ allModuleData }) => allModuleData.SUBJECT?.partyaTitle,
    getPartybTitle: ({ allModuleData }) => allModuleData.SUBJECT?.partybTitle,
    /** The user signs for one of the parties. */
    isAgent: ({ currentPeopleInfo }) => !!currentPeopleInfo.memberTagList?.includes('AGENT'),
  },
  actions: {
    setCurrentContractId(id: Id) { this.currentContractId = id },
    setCurrentContractType(type: string) { this.currentContractType = type },
    setGroupInfo(group: Partial<ChatGroup>) { this.group = group },
    setCurrentComplaintParam(param: ComplaintParam) { this.currentComplaintParam = param },
    clearContractDialogState() { Object.assign(this, closedDialogs) },

    /** Loads or reloads a contract, and tells the other parties that the user is present. */
    async getContractInfo(id: Id) {
      const isNews = askContract()
      const page = topPage()
      const contract = await api.getContract(id)
      if (!contract || !isNews()) return
      this.contractObj = contract
      this.allModuleData = {}
      this.allMessageData = {}
      for (const module of contract.contractModuleList) this.loadModule(module.id, module.moduleType)
      const identity = await this.getCurrentPeopleInfo(id)
      if (this.contractObj.id !== contract.id) return
      this.sendContractChatMessage('enterPage')
      this.sendContractMessage('enterPage')
      if (!['1', '2'].includes(String(getStorage('goContractState')))) return
      // Whoever opened the contract from outside its space works in that space from now on.
      removeStorage('goContractState')
      const spaceId = await findOwnSpace(contract, identity)
      if (!spaceId) return
      const space = await getSpaceContent({ spaceId })
      if (!page || pageStack.includes(page)) keepCurrentSpace(space)
    },
    /** Content and comments fill their places when they come, unless another contract is open by then. */
    loadModule(id: Id, moduleType: string) {
      const contractId = this.contractObj.id!
      const isOpen = () => this.contractObj.id === contractId
      api.getModuleData(id).then((data) => { if (isOpen()) this.allModuleData[moduleType] = data }, () => {})
      api.getModuleComments(contractId, id).then((comments) => { if (isOpen()) this.allMessageData[moduleType] = comments }, () => {})
    },
    async getCurrentPeopleInfo(contractId: Id): Promise<api.ContractIdentity> {
      const isNews = askIdentity()
      const identity = await api.getContractIdentity(contractId)
      if (isNews()) this.currentPeopleInfo = identity
      return identity
    },
    /** Makes a space the current one, for the next page. */
    async getSpaceContent(spaceId: Id): Promise<SpaceContent> {
      return keepCurrentSpace(await whileHere(getSpaceContent({ spaceId })))
    },

    sendContractMessage(kind: FrameKind, regionId: Id = 'global', ext?: object) {
      sendContractFrame(kind, this.currentPeopleInfo, { docId: this.contractObj.id, regionId, groupId: this.group.id }, ext)
    },
    /** The conversation of a contract is a document of its own. */
    sendContractChatMessage(kind: FrameKind, fields?: object) {
      const place = { docId: `${this.contractObj.id}-chat`, regionId: 'global', groupId: this.group.id }
      sendContractFrame(kind, this.currentPeopleInfo, { ...place, ...fields })
    },
    /** Tells the others that these users were removed from the channel. */
    setRemoveUserIds(userIds: Id[]) {
      this.sendContractChatMessage('removePeople', { userIds })
    },
    /** The members of a contract have changed; it need not be open here. */
    async relyIdSendContractMessage(contractId: Id) {
      const contract = await api.getContract(contractId)
      const subject = contract?.contractModuleList.find(({ moduleType }) => moduleType === 'SUBJECT')
      if (!subject) return
      const place = { docId: contractId, regionId: subject.id, groupId: contract!.channelInfo.groupId }
      sendContractFrame('moduleChange', userStore.userInfo, place, { moduleType: 'SUBJECT' })
    },
    /** The user won't represent the other side, which dissolves the contract. Its group is out of reach; servers expect this one. */
    rejectContractEnter(contractId: Id) {
      sendContractFrame('startConfirm', userStore.userInfo, { docId: contractId, groupId: '123' }, { type: 4 })
    },

    /** Frames of a contract that was left may still be on their way. */
    isOpen({ docId }: ContractFrame): boolean {
      const { id } = this.contractObj
      return !!id && (!docId || isSame(String(docId).replace(/-chat$/, ''), id))
    },
    isOwn({ optUser }: Pick<ContractFrame, 'optUser'>): boolean {
      return isSame(optUser?.id, this.currentPeopleInfo.id)
    },
    async updateModuleData(frame: ContractFrame) {
      if (!this.isOpen(frame)) return
      const { moduleType, showFlag = 'Y' } = JSON.parse(frame.extFiled!) as api.ContractModule
      for (const module of this.contractObj.contractModuleList) if (module.moduleType === moduleType) module.showFlag = showFlag
      this.loadModule(frame.regionId, moduleType)
      if (moduleType === 'SUBJECT') await this.getCurrentPeopleInfo(this.contractObj.id!)
    },
    /** Every lock comes each time. The user's own keep nobody out here, but those from the other terminal (4) do. */
    setModuleState(frame: ContractFrame) {
      if (!this.isOpen(frame) || String(frame.docId).endsWith('-chat')) return
      this.docLockInfoList = frame.docLockInfoList ?? []
      const others = this.docLockInfoList.filter(lock => !this.isOwn(lock) || lock.optUser.terminal === 4)
      for (const module of this.contractObj.contractModuleList) {
        module.editIng = others.findLast(({ regionId }) => isSame(regionId, module.id))?.lockStatus === 1
      }
    },
    async updateContractContent(frame: ContractFrame) {
      if (!this.isOpen(frame)) return
      const { type } = JSON.parse(frame.extFiled || '{}') as { type: number }
      const { dialog, isChanged } = this.isOwn(frame) ? { isChanged: true } : confirmSteps[type] ?? {}
      if (dialog) this[dialog] = true
      if (isChanged) await this.getContractInfo(this.contractObj.id!)
    },
    async signSuccessContract(frame: ContractFrame) {
      if (!this.isOpen(frame)) return
      this.signCompleteDialog = true
      await this.getContractInfo(this.contractObj.id!)
    },
    /** The user was taken out of the contract: back to the space, or home for someone who isn't in it. */
    async exitContract(frame: ContractFrame) {
      if (!this.isOpen(frame)) return
      const { id: spaceId, opeId, spaceType } = getCurrentSpace()
      const userId = this.currentPeopleInfo.id!
      const isMember = !!spaceId && (await getMemberships({ spaceId, opeId: opeId!, spaceType: spaceType!, userId })).length > 0
      showToast('您已被移出签约频道')
      await (isMember ? relaunch('pages/space-details/space-details', { isBackIndex: 1 }) : relaunch('pages/home/index'))
    },
  },
})(pinia)

resetAtLogout(contractStore)
