/*
 * Answers the calls that start an acceptance, take a verdict and list the records of past ones.
 * Each call finds its stage or task through the user's right to see it, and the calls that change
 * something also need the contract to be in force. The row found is then handed to the stage or
 * task module, which does the work.
 */
import { BusinessType, executeCheck, getCheckRecords, getStageCheckRecords, startStageCheck, startTaskCheck, verdicts } from '@/api/acceptance'
import { mustHaveSeen } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Work } from './records.ts'
import { getVisibleStage, getVisibleTask, mustBeRunning } from './rights.ts'
import { roundOfVerdict } from './rounds.ts'
import { judgeStage, startStageAcceptance } from './stages.ts'
import { judgeTask, startAcceptance } from './tasks.ts'
import { toCheckRecords } from './toWork.ts'

/**
 * Half points are allowed: 3.5 doubles to 7 and is accepted, 3.3 doubles to 6.6 and is refused. A
 * missing score becomes 0, which checkJudgement takes as not given.
 */
const stars = read.optional(read.number(0, 5).refine(score => Number.isInteger(score * 2)), 0)
const business = { businessId: read.id, businessType: read.oneOf(BusinessType) }

export function acceptanceCalls(api: Api): void {
  function running<Found extends Work>(work: Found): Found {
    mustBeRunning(api, work)
    return work
  }

  // The round compared with `seen` is the one the verdict would count for. For work whose
  // acceptance hasn't begun that is round + 1, so 1 while round is still 0.
  function asSeen<Found extends Work>(work: Found, seen?: number): Found {
    mustHaveSeen(roundOfVerdict(work), seen)
    return running(work)
  }

  api.answer(startTaskCheck, { id: read.id }, (user, { id }) => {
    startAcceptance(running(getVisibleTask(api, user.id, id)), user.id)
    return true
  })
  api.answer(startStageCheck, { id: read.id }, (user, { id }) => startStageAcceptance(running(getVisibleStage(api, user.id, id)), user.id))

  const verdict = {
    ...business,
    checkStatus: read.oneOf(verdicts),
    checkRemark: read.optional(read.text(500), ''),
    score: stars,
    attitude: stars,
    satisfaction: stars,
    updateProgress: read.optional(read.integer(0, 99)),
    updateEndTime: read.optional(read.time),
    seen: read.optional(read.integer()),
  }
  api.answer(executeCheck, verdict, (user, { businessId, businessType, updateProgress, updateEndTime, seen, ...judgement }) => {
    // updateProgress and updateEndTime were split off from the judgement because only a task takes
    // them; for a stage they are dropped.
    if (businessType === BusinessType.STAGE) judgeStage(api, asSeen(getVisibleStage(api, user.id, businessId), seen), user.id, judgement)
    else judgeTask(api, asSeen(getVisibleTask(api, user.id, businessId), seen), user.id, judgement, { updateProgress, updateEndTime })
  })

  api.answer(getCheckRecords, business, (user, { businessId, businessType }) => {
    const getVisible = businessType === BusinessType.STAGE ? getVisibleStage : getVisibleTask
    // Reading asks only for visibility, not for a running contract, so the records can still be
    // read during an amendment.
    return toCheckRecords(api, getVisible(api, user.id, businessId))
  })
  api.answer(getStageCheckRecords, { id: read.id }, (user, { id }) => ({ checkRecordList: toCheckRecords(api, getVisibleStage(api, user.id, id)) }))
}
