/*
 * Lists who may read and change the settings, votes, motions, opinions and discussions of a space,
 * and who must be kept out. Each input is a plain object made from demo records, so no trial here
 * has to prepare the world first. Two projects are used, because a different person is the
 * temporary member in each. The checks that answer everybody are judged by a `secret` function,
 * which reduces the answer to the one thing an outsider must not be told.
 */
import * as discussion from '@/api/discussion'
import * as tool from '@/api/discussionTool'
import { ActState, type ActCheck } from '@/api/notice'
import { scoreItems, toSheetScores } from '@/api/scoreTable'
import * as shared from '@/api/sharedGovernance'
import { AccessRule, GovernanceModel } from '@/api/space'
import { DataShare } from '@/api/spaceCard'
import * as settings from '@/api/spaceSettings'
import * as vote from '@/api/vote'
import { placeOf, trial, type Scene, type Trial } from './trial.ts'

/** Settings, votes, opinions and discussions. In the harbour project 陈思雨 is a temporary member, in the storage project 王启明. */
export function governanceTrials({ demo }: Scene): Trial[] {
  const { users, votes: { appointment }, settings: { passed, pending } } = demo
  // The trials that list motions or opinions rely on this pair. 陈思雨 is refused the motions of the
  // harbour project, and 王启明 the opinions of the storage project. Swapping the projects would need
  // other names in `notFor`.
  const [project, harbour] = [placeOf(demo.spaces.storage), placeOf(demo.settings.harbour)]
  const { gridAcceptance, spareParts, runningVote, runningScore, productForm } = demo.discussions
  const agree = { optionType: vote.VoteChoice.AGREE }
  // A check may answer an outsider as long as it doesn't allow him to vote. For any state but
  // ALLOWED this gives false, which the test counts as having learnt nothing. The insider must get
  // true, or his trial fails as empty.
  const mayVote = { secret: ({ state }: ActCheck) => state === ActState.ALLOWED }
  const opinionId = demo.governance.opinions.payments.id
  // The settings are sent as one set together with the id of the space. 周雅宁 sends the very same
  // set and must not change any of them.
  const newSettings = { governanceModel: GovernanceModel.MEMBERS_VOTE, accessRule: AccessRule.FREE, spaceRegulation: '', dataShare: DataShare.SHARED }

  const discussionId = gridAcceptance.id
  // Works like `mayVote`, but for the tools of a discussion: only the status OPEN counts as
  // something learnt.
  const isOpen = { secret: ({ status }: tool.ToolAccess) => status === tool.AccessStatus.OPEN }
  // 林嘉树 is the only participant, and he is also the insider who creates the vote and the score
  // below. The same list serves as `opeUsers`, `voteUsers` and `scoreUsers`.
  const participants = [{ userId: users.lin.id, userName: '', userAvatar: '', isManager: false }]
  // 顾明远 governs the project, and takes no part in this discussion.
  const withoutGu = { discussionId: spareParts.id, countdown: 5 }
  // Gives every score item the value of its first option, keyed by the type of the item, and then
  // converts the result to the fields of a sheet. An item added to `scoreItems` is filled in by
  // itself, but it needs at least one option.
  const scores = toSheetScores(Object.fromEntries(scoreItems.map(({ type, options }) => [type, options[0]!.value])))
  // No item is left without a score above, so the number of unscored items must be 0 to agree with
  // the scores.
  const sheet = { ...scores, scoreQuestion: '', itemsUnScore: 0, evaluate: '' }

  // Reading doesn't imply changing. 林嘉树 may read the opinions and reply to them, but he is refused
  // when he deletes the opinion of 周雅宁's trial. The appointment is voted on in two ways, by the id
  // of the vote and by the matter it is about, and both must refuse the same people.
  return [
    trial(settings.getSpaceSettings, 'lin', project),
    trial(settings.modifySettings, 'gu', { id: project.spaceId, ...newSettings }, { notFor: ['zhou'] }),
    trial(settings.modifySpaceBasics, 'gu', { id: project.spaceId, spaceName: '新名' }, { notFor: ['zhou'] }),
    trial(settings.findChangeRecords, 'lin', harbour),
    trial(settings.getVotedChange, 'lin', harbour),
    trial(settings.getChangeRecord, 'lin', { id: passed.record.id }),

    trial(vote.getVoters, 'lin', harbour),
    trial(vote.getVote, 'lin', { voteId: appointment.id }),
    trial(vote.getVoteDetails, 'lin', { id: appointment.id }),
    trial(vote.getOwnVoteRecord, 'wang', { voteId: appointment.id }),
    trial(vote.castVote, 'gu', { voteId: appointment.id, ...agree }, { notFor: ['lin', 'wang'] }),
    trial(vote.submitRoleModifyVote, 'gu', { businessGroup: appointment.matterId, ...agree }, { notFor: ['lin', 'wang'] }),
    trial(vote.checkRoleModifyVote, 'gu', { businessGroup: appointment.matterId }, mayVote),
    trial(vote.checkSpaceModifyVote, 'gu', { businessGroup: pending.record.id }, mayVote),

    trial(shared.findMotions, 'lin', harbour, { notFor: ['chen'] }),
    trial(shared.getMotion, 'lin', { id: appointment.matterId }, { notFor: ['chen'] }),
    trial(shared.getMotionOfVote, 'lin', { voteId: appointment.id, parentMotionType: 0, motionType: 0 }, { notFor: ['chen'] }),
    trial(shared.findOpinions, 'lin', { sourceId: project.spaceId }, { notFor: ['wang'] }),
    trial(shared.findReplies, 'lin', { parentCommentId: opinionId }, { notFor: ['wang'] }),
    trial(shared.postOpinion, 'lin', { sourceId: project.spaceId, content: '好' }, { notFor: ['wang'] }),
    trial(shared.postReply, 'lin', { replyCommentId: opinionId, content: '好' }, { notFor: ['wang'] }),
    trial(shared.likeSpaceComment, 'zhou', { targetId: opinionId, likeSts: 1 }, { notFor: ['wang'] }),
    trial(shared.deleteSpaceComment, 'zhou', { commentId: opinionId }, { notFor: ['lin'] }),

    trial(discussion.findDiscussions, 'gu', { ...project, discussStatus: discussion.DiscussStatus.RUNNING }, { notFor: ['wang'] }),
    trial(discussion.startDiscussion, 'gu', { ...project, discussionName: '消防', opeUsers: participants }, { notFor: ['wang'] }),
    trial(discussion.renameDiscussion, 'gu', { id: discussionId, discussionName: '新名' }, { notFor: ['zhou'] }),
    trial(discussion.endDiscussion, 'gu', { id: discussionId }, { notFor: ['zhou'] }),
    trial(discussion.getDiscussionFiles, 'lin', { discussionId }),

    trial(tool.findVotes, 'lin', { discussionId, voteStatus: tool.ToolStatus.RUNNING }),
    trial(tool.getDiscussionVote, 'lin', { id: runningVote.tool.id }),
    trial(tool.checkVoteAccess, 'lin', { discussionId, businessId: runningVote.tool.id }, isOpen),
    trial(tool.createDiscussionVote, 'lin', { ...withoutGu, voteQuestion: '可否', voteUsers: participants }, { notFor: ['gu'] }),
    trial(tool.findScores, 'lin', { discussionId, scoreStatus: tool.ToolStatus.RUNNING }),
    trial(tool.getDiscussionScore, 'lin', { id: runningScore.id }),
    trial(tool.checkScoreAccess, 'lin', { discussionId, businessId: runningScore.id }, isOpen),
    trial(tool.createDiscussionScore, 'lin', { ...withoutGu, voteStrategyId: 0, scoreQuestion: '如何', scoreUsers: participants }, { notFor: ['gu'] }),
    trial(tool.getScoreSheet, 'lin', { scoreMemberId: runningScore.scorers.find(scorer => scorer.sheet)!.id }),
    trial(tool.fileScoreSheet, 'lin', { scoreId: runningScore.id, voteStrategyId: 0, scoreData: sheet }, { notFor: ['wang'] }),
    trial(tool.findForms, 'lin', { discussionId }),
    trial(tool.getDiscussionForm, 'lin', { id: productForm.id }),
    trial(tool.checkFormAccess, 'lin', { discussionId, businessId: productForm.id }, isOpen),
    trial(tool.createDiscussionForm, 'lin', { ...productForm, discussionId: spareParts.id }, { notFor: ['gu'] }),
    trial(tool.saveDiscussionForm, 'wang', { id: productForm.id, fileName: '新名' }, { notFor: ['gu'] }),
  ]
}
