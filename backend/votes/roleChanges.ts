import { MotionKind, MotionStage, toMotionType } from '@/api/sharedGovernance'
import { GovernanceModel, Role, SpaceType } from '@/api/space'
import { RoleChangeType, VoteStatus } from '@/api/vote'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { raiseTodo } from '../notices/todos.ts'
import { leave, setRole, whyMustGovern, whyMustStay } from '../spaces/memberships.ts'
import type { Membership } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { RoleChange, StoredVote } from './records.ts'
import { ballotOf, endVote, isRunning, startVote, voteOn, votersOf, waitingVoters } from './votes.ts'

const { APPOINT, DISMISS, REMOVE } = RoleChangeType

/** `parentMotionType` is the change's kind in a project's timeline of motions. */
const kinds = {
  [APPOINT]: { code: 'TPZLR', title: '任命治理人投票', parentMotionType: MotionKind.APPOINT, describe: (name: string) => `任命${name}为治理人` },
  [DISMISS]: { code: 'YCTPZLR', title: '免除治理人投票', parentMotionType: MotionKind.DISMISS, describe: (name: string) => `免除${name}的治理人身份` },
  [REMOVE]: { code: 'TPAYCKJ', title: '移出空间投票', parentMotionType: MotionKind.REMOVE, describe: (name: string) => `将${name}移出空间` },
} as const

export const motionKindOf = (type: RoleChangeType): MotionKind => kinds[type].parentMotionType
export const describeRoleChange = (type: RoleChangeType, name: string): string => kinds[type].describe(name)

/** What the member is told when the change is in force. */
const outcomes = {
  [APPOINT]: { templateType: 'SZZLR', title: '成为治理人', describe: (place: string) => `您已成为「${place}」的治理人` },
  [DISMISS]: { templateType: 'YCZLR', title: '免去治理人身份', describe: (place: string) => `您已不再是「${place}」的治理人` },
  [REMOVE]: { templateType: 'YCSZKJ', title: '移出空间', describe: (place: string) => `您已被移出「${place}」` },
} as const

/** The changes of one member that are being voted on. */
export function pendingRoleChanges(api: Api, { userId, nodeId }: Membership): { change: RoleChange, vote: StoredVote }[] {
  return api.world.table('roleChanges').filter(change => change.userId === userId && change.nodeId === nodeId)
    .map(change => ({ change, vote: voteOn(api, change.id)! }))
    .filter(({ vote }) => isRunning(vote))
}

function findObstacle(api: Api, member: Membership, type: RoleChangeType): string | undefined {
  if (type === REMOVE) return whyMustStay(api, member)
  if (type === DISMISS) return member.role === Role.MANAGER ? whyMustGovern(api, member) : '该成员不是治理人'
  if (member.role === Role.MANAGER) return '该成员已是治理人'
  return new Spaces(api).isFormal(member) ? undefined : '该成员不是空间的正式成员'
}

function apply(api: Api, member: Membership, type: RoleChangeType, byId: number) {
  if (type === REMOVE) leave(api, member, byId)
  else setRole(api, member, type === APPOINT ? Role.MANAGER : Role.USER, byId)
  const { templateType, title, describe } = outcomes[type]
  sendNotice(api, { userId: member.userId, templateType, title, content: describe(new Spaces(api).getNode(member.nodeId).name) })
}

function putToVote(api: Api, { userId, nodeId, spaceId }: Membership, type: RoleChangeType, byId: number): StoredVote {
  const spaces = new Spaces(api)
  const { code, title, parentMotionType, describe } = kinds[type]
  const { nickName, headImageUrl } = spaces.personIn(spaceId, userId)
  const { name } = spaces.getNode(nodeId)
  const { id: matterId } = api.world.table('roleChanges').add({ type, userId, nodeId, spaceId, byId, createTime: Date.now() })
  const vote = startVote(api, { kind: 'role', matterId, title: `「${name}」${describe(nickName)}`, spaceId, starterId: byId, voterIds: votersOf(api, nodeId) })

  const matter = { spaceId, businessGroup: matterId, title, expTime: vote.expireTime }
  const motionType = toMotionType(parentMotionType, MotionStage.VOTING)
  const motion = spaces.getSpace(spaceId).kind === SpaceType.PROJECT ? { parentMotionType, motionType } : {}
  const contentData = { nickName, headImageUrl, voteId: vote.id, ...motion }
  raiseTodo(api, { ...matter, code, userIds: waitingVoters(vote), content: `「${name}」发起投票：${describe(nickName)}`, contentData })
  if (type === REMOVE && isRunning(vote) && !ballotOf(vote, userId)) {
    raiseTodo(api, { ...matter, code: 'TPBYCJK', userIds: [userId], content: `「${name}」正在投票决定是否将您移出空间` })
  }
  return vote
}

/**
 * Appoints, dismisses or removes a member: at once where a governor decides alone, otherwise by the vote that it returns.
 * The caller has checked that `byId` governs the member's node.
 */
export function changeRole(api: Api, member: Membership, type: RoleChangeType, byId: number): StoredVote | undefined {
  if (pendingRoleChanges(api, member).length) throw new Refusal('该成员已有进行中的投票')
  const obstacle = findObstacle(api, member, type)
  if (obstacle) throw new Refusal(obstacle)
  if (new Spaces(api).getSpace(member.spaceId).governanceModel !== GovernanceModel.GOVERNOR_DECIDES) return putToVote(api, member, type, byId)
  apply(api, member, type, byId)
}

export function followRoleVotes(api: Api): void {
  const spaces = new Spaces(api)

  api.events.on('voteEnded', ({ vote }) => {
    if (vote.kind !== 'role') return
    const { type, userId, nodeId, byId } = api.world.table('roleChanges').get(vote.matterId)!
    const tellStarter = (title: string, outcome: string) =>
      sendNotice(api, { userId: byId, templateType: 'XTXX', title, content: `${vote.title}的提议${outcome}` })
    const member = spaces.memberAt(userId, nodeId)
    if (!member) return
    if (vote.status !== VoteStatus.PASSED) return tellStarter('成员变更未通过', '未通过投票')

    // The member's situation may have changed while the vote ran: he may be the last governor by now.
    const obstacle = findObstacle(api, member, type)
    if (obstacle) return tellStarter('成员变更未能执行', `已通过，但无法执行：${obstacle}`)
    apply(api, member, type, byId)
    tellStarter('成员变更已通过', '已通过并生效')
  })

  api.events.on('memberLeft', ({ membership }) => {
    for (const { vote } of pendingRoleChanges(api, membership)) endVote(api, vote, VoteStatus.FAILED)
  })
}
