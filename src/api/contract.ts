import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { ContractMember, MemberTag, Party } from './contractMember'
import type { ContractModule, ModuleType } from './contractModule'
import type { Stage } from './stage'

export type Flag = 'Y' | 'N'
export const toFlag = (isSet: unknown): Flag => isSet ? 'Y' : 'N'

export const contractTypes = ['CONT_PRO', 'CONT_INDUSTRY', 'CONT_ENT_JOB', 'CONT_ORG', 'CONT_ORG_JOB'] as const
export type ContractType = typeof contractTypes[number]

export const contractTypeNames: Record<ContractType, string> = {
  CONT_PRO: '项目合约',
  CONT_INDUSTRY: '产业运营合约',
  CONT_ENT_JOB: '企业岗位合约',
  CONT_ORG: '组织合约',
  CONT_ORG_JOB: '组织岗位合约',
}

/** Party B of a position contract is a person, not a node of a space. */
export const isPosition = (type?: ContractType): boolean => type === 'CONT_ENT_JOB' || type === 'CONT_ORG_JOB'
/** In these contracts each party has one seat, which can change hands, and signing closes the parties. */
export const hasSeats = (type?: ContractType): boolean => type === 'CONT_PRO' || type === 'CONT_ORG'
/** These are confirmed with a legal name and signed at the provider. The others are signed with the security password. */
export const isSignedAtProvider = (type?: ContractType): boolean => type === 'CONT_PRO' || type === 'CONT_INDUSTRY'

/** In the order of a contract's life. PRE_SIGN waits for party A to submit it to the provider, START_SIGN for the provider's answer. */
export const contractStatuses = ['EDITING', 'CONFIRMING', 'PRE_SIGN', 'START_SIGN', 'SIGNING', 'SIGNED_SUCCESS', 'REDIT_CONFIRMING'] as const
export type ContractStatus = typeof contractStatuses[number]

/** A request to amend a contract leaves it in force until both parties have agreed. */
export const isInForce = (sts?: string): boolean => sts === 'SIGNED_SUCCESS' || sts === 'REDIT_CONFIRMING'

export interface ContractInfo {
  id: number
  contNo: string
  contName: string
  /** Stands before the name where the channel is named. */
  prefixTitle: string
  contType: ContractType
  sts: ContractStatus
  /** It was signed at least once. */
  signedFlag: Flag
  /** N: it carries no amount. */
  caFlag: Flag
  createTime: string
  endSignTime?: string
  sourceType: 'ORG' | 'PRO' | 'ENT'
  sourceId: number
  partyaId: number
  partyaEntId?: number
  partyaSpaceId: number
  partybId?: number
  partybEntId?: number
  partybSpaceId?: number
  channelId: number
  channelInfo: { id: number, groupId: number, channelName: string, rootOpeId: number, headImage?: string }
  contractModuleList: ContractModule[]
}

/** What is known of a contract before its channel is entered. Whoever may not see the contract gets the three flags only. */
export interface ContractBaseInfo extends Partial<Pick<ContractInfo, 'id' | 'channelId' | 'sts' | 'contType' | 'signedFlag'>> {
  groupId?: number
  groupName?: string
  isUserInContract: Flag
  isContractExists: Flag
  allowEnterContract: Flag
}

/** Who the user is in a contract. An initiator who has taken no seat has no party. */
export interface ContractIdentity {
  id: number
  nickName: string
  headImageUrl: string
  phoneNo: string
  partyType?: Party
  memberTagList: MemberTag[]
  channelId: number
  groupId: number
}

export const getContract = call.get<{ id: Id }, ContractInfo | null>('/zanth-contract/app/contract/info/:id?time=:now')
export const getContractBaseInfo = call.get<{ id: Id }, ContractBaseInfo>('/zanth-contract/app/contract/baseInfo/:id?time=:now')
/** The contract that two nodes have with each other. */
export const getContractBetween = call.get<{ contType: ContractType, partyaId: Id, partybId: Id }, ContractBaseInfo | null>('/zanth-contract/app/contract/baseInfo')
/** Empty for someone who is not in the contract. */
export const getContractIdentity = call.get<{ id: Id }, ContractIdentity | null>('/zanth-contract/app/contract/identityInfo/:id?time=:now')
/** The same for the payment pages. It refuses a stranger unless `isNullThrow` is false. */
export const findContractIdentity = call.post<{ id: Id, contractId: Id, isNullThrow?: boolean }, ContractIdentity | null>(
  '/zanth-contract/app/contract/identityInfo/:id?time=:now',
)

