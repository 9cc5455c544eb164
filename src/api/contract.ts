import { get, path, post } from '@/common/request'
import type { enums } from '@/common/enums'

type ValueOf<Table> = Table[keyof Table]
export type ContractType = ValueOf<typeof enums.CONTRACT_TYPE>
export type Party = 'PARTY_A' | 'PARTY_B'
export type MemberTag = Party | 'INITIATOR' | 'AUTHORIZER' | 'AGENT' | 'USER'
type Flag = 'Y' | 'N'
type Id = number | string

/** What is known of a contract before its channel is entered. */
export interface ContractBaseInfo {
  id: number
  groupId: number
  groupName: string
  channelId: number
  sts: string
  contType: ContractType
  signedFlag: Flag
  isUserInContract: Flag
  isContractExists: Flag
  allowEnterContract: Flag
}

/** One section of a contract: its parties, its text, its stages … */
export interface ContractModule {
  id: number
  moduleType: string
  title: string
  showFlag: Flag
  /** Someone else is editing it; kept here only. */
  editIng?: boolean
}

export interface ContractInfo {
  id: number
  contNo: string
  contName: string
  prefixTitle: string
  contType: ContractType
  sts: string
  signedFlag: Flag
  partyaId: number
  partyaEntId: number
  partyaSpaceId: number
  partybId: number
  partybEntId: number
  partybSpaceId: number
  channelId: number
  channelInfo: { groupId: number, rootOpeId?: number }
  contractModuleList: ContractModule[]
}

/** The content of one module. Which fields there are depends on its type. */
export interface ModuleData {
  contractModuleResp?: ContractModule
  partyaTitle?: string
  partybTitle?: string
  [field: string]: unknown
}

export interface ModuleComments { data: Record<string, unknown>[], totalCount: number | string }

/** Who the user is in a contract. */
export interface ContractIdentity {
  id: number
  nickName: string
  headImageUrl: string
  partyType: Party
  memberTagList: MemberTag[]
  channelId: number
  groupId: number
}

export interface ConfirmParty { id: number, moduleUserInfoResp?: { id: number, headImageUrl: string } }

/** How far the parties have agreed to something. */
export interface ConfirmVote {
  sts: string
  partyaSts: string
  partybSts: string
  expireTime: string | number
  confirmPartyaList?: ConfirmParty[]
  confirmPartybList?: ConfirmParty[]
}

/** Keeps caches on the way from answering. */
const now = () => ({ time: Date.now() })

export const getContractBaseInfo = (id: Id) => get<ContractBaseInfo>(path`/v1-zanth/zanth-contract/app/contract/baseInfo/${id}`, now())
/** The contract that two parties have with each other. */
export const getContractBetween = (parties: { contType: ContractType, partyaId: Id, partybId: Id }) =>
  get<Pick<ContractBaseInfo, 'id' | 'isContractExists' | 'isUserInContract'> | null>('/v1-zanth/zanth-contract/app/contract/baseInfo', parties)
export const getContract = (id: Id) => get<ContractInfo | null>(path`/v1-zanth/zanth-contract/app/contract/info/${id}`, now())
export const getContractIdentity = (id: Id) => get<ContractIdentity>(path`/v1-zanth/zanth-contract/app/contract/identityInfo/${id}`, now())
export const getModuleData = (moduleId: Id) => get<ModuleData>(path`/v1-zanth/zanth-contract/app/contract-module/info/${moduleId}`, now())
export const getModuleComments = (contractId: Id, moduleId: Id) =>
  get<ModuleComments>('/v1-zanth/zanth-contract/app/contract-module-chat/pageList', { contractId, moduleId, current: 1, pageSize: 2000 })

export const getConfirmVote = (contractId: Id) => get<ConfirmVote>(path`/v1-zanth/zanth-contract/app/contract-confirm/voteInfo/${contractId}`)
export const startConfirmation = (contractId: Id, confirmType: string) =>
  post('/v1-zanth/zanth-contract/app/contract-confirm/initiate', { contractId, confirmType })
/** The answer is empty when it no longer counts. */
export const answerConfirmation = (answer: { confirmPartyId: Id, sts: string }) =>
  post<unknown>('/v1-zanth/zanth-contract/app/contract-confirm/handleVote', answer)

export interface ContractInvitation {
  contractId?: Id
  partyType: string
  inviteType: string
  userTag: string
  inviteItemReqList: { userId: Id }[]
  /** The representative who is replaced. */
  changeUserId?: Id
}
export const inviteToContract = (invitation: ContractInvitation) =>
  post('/v1-zanth/zanth-contract/app/contract-member-invite/invite', invitation)
export const answerContractInvitation = (answer: { result: 'APPROVED' | 'REJECTED', id: Id, entId?: Id, isInternal?: number }) =>
  post('/v1-zanth/zanth-contract/app/contract-member-invite/handleInvite', answer)

/** What one organisation has promised another to reach. */
export interface OrgTarget {
  targetName: string
  timeLimitType: 'LIMITED' | 'UNLIMITED'
  /** The days that are left, and those that there were. */
  remainDay?: number
  allDay?: number
  /** In percent. */
  progress: number
}

/** A contract in the list of a space. */
export interface StageContract {
  id: number
  contName: string
  groupId: number
  channelId: number
  /** The user is in its channel. */
  joined: boolean
  sts: string
  stageSts: string
  signedFlag?: Flag
  contractModuleList?: { moduleType: string, moduleCommonResp?: { orgTargetRespList?: OrgTarget[] } }[]
}

export interface ContractFilter {
  contType: ContractType
  sourceId?: Id
  partyaId?: Id
  partybId?: Id
  unionPartyEntIds?: Id[]
  /** 'Y' lists only the contracts in which the user takes part. */
  myselfFlag?: Flag
  stageSts?: string
  stsList?: string[]
  signedFlag?: Flag
  isHasModule?: Flag
}

export async function findStageContracts(filter: ContractFilter): Promise<StageContract[]> {
  const contracts = await post<(Omit<StageContract, 'joined'> & { joined: Flag })[] | null>('/v1-zanth/zanth-contract/app/contract/listWithStage', filter)
  return (contracts ?? []).map(contract => ({ ...contract, joined: contract.joined === 'Y' }))
}
/** The contract of an organisation with the one above it. */
export async function getSuperiorContract(rootOpeId: Id, opeId: Id): Promise<Pick<StageContract, 'id' | 'sts' | 'signedFlag'> | null> {
  const filter: ContractFilter = { contType: 'CONT_ORG', sourceId: rootOpeId, partybId: opeId }
  const page = await post<{ data?: StageContract[] } | null>('/v1-zanth/zanth-contract/app/contract/pageWithStage', filter)
  return page?.data?.[0] ?? null
}

/** Begins the contract between an organisation and a new one below it. */
export const startOrganisationContract = (contract: {
  partyaId: Id
  partyaSpaceId: Id
  partybId: Id
  partybSpaceId: Id
  contName: string
  sourceId: Id
  industryId?: Id | null
  rootOrgEntId?: Id | null
}) => post<{ id: number } | null>('/v1-zanth/zanth-contract/app/contract/org/initiate', contract)
