/*
 * Answers the API calls about votes: looking one up, listing its ballots or the voters of a node,
 * casting a choice, and asking beforehand whether a user may vote. A handler finds the stored vote
 * by its id or by the matter it decides, passes it through `mustSee` and leaves counting and
 * ending to `recordChoice`. The two check calls skip `mustSee`, because `checkVoter` reports an
 * absent or hidden vote as a state instead of refusing.
 */
import { castVote, checkRoleModifyVote, checkSpaceModifyVote, getOwnVoteRecord, getVote, getVoteDetails, getVoters } from '@/api/vote'
import { submitRoleModifyVote, VoteChoice, type VoteRecord } from '@/api/vote'
import { formatIfSet, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import type { Ballot, StoredVote } from './records.ts'
import { ballotOf, checkVoter, recordChoice, toVote, voteOn, votersOf, whyHidden } from './votes.ts'

const choice = { optionType: read.oneOf(VoteChoice), optionContent: read.optional(read.text(500), '') }

export function voteCalls(api: Api): void {
  const spaces = new Spaces(api)
  const votes = api.world.table('votes')

  // Membership is tested at each call, so whoever has left the space or the group loses sight of
  // the vote, even with a ballot in it.
  function mustSee(user: User, vote: StoredVote | undefined): StoredVote {
    if (!vote) throw new Refusal('投票不存在')
    const reason = whyHidden(api, vote, user.id)
    if (reason) throw new Refusal(reason)
    return vote
  }

  // `voteTime` is split off so that formatted text takes the place of the stored number; a ballot
  // still waiting for its voter has none.
  function toRecord({ spaceId }: StoredVote, { voteTime, ...ballot }: Ballot): VoteRecord {
    const { nickName, headImageUrl } = spaces.personIn(spaceId, ballot.userId)
    return { ...ballot, userName: nickName, avatar: headImageUrl, voteTime: formatIfSet(voteTime) }
  }

  api.answer(getVote, { voteId: read.id }, (user, { voteId }) => toVote(mustSee(user, votes.get(voteId))))

  api.answer(getVoteDetails, { id: read.id }, (user, { id }) => {
    const vote = mustSee(user, votes.get(id))
    return { ...toVote(vote), recordList: vote.ballots.map(ballot => toRecord(vote, ballot)) }
  })

  api.answer(getOwnVoteRecord, { voteId: read.id }, (user, { voteId }) => {
    const vote = mustSee(user, votes.get(voteId))
    const ballot = ballotOf(vote, user.id)
    return ballot ? toRecord(vote, ballot) : null
  })

  // Works without a vote: it names who would be asked about the node now, so access depends on the
  // node's space.
  api.answer(getVoters, { opeId: read.id }, (user, { opeId }) => {
    const { spaceId } = spaces.getNode(opeId)
    spaces.mustBeIn(user, spaceId)
    return votersOf(api, opeId).map(userId => ({ userId, ...spaces.personIn(spaceId, userId) }))
  })

  api.answer(castVote, { voteId: read.id, ...choice }, (user, { voteId, optionType, optionContent }) =>
    recordChoice(api, mustSee(user, votes.get(voteId)), user.id, optionType, optionContent))

  api.answer(submitRoleModifyVote, { businessGroup: read.id, ...choice }, (user, { businessGroup, optionType, optionContent }) =>
    recordChoice(api, mustSee(user, voteOn(api, businessGroup)), user.id, optionType, optionContent))

  for (const check of [checkSpaceModifyVote, checkRoleModifyVote]) {
    api.answer(check, { businessGroup: read.id }, (user, { businessGroup }) => checkVoter(api, voteOn(api, businessGroup), user.id))
  }
}
