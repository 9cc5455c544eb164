/*
 * Carries a change of a space's settings from wish to effect. The wish is merged with the settings
 * in force, checked and stored as a record, then either applied at once or put to a vote. While a
 * vote runs, `isModify` on the space blocks further changes. When it ends, the listener finds the
 * record through the vote's `matterId`, applies it if passed and notifies the voters.
 */
import { AccessRule, GovernanceModel, isTemporary } from '@/api/space'
import type { SettingName } from '@/api/spaceSettings'
import { VoteStatus } from '@/api/vote'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { raiseTodo } from '../notices/todos.ts'
import { toContent } from '../spaceInfo/toContent.ts'
import { allMembersChannelOf, governorsChannelOf } from '../spaces/channels.ts'
import type { Channel, Space } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { StoredVote } from '../votes/records.ts'
import { startVote, votersOf, waitingVoters, whyHidden } from '../votes/votes.ts'
import type { SettingsChangeRecord, StoredSettings } from './records.ts'

/** The settings in force. An approver who has left the space no longer counts. */
export function settingsOf(api: Api, { id, governanceModel, accessRule, approverIds, regulation, isDataShared }: Space): StoredSettings {
  const spaces = new Spaces(api)
  return { governanceModel, accessRule, approverIds: approverIds.filter(userId => spaces.homeOf(userId, id)), regulation, isDataShared }
}

/** Approvers that come or go with a new admission rule are part of that one change. */
function findChangedNames(before: StoredSettings, after: StoredSettings): SettingName[] {
  // Approver lists are compared as joined text, so order counts: 3,5 against 5,3 is a change. They
  // are compared only if the admission rule stays the same.
  const isChanged: Record<SettingName, boolean> = {
    governanceModel: before.governanceModel !== after.governanceModel,
    accessRule: before.accessRule !== after.accessRule,
    accessRuleMemberList: before.accessRule === after.accessRule && before.approverIds.join() !== after.approverIds.join(),
    spaceRegulation: before.regulation !== after.regulation,
    dataShare: before.isDataShared !== after.isDataShared,
  }
  return (Object.keys(isChanged) as SettingName[]).filter(name => isChanged[name])
}

/**
 * `proposed` holds all five settings, so the unchanged ones are written too, with their values
 * from the time of the proposal.
 */
function apply(api: Api, { spaceId, proposed }: SettingsChangeRecord) {
  const space = Object.assign(new Spaces(api).getSpace(spaceId), proposed)
  api.events.emit('settingsChanged', { space })
}

function putToVote(api: Api, space: Space, { id: matterId, byId, changedNames }: SettingsChangeRecord): StoredVote {
  const spaces = new Spaces(api)
  const { id: spaceId, name } = space
  // `changeSettings` refuses while this is set, and the listener for ended votes clears it.
  space.isModify = true
  const voterIds = votersOf(api, spaces.mainNodeOf(spaceId).id)
  const vote = startVote(api, { kind: 'settings', matterId, title: `修改「${name}」的设置`, spaceId, starterId: byId, voterIds })
  for (const userId of waitingVoters(vote)) {
    raiseTodo(api, {
      code: 'KJSZXG',
      userIds: [userId],
      spaceId,
      businessGroup: matterId,
      title: '空间设置修改投票',
      content: `${spaces.personIn(spaceId, byId).nickName}提议修改「${name}」的${changedNames.length}项设置，请投票`,
      expTime: vote.expireTime,
      contentData: toContent(api, spaces.homeOf(userId, spaceId)!),
    })
  }
  return vote
}

/**
 * Changes a space's settings: at once where a governor decides alone or only the approvers differ, otherwise by a vote.
 * The model in force decides that, never the proposed one. The caller has checked that `byId` governs the space.
 */
export function changeSettings(api: Api, space: Space, byId: number, wish: Partial<StoredSettings>): { record: SettingsChangeRecord, vote?: StoredVote } {
  const spaces = new Spaces(api)
  const before = settingsOf(api, space)
  const proposed = { ...before, ...wish }
  // Repeated approvers are dropped, so 4,7,4 becomes 4,7. Under any other admission rule the list
  // is emptied, so no old approvers linger.
  proposed.approverIds = proposed.accessRule === AccessRule.NAMED_APPROVERS ? [...new Set(proposed.approverIds)] : []
  const changedNames = findChangedNames(before, proposed)
  const isFullMember = (userId: number) => spaces.membershipsOf(userId, space.id).some(({ role }) => !isTemporary(role))
  // All refusals come before the record is added, so a refused wish stores nothing.
  if (space.isModify) throw new Refusal('已有设置修改正在投票，请等待投票结束')
  if (!changedNames.length) throw new Refusal('您未修改空间设置项')
  if (!proposed.approverIds.every(isFullMember)) throw new Refusal('审批人员须为空间的正式成员')

  // The record must exist before the vote, which refers to it by id.
  const record = api.world.table('settingsChanges')
    .add({ spaceId: space.id, byId, createTime: Date.now(), modelInForce: space.governanceModel, proposed, changedNames })
  // Where governors don't decide alone, swapping one approver for another applies at once, but
  // switching to named approvers changes `accessRule` as well and so needs a vote.
  const needsVote = space.governanceModel !== GovernanceModel.GOVERNOR_DECIDES && changedNames.some(name => name !== 'accessRuleMemberList')
  if (needsVote) return { record, vote: putToVote(api, space, record) }
  apply(api, record)
  return { record }
}

/** The channel that holds the people who vote on a change. */
export function votersChannelOf(api: Api, { spaceId, modelInForce }: SettingsChangeRecord): Channel {
  // The model is read from the record, not the space, so a passed change of model doesn't move the
  // vote to another channel.
  const channelOf = modelInForce === GovernanceModel.MEMBERS_VOTE ? allMembersChannelOf : governorsChannelOf
  return channelOf(api, new Spaces(api).mainNodeOf(spaceId).id)
}

export function followSettingsVotes(api: Api): void {
  api.events.on('voteEnded', ({ vote }) => {
    const space = api.world.table('spaces').get(vote.spaceId)
    // Votes on other matters end with the same event, and the space may be gone by then.
    if (vote.kind !== 'settings' || !space) return
    const hasPassed = vote.status === VoteStatus.PASSED
    // The block is lifted whether the vote passed or failed; otherwise a failed one would bar all
    // later changes.
    space.isModify = false
    if (hasPassed) apply(api, api.world.table('settingsChanges').get(vote.matterId)!)
    const title = hasPassed ? '设置修改已通过' : '设置修改未通过'
    const content = `${vote.title}的提议${hasPassed ? '已通过并生效' : '未通过投票'}`
    for (const { userId } of vote.ballots) {
      // Voters for whom `whyHidden` gives a reason get no notice.
      if (!whyHidden(api, vote, userId)) sendNotice(api, { userId, templateType: 'XTXX', title, content })
    }
  })
}
