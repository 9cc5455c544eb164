import { ActState, BusinessStatus, NoticeStatus, type ActCheck } from '@/api/notice'
import { GovernanceModel } from '@/api/space'
import { VoteChoice, VoteOption, VoteStatus, type Vote } from '@/api/vote'
import { HOUR } from '@/common/date'
import { findGroupMember } from '../chats/groups.ts'
import { formatIfSet, formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { endMatter, settleMatter } from '../notices/notices.ts'
import type { Membership } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { StoredVote } from './records.ts'

/** How long a vote on settings or on a role stays open. */
const proposalLife = 72 * HOUR

export const isRunning = ({ status }: StoredVote): boolean => status === VoteStatus.RUNNING
export const ballotOf = ({ ballots }: StoredVote, userId: number) => ballots.find(ballot => ballot.userId === userId)
const votersWho = ({ ballots }: StoredVote, option: VoteOption) => ballots.filter(({ optionType }) => optionType === option).map(({ userId }) => userId)

/** The people who still have to be asked. */
export const waitingVoters = (vote: StoredVote): number[] => isRunning(vote) ? votersWho(vote, VoteOption.NONE) : []

/** The vote that decides a change record, a role change or a discussion vote. */
export const voteOn = ({ world }: Api, matterId: number): StoredVote | undefined => world.table('votes').find(vote => vote.matterId === matterId)

/** Who decides about a node under the governance model in force. */
export function votersOf(api: Api, nodeId: number): number[] {
  const spaces = new Spaces(api)
  if (spaces.spaceOf(nodeId).governanceModel !== GovernanceModel.MEMBERS_VOTE) return spaces.governorsOf(nodeId)
  return spaces.fullMembersOf(nodeId).map(({ userId }) => userId)
}

export function toVote(vote: StoredVote): Vote {
  const totalVoters = vote.ballots.length
  const supportCount = votersWho(vote, VoteOption.AGREE).length
  const opposeCount = votersWho(vote, VoteOption.OPPOSE).length
  return {
    id: vote.id,
    voteStatus: vote.status,
    createTime: formatTime(vote.createTime),
    expireTime: formatTime(vote.expireTime),
    overTime: formatIfSet(vote.overTime),
    supportCount,
    opposeCount,
    totalVoters,
    supportRate: supportCount / (totalVoters || 1),
    opposeRate: (isRunning(vote) ? opposeCount : totalVoters - supportCount) / (totalVoters || 1),
  }
}

export function endVote(api: Api, vote: StoredVote, status: VoteStatus): void {
  vote.status = status
  vote.overTime = Math.min(Date.now(), vote.expireTime)
  api.deadlines.clear('vote', vote.id)
  endMatter(api, vote.matterId)
  api.events.emit('voteEnded', { vote })
}

/** A proposal passes once more than half of all voters agree, and fails once that is out of reach. */
function endIfDecided(api: Api, vote: StoredVote) {
  const half = vote.ballots.length / 2
  if (votersWho(vote, VoteOption.AGREE).length > half) endVote(api, vote, VoteStatus.PASSED)
  else if (votersWho(vote, VoteOption.OPPOSE).length >= half) endVote(api, vote, VoteStatus.FAILED)
}

type VoteDraft = Pick<StoredVote, 'kind' | 'matterId' | 'title' | 'spaceId' | 'groupId' | 'starterId'> & { voterIds: number[], life?: number }

/**
 * Whoever starts a vote on settings or on a role has agreed, so a sole voter's proposal has passed when this returns.
 * The caller stores its matter first, and afterwards asks the `waitingVoters` with `raiseTodo`.
 */
export function startVote(api: Api, { voterIds, life = proposalLife, ...draft }: VoteDraft): StoredVote {
  const createTime = Date.now()
  const ballots = [...new Set(voterIds)].map(userId => ({ userId, optionType: VoteOption.NONE, optionContent: '' }))
  const vote = api.world.table('votes').add({ ...draft, ballots, status: VoteStatus.RUNNING, createTime, expireTime: createTime + life })
  api.deadlines.set('vote', vote.id, vote.expireTime)
  if (vote.kind !== 'discussion' && ballotOf(vote, vote.starterId)) recordChoice(api, vote, vote.starterId, VoteChoice.AGREE)
  return vote
}

/** Why the vote is closed to this person's eyes, if it is. */
export function whyHidden(api: Api, { spaceId, groupId }: StoredVote, userId: number): string | undefined {
  if (!new Spaces(api).homeOf(userId, spaceId)) return '您已不是该数字空间的成员'
  if (groupId && !findGroupMember(api, userId, groupId)) return '您已不是该议事频道的成员'
}

const outcomes: Partial<Record<VoteStatus, string>> = { [VoteStatus.PASSED]: '本次投票结果：通过', [VoteStatus.FAILED]: '本次投票结果：未通过' }

export function checkVoter(api: Api, vote: StoredVote | undefined, userId: number): ActCheck {
  if (!vote) return { state: ActState.VOID, message: '该投票不存在' }
  const reason = whyHidden(api, vote, userId)
  if (reason) return { state: ActState.NOT_ENTITLED, message: `${reason}，无法参与投票` }
  if (!isRunning(vote)) return { state: ActState.ENDED, message: outcomes[vote.status] ?? '' }
  const ballot = ballotOf(vote, userId)
  if (!ballot) return { state: ActState.NOT_ENTITLED, message: '您不在本次投票的成员之列' }
  if (ballot.optionType !== VoteOption.NONE) return { state: ActState.ALREADY_ANSWERED, message: '您已投票，请等待投票结束' }
  return { state: ActState.ALLOWED, message: '' }
}

/** Counts a voter's choice: once, and only while the vote runs. */
export function recordChoice(api: Api, vote: StoredVote, userId: number, optionType: VoteChoice, optionContent = ''): void {
  const { state, message } = checkVoter(api, vote, userId)
  if (state !== ActState.ALLOWED) throw new Refusal(state === ActState.ENDED ? '投票已结束' : message)
  Object.assign(ballotOf(vote, userId)!, { optionType, optionContent, voteTime: Date.now() })
  settleMatter(api, vote.matterId, { userId, answer: optionType === VoteChoice.AGREE ? BusinessStatus.AGREED : BusinessStatus.REFUSED })
  if (vote.kind !== 'discussion') endIfDecided(api, vote)
}

/** Settings are voted on at the top of a space, a member's role at his own node. */
const nodeIdOf = (api: Api, { kind, matterId, spaceId }: StoredVote) =>
  kind === 'role' ? api.world.table('roleChanges').get(matterId)!.nodeId : new Spaces(api).mainNodeOf(spaceId).id

/** Who has left or was dismissed can't vote any more. Without him the others could neither pass nor refuse a proposal before its time is over. */
export function dropFormerVoters(api: Api): void {
  function follow({ membership: { userId, spaceId } }: { membership: Membership }) {
    for (const vote of api.world.table('votes').filter(row => row.spaceId === spaceId && row.kind !== 'discussion')) {
      // A vote that ends here can remove another member, and so end the next one of this list.
      if (!isRunning(vote) || ballotOf(vote, userId)?.optionType !== VoteOption.NONE || votersOf(api, nodeIdOf(api, vote)).includes(userId)) continue
      vote.ballots = vote.ballots.filter(ballot => ballot.userId !== userId)
      endMatter(api, vote.matterId, NoticeStatus.VOID, { userId })
      endIfDecided(api, vote)
    }
  }
  api.events.on('memberLeft', follow)
  api.events.on('roleChanged', follow)
}

export function endVotesOnTime(api: Api): void {
  const votes = api.world.table('votes')
  api.deadlines.on('vote', {
    describe: voteId => `投票：${votes.get(voteId)!.title}`,
    end(voteId) {
      const vote = votes.get(voteId)!
      endVote(api, vote, vote.kind === 'discussion' ? VoteStatus.ENDED : VoteStatus.FAILED)
    },
  })
}
