import { MessageType } from '@/api/message'
import { AccessRule, accessRuleNames, GovernanceModel, governanceModelNames, Role, SettingsChange, SpaceType } from '@/api/space'
import { DataShare } from '@/api/spaceCard'
import { findChangeRecords, findCharterTemplates, getChangeRecord, getSettingOptions, getSpaceSettings, getVotedChange } from '@/api/spaceSettings'
import { CONTRACT_CHARTERS, MAX_JOIN_APPROVERS, modifySettings, modifySpaceBasics } from '@/api/spaceSettings'
import type { ChangeRecordItem, SpaceChangeRecord, SpaceSettings } from '@/api/spaceSettings'
import { acceptCards } from '../chats/groups.ts'
import { formatTime, pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Space } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { renameNode } from '../spaces/structure.ts'
import type { User } from '../users/records.ts'
import { isRunning, toVote, voteOn } from '../votes/votes.ts'
import { changeSettings, settingsOf, votersChannelOf } from './changes.ts'
import type { SettingsChangeRecord, StoredSettings } from './records.ts'

export function settingsCalls(api: Api): void {
  const spaces = new Spaces(api)
  const changes = api.world.table('settingsChanges')

  /** The governors of a work unit or of a higher organisation have no say in a space's own settings. */
  function getGovernedSpace(user: User, spaceId: number): Space {
    const space = spaces.getSpace(spaceId)
    if (spaces.roleAt(user.id, spaces.mainNodeOf(spaceId).id) !== Role.MANAGER) throw new Refusal('抱歉，该操作仅向治理人开放')
    return space
  }

  /** The newest comes first. */
  function findChanges(user: User, spaceId: number) {
    spaces.mustBeIn(user, spaceId)
    return changes.filter(record => record.spaceId === spaceId).reverse()
  }

  function toSettings(spaceId: number, settings: StoredSettings, isPending: boolean): SpaceSettings {
    const { governanceModel, accessRule, approverIds, regulation, isDataShared } = settings
    return {
      governanceModel,
      governanceModelText: governanceModelNames[governanceModel],
      accessRule,
      accessRuleText: accessRuleNames[accessRule],
      accessRuleMemberList: approverIds.map(userId => ({ userId, ...spaces.personIn(spaceId, userId) })),
      spaceRegulation: regulation,
      dataShare: isDataShared ? DataShare.SHARED : DataShare.PRIVATE,
      isModify: isPending ? SettingsChange.PENDING : SettingsChange.NONE,
    }
  }

  function toChangeRecord(record: SettingsChangeRecord | undefined): SpaceChangeRecord {
    if (!record) throw new Refusal('变更记录不存在')
    const vote = voteOn(api, record.id)
    return { ...toSettings(record.spaceId, record.proposed, !!vote && isRunning(vote)), changeFieldList: record.changedNames, voteId: vote?.id }
  }

  function toListItem({ id, spaceId, byId, createTime, modelInForce }: SettingsChangeRecord): ChangeRecordItem {
    const { nickName, headImageUrl } = spaces.personIn(spaceId, byId)
    const vote = voteOn(api, id)
    return {
      id,
      governanceModel: modelInForce,
      governanceModelText: governanceModelNames[modelInForce],
      submitNickName: nickName,
      submitHeadImageUrl: headImageUrl,
      submitTime: formatTime(createTime),
      voteId: vote?.id,
      voteResp: vote && toVote(vote),
    }
  }

  api.answer(getSettingOptions, {}, () => ({
    governanceModel: Object.values(GovernanceModel).map(id => ({ id, text: governanceModelNames[id] })),
    accessRule: Object.values(AccessRule).map(id => ({ id, text: accessRuleNames[id] })),
  }))

  api.answer(getSpaceSettings, { spaceId: read.id }, (user, { spaceId }) => {
    spaces.mustBeIn(user, spaceId)
    const space = spaces.getSpace(spaceId)
    return toSettings(spaceId, settingsOf(api, space), space.isModify)
  })

  api.answer(modifySettings, {
    id: read.id,
    governanceModel: read.oneOf(GovernanceModel),
    accessRule: read.oneOf(AccessRule),
    accessRuleMemberList: read.optional(read.list(read.object({ userId: read.id }), MAX_JOIN_APPROVERS), []),
    spaceRegulation: read.text(1_000_000),
    dataShare: read.oneOf(DataShare),
  }, (user, { id, governanceModel, accessRule, accessRuleMemberList, spaceRegulation, dataShare }) => {
    const { record, vote } = changeSettings(api, getGovernedSpace(user, id), user.id, {
      governanceModel,
      accessRule,
      approverIds: accessRuleMemberList.map(({ userId }) => userId),
      regulation: spaceRegulation,
      isDataShared: dataShare === DataShare.SHARED,
    })
    const changeNum = record.changedNames.length
    if (!vote) return { changeNum }
    const { id: channelId, groupId, name, subType } = votersChannelOf(api, record)
    return { changeNum, voteResp: toVote(vote), channelInfoResp: { id: channelId, groupId, channelName: name, subType } }
  })

  acceptCards(api, MessageType.MSG_CARD_RULE_AMEND, { voteId: read.id, spaceId: read.id }, ({ voteId, spaceId }, { groupId }) => {
    const record = changes.get(api.world.table('votes').get(voteId)?.matterId)
    return record?.spaceId === spaceId && votersChannelOf(api, record).groupId === groupId
  })

  api.answer(getVotedChange, { spaceId: read.id }, (user, { spaceId }) => toChangeRecord(findChanges(user, spaceId).find(({ id }) => voteOn(api, id))))

  api.answer(getChangeRecord, { id: read.id }, (user, { id }) => {
    const record = changes.get(id)
    if (record) spaces.mustBeIn(user, record.spaceId)
    return toChangeRecord(record)
  })

  api.answer(findChangeRecords, { spaceId: read.id, ...read.paging }, (user, query) => pageOf(findChanges(user, query.spaceId).map(toListItem), query))

  api.answer(findCharterTemplates, { matchType: read.oneOf({ ...SpaceType, CONTRACT_CHARTERS } as const), ...read.paging }, (_user, query) => {
    const wanted = query.matchType === CONTRACT_CHARTERS ? SpaceType.ORGANISATION : query.matchType
    return pageOf(api.world.table('charterTemplates').filter(({ kind }) => kind === wanted), query)
  })

  api.answer(modifySpaceBasics, { id: read.id, spaceName: read.words(50), spaceImg: read.optional(read.url, '') }, (user, { id, spaceName, spaceImg }) => {
    const space = getGovernedSpace(user, id)
    const node = spaces.mainNodeOf(id)
    // The node of an authenticated enterprise bears its registered name, which stays.
    const isRegistered = space.kind === SpaceType.ENTERPRISE && !!space.authPersonId
    if (!isRegistered && spaceName !== node.name) renameNode(api, node, spaceName)
    space.name = spaceName
    space.picture = spaceImg
  })
}
