import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { Flag } from './contract'
import type { ContractMember, Party } from './contractMember'
import type { PositionType } from './postRule'
import type { Stage } from './stage'

/** The parties of a contract, with those who are invited and haven't answered. */
export interface Subject {
  partyaTag: string
  partybTag: string
  partyaTitle: string
  partybTitle: string
  partyaEntId?: number
  partybEntId?: number
  initialMember?: ContractMember
  partyaMemberList: ContractMember[]
  partybMemberList: ContractMember[]
}

export const ToolLevel = { REQUIRED: 0, OPTIONAL: 1 } as const

export interface ContractToolAuth { authKey: string, authName: string, authIcon: string, selectedFlag: Flag }

/** A tool of party A's space that the contract can grant. */
export interface ContractTool {
  toolCode: string
  toolName: string
  toolIcon: string
  introduction: string
  toolLevel: typeof ToolLevel[keyof typeof ToolLevel]
  selectedFlag: Flag
  toolAuths: ContractToolAuth[]
}

/** What one organisation promises another to reach. */
export interface OrgTarget {
  targetName: string
  timeLimitType: 'LIMITED' | 'UNLIMITED'
  /** "2026-07-12", or empty. */
  endDateStr?: string
  /** A short label, such as 目标1. */
  title?: string
  /** The days that are left, and those that there were at the signing. */
  remainDay?: number
  allDay?: number
  /** In percent. */
  progress?: number
}

/** A person as the modules show one. */
export interface ModuleUser { id: number, did: string, nickName: string, showContractName: string, headImageUrl: string, vitalityScore: number }

/** A post of a project contract. Nobody may hold it yet. */
export interface ProPost { id: number, postName: string, notes: string, userInfoResp?: ModuleUser }

export const RuleType = { PRICING: 1, FIXED_SALARY: 2 } as const
export const ruleTypeName = (ruleType: number): string => ruleType === RuleType.PRICING ? '计价规则' : '固定薪资'

/** How the work of a position is paid. */
export interface PostRule {
  id: number
  did: string
  ruleTitle: string
  ruleType: number
  ruleTypeCH: string
  ruleContent: string
  /** When the organisation adopted it. */
  connectTime: string
  postType?: PositionType
}

/** A share of a project's equity that goes to party B, with what it obliges to. */
export interface EquityDistribution { equityId: number, equityName: string, proportion: number, obligationList: string[] }

export interface RuleOrganisation { orgName: string, spaceImg: string, memberCount: number }
/** The rules of one signed position of an organisation. */
export interface PositionRules {
  userInfoResp: ModuleUser
  myNewOrgResp: RuleOrganisation
  contractResp: { contName: string, endSignTime: string }
  postRuleResp: { postRuleModuleList: PostRule[] }
}

/** What party B's people earn in the industry's organisations, by member and by space. */
export interface EarningRules {
  myPostRuleBaseAppResps: PostRule[]
  user2OrgJobRuleModuleList: { userInfoResp: ModuleUser, user2OrgJobItemRespList: PositionRules[] }[]
  orgJob2UserRuleModuleList: { myNewOrgResp: RuleOrganisation, orgJob2UserItemRespList: PositionRules[] }[]
}

/** What a module of each type holds. */
export interface ModuleContents {
  SUBJECT: Subject
  BASE_INFO: { contName: string, contNo: string }
  CONT_TYPE: { level1TypeName: string, level2TypeName: string }
  /** HTML in a project contract, plain text in the others. */
  CONTENT: { content: string }
  CHARTER: { content: string }
  ORG_TARGET: { orgTargetRespList: OrgTarget[] }
  TOOL: { toolRespListModule: ContractTool[] }
  POST: { proPostRespList: ProPost[] }
  POST_RULE: { postRuleModuleList: PostRule[] }
  STAGES_TASKS: { stageRespModule: Stage[] }
  EQUITY_DIST: { proEquityDistributionList: EquityDistribution[] }
  CONTRACT_AMOUNT: { allAmount: number, payer?: Party }
  ATTCH: EarningRules
}
export type ModuleType = keyof ModuleContents

/** One section of a contract. */
export interface ContractModule<Type extends ModuleType = ModuleType> {
  id: number
  contractId: number
  contNo: string
  moduleType: Type
  title: string
  /** N: the contract doesn't use it now. */
  showFlag: Flag
  /** Its content when the contract was loaded. */
  moduleCommonResp?: ModuleContents[Type]
  /** Someone else is editing it. Only the app sets this. */
  editIng?: boolean
}

/** The content of a module as it is now. */
export type ModuleData<Type extends ModuleType = ModuleType> = ModuleContents[Type]
  & { contractModuleResp: ContractModule<Type>, showFlag: Flag, completeFlag: Flag }

export const findModule = <Type extends ModuleType>(contract: { contractModuleList?: ContractModule[] } | null | undefined, type: Type) =>
  contract?.contractModuleList?.find(({ moduleType }) => moduleType === type) as ContractModule<Type> | undefined

export const getModuleData = call.get<{ id: Id }, ModuleData>('/zanth-contract/app/contract-module/info/:id?time=:now')
/** The member pages ask for the parties without knowing the module's id. */
export const getSubject = call.post<{ contractId: Id, moduleType: 'SUBJECT' }, ModuleData<'SUBJECT'>>('/zanth-contract/app/contract-module/info?time=:now')

/* Saving */

export interface ModulePlace { contractId: Id, moduleId: Id }

export const contractNamePattern = /^[\u4E00-\u9FA5A-Za-z\d\s（）：，！？；《》【】、。“”‘’:"'\-+#&%·]{1,20}$/

export const saveBaseInfo = call.post<ModulePlace & { moduleType: 'BASE_INFO', contName: string, contNo: string }>('/zanth-contract/app/contract-module/modify/baseInfo')
export const saveContent = call.post<ModulePlace & { content: string }>('/zanth-contract/app/contract-module/modify/content')
export const saveCharter = call.post<ModulePlace & { content: string }>('/zanth-contract/app/contract-module/modify/charter')
/** While the contract is in force, the lower organisation's governors report their progress through it. */
export const saveOrgTargets = call.post<ModulePlace & { orgTargetRespList: OrgTarget[] }>('/zanth-contract/app/contract-module/modify/orgTarget')
export const savePostRules = call.post<ModulePlace & { postRuleModuleList: Partial<PostRule>[], showFlag: Flag }>('/zanth-contract/app/contract-module/modify/postRule')

type ToolChoice = Pick<ContractTool, 'toolCode' | 'selectedFlag'> & { toolAuths?: Pick<ContractToolAuth, 'authKey' | 'selectedFlag'>[] }
export const saveTools = call.post<ModulePlace & { moduleType: 'TOOL', toolRespListModule: ToolChoice[] }>('/zanth-contract/app/contract-module/modify/tool?time=:now')

/* Comments */

export interface ModuleComment {
  id: number
  moduleId: number
  userId: number
  showNickName: string
  headImage: string
  /** The writer's role in the contract. */
  showTag: string
  content: string
  createTime: string
  updateTime: string
}

export const getModuleComments = call.get<ModulePlace & Paging, Rows<ModuleComment>>('/zanth-contract/app/contract-module-chat/pageList')
export const sendModuleComment = call.postNew<
  ModulePlace & { moduleType: ModuleType, content: string, partyType?: Party, channelId?: Id, groupId?: Id },
  ModuleComment | null
>('/zanth-contract/app/contract-module-chat/sendMsg', ({ moduleId }) => moduleId)
