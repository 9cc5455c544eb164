/*
 * Answers the calls with which governors vote on making a member a governor, and a check for votes
 * on a space's settings. Each role vote is a row in `roleVotes` holding the answers by user id.
 * Its result isn't stored: `decide` counts it afresh whenever it is needed. A majority in favour
 * leads to `setRole` and a notice.
 */
import type { ActCheck } from '@/api/notice'
import { checkRoleModifyVote, checkSpaceModifyVote, submitRoleModifyVote } from '@/api/roleVote'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Row } from '../core/world.ts'
import { endMatter, sendNotice, settleMatter } from '../notices/notices.ts'
import { setRole } from './memberships.ts'
import { Spaces } from './spaces.ts'

declare module '../core/world.ts' {
  interface Tables { roleVotes: RoleVote }
}

/** Whether a member becomes a governor; the governors decide by majority. */
interface RoleVote extends Row { nodeId: number, targetId: number, answers: { [userId: number]: 1 | 2 }, expires: number }

export function roleVoteCalls(api: Api): void {
  const spaces = new Spaces(api)
  const roleVotes = api.world.table('roleVotes')
  const isGovernor = (userId: number, nodeId: number) => spaces.governorsOf(nodeId).includes(userId)

  const isOver = (vote: RoleVote) => vote.expires < Date.now() || !!decide(vote)
  // More than half of the present governors must agree: with 4 the floor gives 2 + 1 = 3, so 2
  // against 2 decides nothing and the vote runs until it expires.
  function decide({ nodeId, answers }: RoleVote): 1 | 2 | undefined {
    const needed = Math.floor(spaces.governorsOf(nodeId).length / 2) + 1
    return ([1, 2] as const).find(option => Object.values(answers).filter(answer => answer === option).length >= needed)
  }

  // The first condition that applies wins, so an ended vote gives state 3 even to someone who has
  // voted.
  function checkVote(isOpen: boolean, isVoter: boolean, hasVoted: boolean): ActCheck {
    if (!isOpen) return { state: 3, message: '该投票已结束' }
    if (!isVoter) return { state: 1, message: '您不是该空间的治理人，无法投票' }
    return hasVoted ? { state: 2, message: '您已投票' } : { state: 0, message: '' }
  }

  api.answer(checkSpaceModifyVote, { businessGroup: read.id }, (user, { businessGroup }) => {
    // A ballot carries its own list of voters, whereas a role vote asks who governs the node now.
    // An unknown id counts as ended.
    const vote = api.world.table('ballots').get(businessGroup)
    return checkVote(!!vote && vote.expires > Date.now(), !!vote?.voters.includes(user.id), !!vote?.answers[user.id])
  })

  api.answer(checkRoleModifyVote, { businessGroup: read.id }, (user, { businessGroup }) => {
    const vote = roleVotes.get(businessGroup)
    return checkVote(!!vote && !isOver(vote), !!vote && isGovernor(user.id, vote.nodeId), !!vote?.answers[user.id])
  })

  api.answer(submitRoleModifyVote, { businessGroup: read.id, optionType: read.oneOf([1, 2]) }, (user, { businessGroup, optionType }) => {
    const vote = roleVotes.get(businessGroup)
    if (!vote || isOver(vote)) throw new Refusal('该投票已结束')
    if (!isGovernor(user.id, vote.nodeId) || vote.answers[user.id]) throw new Refusal('您无法投票')
    // Stored before `decide` runs, so that this answer counts: with 3 governors, the second 1
    // makes the majority of 2.
    vote.answers[user.id] = optionType
    settleMatter(api, vote.id, { answer: optionType, userId: user.id })
    const result = decide(vote)
    // Either majority ends the matter, but only option 1 goes on to change the role.
    if (result) endMatter(api, vote.id)
    if (result !== 1) return
    setRole(api, spaces.memberAt(vote.targetId, vote.nodeId)!, 'MANAGER')
    const content = `您已成为「${spaces.getNode(vote.nodeId).name}」的治理人`
    sendNotice(api, { userId: vote.targetId, category: 'XXTZ', templateType: 'SZZLR', title: '治理人任命通过', content })
  })
}
