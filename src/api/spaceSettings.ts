import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { AccessRule, GovernanceModel, SpaceType } from './space'
import type { Vote } from './vote'

export const MAX_JOIN_APPROVERS = 10

/** A member who answers applications to join. */
export interface JoinApprover { userId: Id, headImageUrl?: string }

/** What the members of a space can change together. */
export interface Settings {
  governanceModel: GovernanceModel
  governanceModelText: string
  accessRule: AccessRule
  accessRuleText: string
  /** Empty unless the rule names approvers. */
  accessRuleMemberList: JoinApprover[]
  /** The charter. */
  spaceRegulation: string
  dataShare: number
}
export type SettingName = Exclude<keyof Settings, `${string}Text`>

/** The settings in force. While `isModify` is PENDING a change is being voted on. */
export interface SpaceSettings extends Omit<Settings, 'accessRuleMemberList' | 'spaceRegulation'> {
  accessRuleMemberList?: (JoinApprover & { nickName?: string })[]
  spaceRegulation?: string
  isModify: number
}

/** The settings as one change proposes them. A change that took effect at once has no `voteId`. */
export interface SpaceChangeRecord extends SpaceSettings { changeFieldList?: SettingName[], voteId?: number }

export const getSpaceSettings = call.get<{ spaceId: Id }, SpaceSettings>('/zanth-core-biz/app/digital-space/setting/:spaceId')

export interface SettingOption<Code> { id: Code, text: string }
export interface SettingOptions { governanceModel: SettingOption<GovernanceModel>[], accessRule: SettingOption<AccessRule>[] }
export const getSettingOptions = call.get<void, SettingOptions>('/zanth-core-biz/app/digital-space/items')

export interface SpaceModifyResult {
  changeNum: number
  /** Absent when the change took effect without a vote. */
  voteResp?: Vote
  /** The voters' channel, in which the vote can be announced. */
  channelInfoResp?: { id: number, groupId: number, channelName: string, subType: number }
}
/** The back end decides by the model in force whether the change needs a vote. */
export const modifySettings = call.putOnce<Settings & { id: Id, spaceType: SpaceType }, SpaceModifyResult>('/zanth-core-biz/app/digital-space/modify')

/** The change that was last put to a vote, also after that vote has ended. */
export const getVotedChange = call.get<{ spaceId: Id }, SpaceChangeRecord>('/zanth-core-biz/app/digital-space-change-record/getSpaceRecordBySpaceId/:spaceId')
export const getChangeRecord = call.get<{ id: Id }, SpaceChangeRecord>('/zanth-core-biz/app/digital-space-change-record/getSpaceRecordById/:id')

/** A row of the change records. Here `governanceModel` is the model that was in force, not the proposed one. */
export interface ChangeRecordItem {
  id: number
  governanceModel: GovernanceModel
  governanceModelText: string
  submitNickName: string
  submitHeadImageUrl?: string
  submitTime: string
  voteId?: number
  voteResp?: Vote
}
export const findChangeRecords = call.post<Paging & { spaceId: Id, spaceType: SpaceType }, Rows<ChangeRecordItem>>(
  '/zanth-core-biz/app/digital-space-change-record/pageList',
)

export interface CharterTemplate { id: number, title: string, content: string }
/** Asks for the charters that a contract between organisations can take, in place of those for a kind of space. */
export const CONTRACT_CHARTERS = 3
export const findCharterTemplates = call.post<Partial<Paging> & { matchType: SpaceType | typeof CONTRACT_CHARTERS }, Rows<CharterTemplate>>(
  '/zanth-core-biz/constitution/pageList',
)

/** Name and cover change at once, under every governance model. */
export const modifySpaceBasics = call.put<{ id: Id, spaceName: string, spaceImg: string }>('/zanth-core-biz/app/digital-space/modifySpaceNameAndImg')