/* Signed versions */

export interface ContractVersion { id: number, docId: number, contName: string, endSignTime: string }

/** The newest comes first. */
export const getContractVersions = call.post<{ id: Id }, { content: ContractVersion[] }>('/zanth-contract/app/contract/his/pageList')
/** Without `docId` it is the version signed last, or the draft of a contract that was never signed. */
export const getContractVersion = call.post<{ id: Id, docId?: Id }, ContractInfo | null>('/zanth-contract/app/contract/his/info')

/* Lists */

export const contractProgresses = ['EDITING', 'EXECUTION', 'OVERDUE', 'COMPLETE', 'RE_EDIT', 'OTHER'] as const
export type ContractProgress = typeof contractProgresses[number]

/** A contract in a list, with how far it has been carried out. */
export interface StageContract extends ContractInfo {
  groupId: number
  /** The user is in its channel. */
  joined: Flag
  stageSts: ContractProgress
  stageList: Pick<Stage, 'id' | 'stageStatus'>[]
  stageStartTime?: string
  stageEndTime?: string
  /** The days of its stages that have passed, and all of them. */
  opsDays: number
  allDays: number
  contractMemberList: ContractMember[]
}

export interface ContractFilter {
  contType?: ContractType
  /** Any node of the tree in which the contracts stand. */
  sourceId?: Id
  industryId?: Id
  partyaId?: Id
  partybId?: Id
  partybEntId?: Id
  /** This node is either party. */
  unionPartyId?: Id
  /** One of these enterprises stands behind either party. */
  unionPartyEntIds?: Id[]
  /** 'Y' lists only the contracts in which the user takes part. */
  myselfFlag?: Flag
  stageSts?: string
  stsList?: string[]
  signedFlag?: Flag
  /** Y: with the content of the modules, or of those in `showModuleList`. */
  isHasModule?: Flag
  showModuleList?: ModuleType[]
  showChannelFlag?: Flag
  showJoinedFlag?: Flag
}

export const findContracts = call.post<ContractFilter, StageContract[]>('/zanth-contract/app/contract/list')
/** The enterprise's contract tool names the size of a page `size`. */
export const findContractPage = call.post<ContractFilter & Paging & { size?: number }, Rows<StageContract>>('/zanth-contract/app/contract/pageList')
export const findStageContracts = call.post<ContractFilter, StageContract[]>('/zanth-contract/app/contract/listWithStage')
export const findStageContractPage = call.post<ContractFilter & Partial<Paging>, Rows<StageContract>>('/zanth-contract/app/contract/pageWithStage')

/* New contracts */

interface BetweenNodes { partyaId: Id, partybId: Id, contName: string, sourceId?: Id, industryId?: Id | null }
interface ForPosition { partyaId: Id, partyaEntId?: Id | null, spaceId?: Id }

/** Between an organisation and a new one below it. */
export const startOrganisationContract = call.postOnce<
  BetweenNodes & { partyaSpaceId: Id, partybSpaceId: Id, rootOrgEntId?: Id | null },
  ContractInfo | null
>('/zanth-contract/app/contract/org/initiate')
/** Between a work unit and a new one below it. */
export const startProjectContract = call.postOnce<BetweenNodes & { spaceId: Id }, ContractInfo | null>('/zanth-contract/app/contract/pro/initiate')
export const startEnterprisePosition = call.postNew<ForPosition & { contType?: 'CONT_ENT_JOB' }, ContractInfo | null>('/zanth-contract/app/contract/entJob/initiate')
export const startOrganisationPosition = call.postNew<ForPosition & { contType?: 'CONT_ORG_JOB', sourceId?: Id }, ContractInfo | null>(
  '/zanth-contract/app/contract/orgJob/initiate',
)
