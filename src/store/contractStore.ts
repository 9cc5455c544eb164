import { defineStore } from 'pinia'
import {
  contractTypeNames,
  getContract,
  getContractIdentity,
  hasSeats,
  isPosition,
  type ContractIdentity,
  type ContractInfo,
  type ContractType,
} from '@/api/contract'
import type { MemberTag, Party } from '@/api/contractMember'
import {
  findModule,
  getModuleComments,
  getModuleData,
  type ContractModule,
  type ModuleComment,
  type ModuleContents,
  type ModuleData,
  type ModuleType,
} from '@/api/contractModule'
import { ConfirmStep, type ConfirmVote } from '@/api/contractSigning'
import type { ChatGroup } from '@/api/group'
import type { Id, Rows } from '@/common/call'
import { keepTrying } from '@/common/catchingUp'
import { isSame } from '@/common/isSame'
import { noteLoad } from '@/common/onceSteps'
import { listen } from '@/platform/events'
import { showToast } from '@/platform/feedback'
import { goHome, openPage, relaunch, whileHere } from '@/platform/navigation'
import { closedDialogs, closedFigurePopups } from './contractDialogs'
import {
  ModuleLock,
  readExt,
  sendContractFrame,
  Terminal,
  toFrameModule,
  type ContractFrame,
  type DocLock,
  type FrameKind,
  type FramePlace,
  type Sender,
} from './contractFrames'
import { findEnterpriseSpace, isInCurrentSpace, setSpaceData, switchToSpace } from './contractSpace'
import { getCurrentSpace, returnToSpaceHome } from './currentSpace'
import { isInSaving, saves } from './modulesInSaving'
import { pinia } from './pinia'
import { resetAtLogout } from './resetAtLogout'
import { userStore } from './userStore'

/** What someone complains about, and where it was met. */
export interface ComplaintParam {
  scene: Id
  subType: string
  contractType: string
  targetType: number
  targetId: Id
  targetName: string
}

/** All that belongs to one contract. Opening another starts from this again. */
const noContract = () => ({
  /** The contract that is being worked on, from the moment that it is asked for. */
  openId: '',
  /** The back end knows no such contract. */
  isGone: false,
  contractObj: { contractModuleList: [] } as Pick<ContractInfo, 'contractModuleList'> & Partial<ContractInfo>,
  /** Who the user is in it. */
  currentPeopleInfo: {} as Partial<ContractIdentity>,
  allModuleData: {} as { [Type in ModuleType]?: ModuleData<Type> },
  allMessageData: {} as { [Type in ModuleType]?: Rows<ModuleComment> },
  /** Every lock on it, the user's own included. */
  docLockInfoList: [] as DocLock[],
  /** The module that is in the user's hands. */
  ownLock: undefined as ContractModule | undefined,
  /** A module's field has the focus, so the footer makes room for the keyboard. */
  inputState: false,
  /** The module on which a comment is being written. */
  currentModule: undefined as ContractModule | undefined,
  voteInfo: undefined as ConfirmVote | undefined,
  /** A step of the other party that the user has to hear of. It is a new object each time, so that the same step can be told again. */
  news: undefined as { step: ConfirmStep } | undefined,
  /** How often others have told that the contract is signed. */
  signaturesHeard: 0,
  /** The element that the contract view scrolls to. */
  scrollIntoView: '',
  ...closedDialogs,
})

const partyTags: Partial<Record<ContractType, Record<Party, string>>> = {
  CONT_PRO: { PARTY_A: '甲方', PARTY_B: '乙方' },
  CONT_ORG: { PARTY_A: '上级组织', PARTY_B: '下级组织' },
}

/** The steps of the other party that are told to a representative or the initiator. */
const toldSteps: ConfirmStep[] = [ConfirmStep.SUBMITTED, ConfirmStep.BACK_TO_EDIT, ConfirmStep.BOTH_CONFIRMED]

/* The requests about the open contract are numbered, since their answers can arrive late or out of order. */

let lastRequest = 0
/** The requests up to this one were about a contract that has been closed since. */
let lastBeforeClosing = 0
/** By entry, the request whose answer is shown. */
const shownRequests = new Map<string, number>()

