/*
 * Tests the voting rules on a running backend with demo data: when a proposal is decided, who may
 * see it and vote, what a decision sets off, and how votes fare when people leave or lose their
 * role. Some steps go through the API as a certain user and so meet the access checks; others call
 * the vote and membership functions directly on `backend.api`, which works on the same state.
 * Whoever starts a proposal has agreed at once, so the expected counts include that first ballot.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { checkVoteAccess, getDiscussionVote, ToolStatus } from '@/api/discussionTool'
import { ActState } from '@/api/notice'
import { Role } from '@/api/space'
import { castVote, checkRoleModifyVote, getOwnVoteRecord, getVote, getVoteDetails, RoleChangeType, submitRoleModifyVote } from '@/api/vote'
import { VoteChoice, VoteStatus } from '@/api/vote'
import { findTodos } from '../notices/todos.ts'
import { startServer, type Backend } from '../server.ts'
import { leave, setRole } from '../spaces/memberships.ts'
import { Spaces } from '../spaces/spaces.ts'
import { callAs, playStandIn } from '../testing.ts'
import type { User } from '../users/records.ts'
import { changeRole } from './roleChanges.ts'
import { endVote, recordChoice, startVote } from './votes.ts'

const { AGREE, OPPOSE } = VoteChoice

let backend: Backend
// Each test gets its own server, because the tests end votes and remove members that other tests
// expect to find untouched.
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

/**
 * Looked up anew at each call, so a role read after a change is the current one. The `!` holds
 * only while the person is still a member.
 */
const memberOfHarbour = ({ id }: User) => new Spaces(backend.api).memberAt(id, backend.demo.settings.harbour.node.id)!
const openTodos = ({ id }: User, spaceId: number) => findTodos(backend.api, { userId: id, spaceId, isOpen: true }).map(({ code }) => code)

test('a proposal passes above half of all voters and fails once that is out of reach', () => {
  const { api, demo } = backend
  // Each case gives the number of voters, the choices made after the starter's own agreement, and
  // the result. With four voters half is 2: AGREE and OPPOSE make two for and one against, which
  // decides nothing; one more OPPOSE reaches half and fails it, one more AGREE makes 3 and passes
  // it.
  const cases = [
    [2, [OPPOSE], VoteStatus.FAILED],
    [3, [AGREE], VoteStatus.PASSED],
    [3, [OPPOSE], VoteStatus.RUNNING],
    [4, [AGREE, OPPOSE], VoteStatus.RUNNING],
    [4, [AGREE, OPPOSE, OPPOSE], VoteStatus.FAILED],
    [4, [AGREE, OPPOSE, AGREE], VoteStatus.PASSED],
  ] as const
  const { harbour, passed } = demo.settings
  for (const [count, choices, status] of cases) {
    const [starterId, ...others] = [demo.users.gu, demo.users.zhou, demo.users.lin, demo.users.wang].slice(0, count).map(({ id }) => id) as [number]
    const vote = startVote(api, { kind: 'settings', matterId: passed.record.id, title: '', spaceId: harbour.space.id, starterId, voterIds: [starterId, ...others] })
    // The choices belong to `others`, since the starter's ballot is already filled and a second
    // choice from him would be refused.
    for (const [index, choice] of choices.entries()) recordChoice(api, vote, others[index]!, choice)
    expect(vote.status, `${count} voters, ${choices.join()}`).toBe(status)
  }
})

test('only a listed voter votes, once, while the vote runs; passing appoints the member and ends the to-dos', async () => {
  const { users, votes: { appointment } } = backend.demo
  const { id: voteId, matterId: businessGroup, spaceId } = appointment
  const [gu, starter, member, outsider] = await Promise.all(['顾明远', '王启明', '林嘉树', '赵一航'].map(name => callAs(backend, name)))
  await expect(outsider!(getVote, { voteId })).rejects.toThrow('已不是该数字空间的成员')
  expect(await member!(getOwnVoteRecord, { voteId })).toBeNull()
  await expect(member!(submitRoleModifyVote, { businessGroup, optionType: AGREE })).rejects.toThrow('不在本次投票')
  await expect(starter!(submitRoleModifyVote, { businessGroup, optionType: AGREE })).rejects.toThrow('您已投票')
  // A member can have one running role vote at a time, so this removal is refused while his
  // appointment is undecided. The call throws synchronously and therefore needs the wrapping
  // function.
  expect(() => changeRole(backend.api, memberOfHarbour(users.lin), RoleChangeType.REMOVE, users.gu.id)).toThrow('已有进行中的投票')
  expect(openTodos(users.zhou, spaceId)).toContain('TPZLR')

  // The second agreement among three voters: 2 is above 1.5, so the vote passes within this call
  // and the third voter is no longer needed.
  await gu!(submitRoleModifyVote, { businessGroup, optionType: AGREE, optionContent: '胜任' })
  expect(memberOfHarbour(users.lin).role).toBe(Role.MANAGER)
  expect(openTodos(users.zhou, spaceId)).not.toContain('TPZLR')
  const latecomer = await callAs(backend, '周雅宁')
  // The ended state is reported before the ballot is looked at, so a voter who never answered
  // learns the result.
  expect(await latecomer(checkRoleModifyVote, { businessGroup })).toEqual({ state: ActState.ENDED, message: '本次投票结果：通过' })
  await expect(latecomer(castVote, { voteId, optionType: OPPOSE, optionContent: '' })).rejects.toThrow('投票已结束')
  const details = await latecomer(getVoteDetails, { id: voteId })
  // Once a vote has ended, silence counts against it in the rate but not in the count: (3 - 2) / 3
  // opposed, though nobody chose OPPOSE.
  expect(details).toMatchObject({ supportCount: 2, opposeCount: 0, opposeRate: 1 / 3 })
  expect(details.recordList.map(({ optionContent }) => optionContent)).toEqual(['胜任', '', ''])
})

