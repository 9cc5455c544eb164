import { ChangeDetail } from '@/api/memberTool'
import { MotionKind, MotionStage, toMotionType, type MotionDetail } from '@/api/sharedGovernance'
import { VoteStatus } from '@/api/vote'
import { formatMinute } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { StoredVote } from '../votes/records.ts'
import { describeRoleChange, motionKindOf } from '../votes/roleChanges.ts'
import { voteOn } from '../votes/votes.ts'

/** Motions are not stored: each is read from the record whose id it bears. */
interface Motion { id: number, kind: MotionKind, title: string, time: number, nodeId: number, byId?: number, vote?: StoredVote }

const memberRecords: Record<number, { kind: MotionKind, outcome: string } | undefined> = {
  [ChangeDetail.REMOVED]: { kind: MotionKind.REMOVE, outcome: '已被移出' },
  [ChangeDetail.APPOINTED]: { kind: MotionKind.APPOINT, outcome: '已成为治理人' },
  [ChangeDetail.DISMISSED]: { kind: MotionKind.DISMISS, outcome: '已不再担任治理人' },
}

const stageWords = { [MotionStage.RECORD]: '', [MotionStage.VOTING]: '（投票中）', [MotionStage.PASSED]: '（已通过）', [MotionStage.FAILED]: '（未通过）' }

function stageOf(vote?: StoredVote): MotionStage {
  if (!vote) return MotionStage.RECORD
  if (vote.status === VoteStatus.RUNNING) return MotionStage.VOTING
  return vote.status === VoteStatus.PASSED ? MotionStage.PASSED : MotionStage.FAILED
}

function collectMotions(api: Api, spaceId: number): Motion[] {
  const { world } = api
  const nameOf = (userId: number) => new Spaces(api).personIn(spaceId, userId).nickName
  const isHere = (row: { spaceId: number }) => row.spaceId === spaceId
  const { id: nodeId, createTime } = new Spaces(api).mainNodeOf(spaceId)

  const settings = world.table('settingsChanges').filter(isHere).map(({ id, byId, createTime: time }): Motion => {
    const vote = voteOn(api, id)
    return { id, kind: MotionKind.SETTINGS, title: `${nameOf(byId)}${vote ? '提议修改' : '修改了'}空间规则设置`, time, nodeId, byId, vote }
  })
  const roleVotes = world.table('roleChanges').filter(isHere).map((change): Motion => ({
    ...change,
    kind: motionKindOf(change.type),
    title: `${nameOf(change.byId)}提议${describeRoleChange(change.type, nameOf(change.userId))}`,
    time: change.createTime,
    vote: voteOn(api, change.id),
  }))
  const members = world.table('memberChanges').filter(isHere).flatMap((change): Motion[] => {
    const record = memberRecords[change.detail]
    const isDecision = record && change.byId && change.byId !== change.userId
    return isDecision ? [{ ...change, kind: record.kind, title: nameOf(change.userId) + record.outcome }] : []
  })
  return [...settings, ...roleVotes, ...members, { id: nodeId, kind: MotionKind.RULES, title: '空间已创建，空间规则开始生效', time: createTime, nodeId }]
}

/** The newest comes first. */
export function motionsOf(api: Api, spaceId: number): MotionDetail[] {
  const spaces = new Spaces(api)
  return collectMotions(api, spaceId).sort((a, b) => b.time - a.time || b.id - a.id).map(({ id, kind, title, time, nodeId, byId, vote }) => {
    const proposer = byId ? spaces.personIn(spaceId, byId) : undefined
    const node = spaces.nodes.get(nodeId)
    return {
      id,
      businessId: id,
      motionTitle: title + stageWords[stageOf(vote)],
      motionTime: formatMinute(time),
      parentMotionType: kind,
      motionType: toMotionType(kind, stageOf(vote)),
      voteId: vote?.id,
      spaceId,
      spaceType: spaces.getSpace(spaceId).kind,
      opeId: nodeId,
      opeName: node?.name ?? '',
      // A work unit that is gone has no change log left to open.
      isJump: node ? 1 : 0,
      nickName: proposer?.nickName ?? '',
      headImageUrl: proposer?.headImageUrl ?? '',
    }
  })
}