/** Keeps an answer, unless its contract has been closed or a later request for the same entry has been answered. Resolves with whether it was kept. */
async function keepInOrder<Answer>(entry: string, request: Promise<Answer>, keep: (answer: Answer) => void): Promise<boolean> {
  const own = ++lastRequest
  const noteShown = noteLoad()
  const answer = await request
  const isOutdated = own <= lastBeforeClosing || own < (shownRequests.get(entry) ?? 0)
  if (isOutdated) return false
  shownRequests.set(entry, own)
  keep(answer)
  noteShown()
  return true
}

/** Nothing on the screen shows that the open contract is outdated, so a load that failed is repeated until the contract is closed. */
function loadInBackground<Answer>(load: () => Promise<Answer>): Promise<Answer | undefined> {
  const startedAfter = lastBeforeClosing
  return keepTrying(load, () => lastBeforeClosing === startedAfter && !!contractStore.openId)
}

const hasTags = (...tags: MemberTag[]) => ({ currentPeopleInfo }: { currentPeopleInfo: Partial<ContractIdentity> }) =>
  tags.every(tag => currentPeopleInfo.memberTagList?.includes(tag))

/** The contract that the user has open, as all its parties see it. Saving is in `contractSaves`, and the steps to a signature in `contractSigning`. */
export const contractStore = defineStore('contract', {
  state: () => ({
    ...noContract(),
    /** The chat group of its channel. */
    group: {} as Partial<ChatGroup>,
    /** The contract whose channel is being opened. */
    currentContractId: '' as Id,
    currentContractType: '',
    currentComplaintParam: {} as Partial<ComplaintParam>,
  }),
  getters: {
    /** Nothing can be edited: the contract is past its drafting, or the user is not in it. */
    isDisabled: ({ openId, contractObj, currentPeopleInfo }) => !openId || contractObj.sts !== 'EDITING' || !currentPeopleInfo.id,
    isAgent: hasTags('AGENT'),
    isInitiator: hasTags('INITIATOR'),
    /** The user represents that party. */
    isPartyA: hasTags('AGENT', 'PARTY_A'),
    isPartyB: hasTags('AGENT', 'PARTY_B'),
    isPartyAPeople: hasTags('PARTY_A'),
    isPartyBPeople: hasTags('PARTY_B'),
    /** The user is the initiator and sits as that party's representative. */
    enterPartya: hasTags('INITIATOR', 'AGENT', 'PARTY_A'),
    enterPartyb: hasTags('INITIATOR', 'AGENT', 'PARTY_B'),
    isOrgPro: ({ contractObj: { contType } }) => hasSeats(contType),
    /** A published name, which the app itself doesn't use. */
    isOrgJob: ({ contractObj }) => isPosition(contractObj.contType),
    partyaTag: ({ contractObj }) => partyTags[contractObj.contType!]?.PARTY_A,
    partybTag: ({ contractObj }) => partyTags[contractObj.contType!]?.PARTY_B,
    /** What a module holds: what came with the contract, until the module itself has been loaded. */
    contentOf: ({ allModuleData, contractObj }) => <Type extends ModuleType>(type: Type) =>
      (allModuleData[type] ?? findModule(contractObj, type)?.moduleCommonResp) as ModuleContents[Type] | undefined,
    getPartyaTitle: ({ allModuleData }) => allModuleData.SUBJECT?.partyaTitle,
    getPartybTitle: ({ allModuleData }) => allModuleData.SUBJECT?.partybTitle,
    getContractText: ({ contractObj }) => contractTypeNames[contractObj.contType!] ?? '',
    /** In whose name the frames go out. Whoever has just left the contract has no identity in it any more. */
    sender: ({ currentPeopleInfo }): Sender => currentPeopleInfo.id ? currentPeopleInfo : userStore.userInfo,
    /** Where the frames about the open contract go. */
    framePlace: ({ contractObj, group }): FramePlace => ({ docId: contractObj.id, groupId: contractObj.channelInfo?.groupId ?? group.id }),
  },
  actions: {
    setCurrentContractId(id: Id) { this.currentContractId = id },
    setCurrentContractType(type: string) { this.currentContractType = type },
    setGroupInfo(group: Partial<ChatGroup>) { this.group = group },
    setCurrentComplaintParam(param: ComplaintParam) { this.currentComplaintParam = param },
    /** Scrolls the contract view to a module. */
    scrollToModule(moduleId: Id) { this.scrollIntoView = `contract-view-${moduleId}` },

    /* Loading */

    /** Opens a contract, or shows how it is now, and tells the others that the user is there. A renewal leaves open what the user is reading. */
    async openContract(id: Id, isRenewal = false) {
      if (!isSame(this.openId, id)) {
        this.closeContract()
        this.openId = String(id)
      }
      const identity = loadInBackground(() => this.loadIdentity(id))
      const isKept = await keepInOrder('contract', getContract({ id }), (contract) => {
        if (contract) Object.assign(this, { contractObj: contract }, isRenewal ? {} : closedFigurePopups)
        // One that is on the screen stays there, so that its text can still be read.
        this.isGone = !this.contractObj.id
      })
      if (!isKept) return
      this.markLockedModules()
      for (const module of this.contractObj.contractModuleList) void this.loadModule(module)

      const own = await identity
      if (!own || !isSame(this.contractObj.id, id)) return
      this.sendContractChatMessage('enterPage')
      this.sendContractMessage('enterPage')
      // A lock ends with its socket, so one that is still in use is asked for again.
      if (this.ownLock) this.takeLock(this.ownLock)
    },
    /** After a failure the contract stays as it was until a later try succeeds. */
    async reload() {
      if (this.openId) await loadInBackground(() => this.openContract(this.openId, true))
    },
    /** Leaves the open contract: the others are told, and nothing of it stays. */
    closeContract() {
      if (this.openId && this.currentPeopleInfo.id && this.contractObj.id) {
        this.releaseLock()
        this.sendContractChatMessage('leavePage')
        this.leaveRoom(this.openId, this.framePlace, this.sender)
      }
      lastBeforeClosing = lastRequest
      Object.assign(this, noContract())
    },
    /** Loads a module's content and comments. After a failure it keeps what it had. */
    async loadModule({ id, moduleType }: Pick<ContractModule, 'moduleType'> & { id: Id }) {
      await Promise.all([loadInBackground(() => this.loadContent(id, moduleType)), loadInBackground(() => this.loadComments(id, moduleType))])
    },
    async loadContent(id: Id, moduleType: ModuleType) {
      const load = () => getModuleData({ id })
      // Whoever comes back while his own save is on its way would begin from the text before it.
      const request = isInSaving('id', id) ? saves.whenDone(String(id)).then(load) : load()
      await keepInOrder(moduleType, request, data => this.showContent(moduleType, data))
    },
    /** Shows what has just been saved. Until the module is loaded again, which can fail, the old content would be back. */
    showSaved({ moduleType, contractId }: ContractModule, changed: Partial<ModuleData>) {
      const data = isSame(contractId, this.openId) && this.allModuleData[moduleType]
      if (data) void keepInOrder(moduleType, Promise.resolve(), () => this.showContent(moduleType, { ...data, ...changed } as ModuleData))
    },
    showContent(moduleType: ModuleType, data: ModuleData) {
      Object.assign(this.allModuleData, { [moduleType]: data })
      const module = findModule(this.contractObj, moduleType)
      if (module && data.showFlag) module.showFlag = data.showFlag
      // The contract's own record repeats these, and is not loaded again when a module changes.
      if ('contName' in data) this.contractObj.contName = data.contName
      if (moduleType === 'SUBJECT') {
        const { partyaEntId, partybEntId } = data as ModuleData<'SUBJECT'>
        Object.assign(this.contractObj, { partyaEntId, partybEntId })
      }
    },
    async loadComments(moduleId: Id, moduleType: ModuleType) {
      const request = getModuleComments({ contractId: this.openId, moduleId, current: 1, pageSize: 2000 })
      await keepInOrder(`${moduleType} comments`, request, (comments) => { this.allMessageData[moduleType] = comments })
    },
    /** It answers for any contract, and keeps the answer only for the open one. */
    async loadIdentity(contractId: Id): Promise<ContractIdentity | null> {
      const request = getContractIdentity({ id: contractId })
      if (isSame(contractId, this.openId)) await keepInOrder('identity', request, (identity) => { this.currentPeopleInfo = identity ?? {} })
      return request
    },

    /* The way to the space */

    /** Party B's authorised person may be a stranger to the contract's space. He goes to his enterprise's. */
    async goToSpace() {
      const { id, partyType, memberTagList } = this.currentPeopleInfo
      if (partyType === 'PARTY_B' && memberTagList!.includes('AUTHORIZER') && !await whileHere(isInCurrentSpace(id!))) {
        await switchToSpace((await whileHere(findEnterpriseSpace(this.contractObj.partybEntId)))!)
      }
      else if (!getCurrentSpace().id) await whileHere(setSpaceData(this.contractObj as ContractInfo, this.currentPeopleInfo as ContractIdentity))
      if (!returnToSpaceHome()) await openPage('pages/space-details/space-details')
    },

    /* To the other parties */

    sendContractMessage(kind: FrameKind, regionId: Id = 'global', ext?: object) {
      sendContractFrame(kind, this.sender, { ...this.framePlace, regionId: kind === 'startConfirm' ? undefined : regionId }, ext)
    },
    /** A contract's conversation is a document of its own, whose id ends in "-chat". */
    sendContractChatMessage(kind: 'enterPage' | 'leavePage' | 'removePeople', place: FramePlace = { regionId: 'global' }) {
      sendContractFrame(kind, this.sender, { ...this.framePlace, docId: `${this.contractObj.id}-chat`, ...place })
    },
    takeLock(module: ContractModule) {
      this.ownLock = module
      this.sendContractMessage('startEdit', module.id, toFrameModule(module))
    },
    releaseLock() {
      const module = this.ownLock
      this.ownLock = undefined
      if (module) this.freeModule(module, this.framePlace, this.sender)
    },
    /** Opens a module for the others, unless it is still in the user's hands or being saved. */
    freeModule(module: ContractModule, place: FramePlace, sender: Sender) {
      const { id } = module
      if (isSame(this.ownLock?.id, id) || isInSaving('id', id)) return
      sendContractFrame('stopEdit', sender, { ...place, regionId: id }, toFrameModule(module))
      // The tap that leaves a field may be on "发起确认", which must not wait for the new list.
      this.docLockInfoList = this.docLockInfoList.filter(lock => this.isForeign(lock) || !isSame(lock.regionId, id))
    },
    /** Whoever has left a contract gives back all his locks on it, so he leaves it when the last save has ended. */
    leaveRoom(contractId: Id, place: FramePlace, sender: Sender) {
      if (!isInSaving('contractId', contractId)) sendContractFrame('leavePage', sender, { ...place, regionId: 'global' })
    },
    /** Tells the others that a module has changed, and loads it here too. `place` names its contract, which the user may have left meanwhile. */
    async announceChange(module: ContractModule, place?: FramePlace) {
      sendContractFrame('moduleChange', this.sender, { ...place ?? this.framePlace, regionId: module.id }, toFrameModule(module))
      if (isSame(module.contractId, this.openId)) await this.refreshModule(module)
    },
    /** Loads a module anew, and after a change of the parties also who the user is among them. */
    async refreshModule(module: Pick<ContractModule, 'moduleType'> & { id: Id }) {
      await Promise.all([this.loadModule(module), module.moduleType === 'SUBJECT' && loadInBackground(() => this.loadIdentity(this.openId))])
    },
    /** Tells people that they were taken out of a contract. `place` names the contract, which the user may have left meanwhile. */
    announceRemoval(userIds: Id[], place?: FramePlace) {
      const conversation = place ? { ...place, docId: `${place.docId}-chat` } : {}
      this.sendContractChatMessage('removePeople', { ...conversation, userIds })
    },
    /** The members of a contract have changed. It need not be open here. */
    async announceMembers(id: Id) {
      const userId = userStore.userInfo.id
      await keepTrying(async () => {
        const contract = await getContract({ id })
        const subject = findModule(contract, 'SUBJECT')
        if (!subject) return
        const place = { docId: id, regionId: subject.id, groupId: contract!.channelInfo.groupId }
        sendContractFrame('moduleChange', userStore.userInfo, place, { moduleType: 'SUBJECT' })
      }, () => userStore.userInfo.id === userId)
    },
    /** The user has refused a position, which dissolves its contract. */
    async rejectContractEnter(id: Id) {
      const contract = await getContract({ id })
      if (!contract) return
      const place = { docId: id, regionId: 'global', groupId: contract.channelInfo.groupId }
      sendContractFrame('startConfirm', userStore.userInfo, place, { type: ConfirmStep.ENTRY_REJECTED })
    },

    /* From the other parties */

    /** Whether a frame is about the open contract, as one is that names none. Frames of a contract that was left can still arrive. */
    isOpen({ docId }: ContractFrame): boolean {
      return !!this.openId && (!docId || isSame(String(docId).replace(/-chat$/, ''), this.openId))
    },
    isForeign({ optUser }: DocLock): boolean {
      return !isSame(optUser.id, this.sender.id) || optUser.terminal === Terminal.CONSOLE
    },
    /** The lock that keeps the user out of a module. Of two entries for one module the later decides. */
    findForeignLock(moduleId: Id): DocLock | undefined {
      const lock = this.docLockInfoList.findLast(entry => isSame(entry.regionId, moduleId) && this.isForeign(entry))
      return lock?.lockStatus === ModuleLock.LOCKED ? lock : undefined
    },
    markLockedModules() {
      for (const module of this.contractObj.contractModuleList) module.editIng = !!this.findForeignLock(module.id)
    },
    setModuleState(frame: ContractFrame) {
      if (!this.isOpen(frame) || String(frame.docId).endsWith('-chat')) return
      this.docLockInfoList = frame.docLockInfoList ?? []
      this.markLockedModules()
    },
    async updateModuleData(frame: ContractFrame) {
      const { moduleType, showFlag } = readExt<ContractModule>(frame)
      const module = moduleType && this.isOpen(frame) ? findModule(this.contractObj, moduleType) : undefined
      if (!module) return
      module.showFlag = showFlag || 'Y'
      await this.refreshModule(module)
    },
    /** A step's dialog opens only for those who have the signing footer. The contract loads anew for everyone. */
    async followStep(step: ConfirmStep) {
      if (step === ConfirmStep.BOTH_CONFIRMED) this.signaturesHeard++
      if (toldSteps.includes(step)) this.news = this.isAgent || this.isInitiator ? { step } : undefined
      await this.reload()
    },
    async updateContractContent(frame: ContractFrame) {
      if (!this.isOpen(frame)) return
      if (isSame(frame.optUser?.id, this.currentPeopleInfo.id)) return this.reload()
      const { type } = readExt<{ type: ConfirmStep }>(frame)
      if (type === ConfirmStep.ENTRY_REJECTED) this.news = { step: type }
      else if (Object.values(ConfirmStep).includes(type!)) await this.followStep(type!)
    },
    async signSuccessContract(frame: ContractFrame) {
      if (this.isOpen(frame)) await this.followStep(ConfirmStep.BOTH_CONFIRMED)
    },
    /** The user was taken out of a contract. If it is open he goes back to the space, or home if he isn't in that. */
    async exitContract(frame: ContractFrame) {
      const isOpen = this.isOpen(frame)
      const isMember = isOpen && await isInCurrentSpace(userStore.userInfo.id!)
      showToast('您已被移出签约频道')
      if (!isOpen) return
      if (!isMember) goHome()
      else if (!returnToSpaceHome()) await relaunch('pages/space-details/space-details', { isBackIndex: 1 })
    },

    /* Published names, which the app itself doesn't use */

    clearContractDialogState() { Object.assign(this, closedDialogs, { news: undefined }) },
    getContractInfo(id: Id): Promise<void> { return this.openContract(id) },
    getModuleData(id: Id, moduleType: ModuleType): Promise<void> { return this.loadContent(id, moduleType) },
    getChatMessage(moduleId: Id, moduleType: ModuleType): Promise<void> { return this.loadComments(moduleId, moduleType) },
    getCurrentPeopleInfo(contractId: Id): Promise<ContractIdentity | null> { return this.loadIdentity(contractId) },
    getSpaceContent: switchToSpace,
    backSpace(): Promise<void> { return this.goToSpace() },
    tabChange(moduleId: Id) { this.scrollToModule(moduleId) },
    setRemoveUserIds(userIds: Id[]) { this.announceRemoval(userIds) },
    relyIdSendContractMessage(id: Id): Promise<void> { return this.announceMembers(id) },
  },
})(pinia)

resetAtLogout(contractStore)
// The frames that others sent while the socket was down are lost, so the open contract is loaded anew.
listen('SOCKET_SIGNED_IN', () => void contractStore.reload())