test('a passed dismissal is not carried out on someone who has become the last governor', () => {
  const { api, demo: { users, votes: { appointment } } } = backend
  // Ended first to keep it out of play: without its two silent voters it would pass on the
  // starter's agreement alone and appoint another governor.
  endVote(api, appointment, VoteStatus.FAILED)
  const vote = changeRole(api, memberOfHarbour(users.wang), RoleChangeType.DISMISS, users.gu.id)!
  // The starter's ballot is already cast and stays, while a silent one is dropped. One agreement
  // out of two is not above half, so the vote still waits for the member it is about.
  for (const governor of [users.gu, users.zhou]) setRole(api, memberOfHarbour(governor), Role.USER)
  recordChoice(api, vote, users.wang.id, AGREE)
  // The vote itself counts as passed; only its effect is held back, so the role stays.
  expect([vote.status, memberOfHarbour(users.wang).role]).toEqual([VoteStatus.PASSED, Role.MANAGER])
})

test('leaving ends the vote on the member and what waited for him', () => {
  const { api, demo: { users, votes: { appointment } } } = backend
  expect(openTodos(users.gu, appointment.spaceId)).not.toEqual([])
  // Drops a silent voter, which leaves one agreement among two ballots. That is not above half, so
  // the vote is still running when the member it concerns leaves below.
  leave(api, memberOfHarbour(users.gu))
  expect(openTodos(users.gu, appointment.spaceId)).toEqual([])
  leave(api, memberOfHarbour(users.lin))
  expect(appointment.status).toBe(VoteStatus.FAILED)
})

/** A vote of 王启明 on the settings of a space with the given governors. */
function startSettingsVote(...governors: User[]) {
  const { settings: { harbour, passed }, users } = backend.demo
  const voterIds = [users.wang, ...governors].map(({ id }) => id)
  return startVote(backend.api, { kind: 'settings', matterId: passed.record.id, title: '', spaceId: harbour.space.id, starterId: users.wang.id, voterIds })
}

test('a vote goes on without a voter who has left or was dismissed, and is decided anew', () => {
  const { api, demo: { users } } = backend
  const vote = startSettingsVote(users.gu, users.zhou)
  // Three ballots become two with one agreement, which is exactly half and decides nothing.
  // Dropping the next silent voter leaves 1 of 1, which passes without anybody voting again.
  leave(api, memberOfHarbour(users.gu))
  expect([vote.ballots.length, vote.status]).toEqual([2, VoteStatus.RUNNING])
  setRole(api, memberOfHarbour(users.zhou), Role.USER)
  expect([vote.ballots.length, vote.status]).toEqual([1, VoteStatus.PASSED])
})

test('votes that one leaver decides end once each, though the first removes a voter of the second', () => {
  const { api, demo: { users: { gu, zhou, lin, wang }, votes: { appointment } } } = backend
  endVote(api, appointment, VoteStatus.FAILED)
  setRole(api, memberOfHarbour(lin), Role.MANAGER)
  // Both votes have the same four voters, and with the agreement below each stands at 2 of 4, one
  // silent voter short of passing.
  const votes = [changeRole(api, memberOfHarbour(zhou), RoleChangeType.REMOVE, wang.id)!, startSettingsVote(gu, zhou, lin)]
  for (const vote of votes) recordChoice(api, vote, gu.id, AGREE)
  const ended: number[] = []
  api.events.on('voteEnded', ({ vote }) => ended.push(vote.id))
  // The removal vote now stands at 2 of 3 and passes, which removes its member and so drops a
  // voter of the settings vote, ending that one too. The loop over the leaver's votes then has to
  // skip it as no longer running.
  leave(api, memberOfHarbour(lin))
  // Sorted, because the second vote can end while the first is still being handled, so the order
  // of arrival is not fixed.
  expect(ended.sort()).toEqual(votes.map(({ id }) => id))
})

test('a discussion\'s vote ends only at its time, and the rates decide', async () => {
  const { gridAcceptance, runningVote, tiedVote } = backend.demo.discussions
  const gu = await callAs(backend, '顾明远')
  const place = { spaceId: gridAcceptance.spaceId, discussionId: gridAcceptance.id }
  const voteId = runningVote.vote.id
  for (const name of ['顾明远', '林嘉树']) await (await callAs(backend, name))(castVote, { voteId, optionType: AGREE, optionContent: '' })
  // A proposal would be decided by majority as the choices come in; a discussion's vote stays open
  // whatever the count.
  expect((await gu(getVote, { voteId })).voteStatus).toBe(VoteStatus.RUNNING)

  playStandIn(backend, '到期事项', runningVote.tool.voteQuestion, '立即到期')
  expect((await gu(getVote, { voteId })).voteStatus).toBe(VoteStatus.ENDED)
  expect((await gu(getDiscussionVote, { id: runningVote.tool.id })).voteStatus).toBe(ToolStatus.ENDED)
  // The stored vote says only that its time is over. Whether the question carried is worked out
  // here from the rates.
  expect((await gu(checkVoteAccess, { ...place, businessId: runningVote.tool.id })).voteStatus).toBe(VoteStatus.PASSED)
  // Two agreed, one opposed and one stayed silent: the counts differ, but the rates are equal.
  expect((await gu(checkVoteAccess, { ...place, businessId: tiedVote.tool.id })).voteStatus).toBe(VoteStatus.ENDED)
})
