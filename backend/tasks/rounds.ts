/*
 * Keeps the state of an acceptance on the work and on each of its checkers, and moves the two
 * together. openRound sets them to checking, recordVerdict stores a verdict and closes the round
 * unless others must still pass, and dropChecker settles a round that loses someone. Verdict rows
 * carry their round number and outlast it, until forgetVerdicts removes them.
 */
import type { Judgement } from '@/api/acceptance'
import { CheckStatus, CheckType } from '@/api/stage'
import { isOver } from '@/api/task'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Checker, Work } from './records.ts'

/** The acceptance of a stage or a task. It goes in rounds, and each rejection ends one. */

export const notChecked = () => ({ checkers: [], checkType: CheckType.NOT_SET, checkStatus: CheckStatus.NOT_BEGUN, round: 0 })

/** Those who stay keep their state. */
export const toCheckers = (userIds: number[], former: Checker[] = []): Checker[] =>
  userIds.map(userId => former.find(checker => checker.userId === userId) ?? { userId, checkStatus: CheckStatus.NOT_BEGUN })

export const findChecker = ({ checkers }: Work, userId: number): Checker | undefined => checkers.find(checker => checker.userId === userId)

/**
 * Each checker starts afresh, even one who passed in the round before.
 */
export function openRound(work: Work): void {
  work.round++
  for (const waiting of [work, ...work.checkers]) waiting.checkStatus = CheckStatus.CHECKING
}

/** In a task group the first verdict opens the round for which it counts. */
export const roundOfVerdict = ({ round, checkStatus }: Work): number => checkStatus === CheckStatus.NOT_BEGUN ? round + 1 : round

function closeRound(work: Work, result: CheckStatus) {
  work.checkStatus = result
  // isOver reads the work, so the result must already be set.
  if (isOver(work)) work.overTime = Date.now()
  // Those who haven't answered are no longer waited for; given verdicts stay.
  for (const checker of work.checkers) if (checker.checkStatus === CheckStatus.CHECKING) checker.checkStatus = CheckStatus.NOT_BEGUN
}

/**
 * This is also true for an empty list, so dropChecker tests for that first. Otherwise a round with
 * nobody left would pass.
 */
const haveAllPassed = ({ checkers }: Work) => checkers.every(({ checkStatus }) => checkStatus === CheckStatus.PASSED)

export function checkJudgement({ checkStatus, checkRemark, score, attitude, satisfaction }: Judgement): void {
  if (checkStatus !== CheckStatus.PASSED && !checkRemark.trim()) throw new Refusal('请添加验收评语')
  // One score above 0 is enough for a pass, such as 0, 4.5 and 0.
  if (checkStatus === CheckStatus.PASSED && !score && !attitude && !satisfaction) throw new Refusal('通过状态请打分')
}

/** Only a pass that the others must join leaves the round open. */
export function recordVerdict({ world }: Api, work: Work, checker: Checker, judgement: Judgement, updateProgress?: number): void {
  if (work.checkStatus === CheckStatus.REJECTED) throw new Refusal('本轮验收已驳回')
  if (work.checkStatus !== CheckStatus.CHECKING) throw new Refusal(isOver(work) ? '验收已结束' : '验收尚未开始')
  // The work is tested before the checker, because closing a round resets those who never
  // answered, and this message would be wrong for them.
  if (checker.checkStatus !== CheckStatus.CHECKING) throw new Refusal('您已提交过验收结果')
  checker.checkStatus = judgement.checkStatus
  world.table('verdicts').add({ ...judgement, workId: work.id, round: work.round, userId: checker.userId, time: Date.now(), updateProgress })
  // The checker's own state must be set by now. With ALL and three checkers, two passes leave the
  // round open and the third closes it, while a rejection closes it at once.
  const waitsForOthers = judgement.checkStatus === CheckStatus.PASSED && work.checkType === CheckType.ALL && !haveAllPassed(work)
  if (!waitsForOthers) closeRound(work, judgement.checkStatus)
}

/** A round must not wait for someone who has left. */
export function dropChecker(work: Work, userId: number): void {
  if (isOver(work)) return
  work.checkers = work.checkers.filter(checker => checker.userId !== userId)
  if (work.checkStatus !== CheckStatus.CHECKING) return
  // The round number stays, so after an abandoned round 2 the next one is 3.
  if (!work.checkers.length) closeRound(work, CheckStatus.NOT_BEGUN)
  else if (haveAllPassed(work)) closeRound(work, CheckStatus.PASSED)
}

export function forgetVerdicts({ world }: Api, work: Work): void {
  const verdicts = world.table('verdicts')
  // Only workId picks the rows, so this relies on stages and tasks never sharing an id.
  for (const { id } of verdicts.filter(({ workId }) => workId === work.id)) verdicts.remove(id)
}
