import type { Judgement } from '@/api/acceptance'
import { AddType, CheckStatus, CheckType, EditStatus, StageStatus } from '@/api/stage'
import type { StagePlan } from '@/api/taskGroup'
import { readTime } from '@/common/date'
import { agentsOf, nodeIdOf } from '../contracts/contracts.ts'
import type { Contract } from '../contracts/records.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { checkSpan, countDays } from './days.ts'
import { markOfNew } from './marks.ts'
import type { Checker, StageRow } from './records.ts'
import { checkJudgement, findChecker, forgetVerdicts, notChecked, openRound, recordVerdict, toCheckers } from './rounds.ts'
import { mainTasksOf, removeTask } from './tasks.ts'

/** A stage from its creation to its acceptance. The callers have checked who asks. */

const inOrder = (stages: StageRow[]) => stages.sort((a, b) => a.order - b.order)
export const stagesOf = ({ world }: Api, contractId: number): StageRow[] => inOrder(world.table('stages').filter(stage => stage.contractId === contractId))
export const stagesOfGroup = ({ world }: Api, groupId: number): StageRow[] =>
  inOrder(world.table('stages').filter(({ contractId, nodeId }) => !contractId && nodeId === groupId))

export function statusOfStage({ checkStatus, endTime }: StageRow): StageStatus {
  if (checkStatus === CheckStatus.PASSED) return StageStatus.FINISHED
  return (readTime(endTime) ?? Infinity) < Date.now() ? StageStatus.OVERDUE : StageStatus.UNDER_WAY
}

export function toStagePlan(stages: StageRow[]): StagePlan {
  const stageStartTime = stages.flatMap(({ startTime }) => startTime ?? []).sort()[0]
  const stageEndTime = stages.flatMap(({ endTime }) => endTime ?? []).sort().at(-1)
  const { passed, all } = countDays(stageStartTime, stageEndTime)
  const stageList = stages.map(stage => ({ id: stage.id, stageStatus: statusOfStage(stage) }))
  return { stageList, stageStartTime, stageEndTime, opsDays: passed, allDays: all }
}

export interface NewStage extends Pick<StageRow, 'stageName' | 'startTime' | 'endTime'>, Partial<Pick<StageRow, 'checkStandard' | 'checkType'>> {
  checkerIds?: number[]
  addType?: AddType
  compareStageId?: number
}

function findPlace(siblings: StageRow[], { addType = AddType.AT_END, compareStageId }: NewStage): number {
  if (addType === AddType.AT_END) return siblings.length
  const neighbour = siblings.findIndex(({ id }) => id === compareStageId)
  if (neighbour < 0) throw new Refusal('阶段不存在')
  return addType === AddType.AFTER ? neighbour + 1 : neighbour
}

function insert({ world }: Api, siblings: StageRow[], owner: Pick<StageRow, 'contractId' | 'nodeId' | 'editStatus'>, draft: NewStage): StageRow {
  const { stageName, startTime, endTime, checkStandard = '', checkType = CheckType.ALL, checkerIds = [] } = draft
  checkSpan(draft)
  const order = findPlace(siblings, draft)
  for (const [index, sibling] of siblings.entries()) sibling.order = index < order ? index : index + 1
  const acceptance = { ...notChecked(), checkStandard, checkType, checkers: toCheckers(checkerIds) }
  return world.table('stages').add({ ...owner, ...acceptance, stageName, startTime, endTime, order })
}

/** Adds a stage to a contract's draft. Unless checkers are named, party A's representative accepts it. */
export function addStage(api: Api, contract: Contract, draft: NewStage): StageRow {
  const owner = { contractId: contract.id, nodeId: nodeIdOf(contract, 'PARTY_B'), editStatus: markOfNew(contract) }
  const checkerIds = draft.checkerIds ?? agentsOf(api, contract.id, 'PARTY_A').map(({ userId }) => userId)
  return insert(api, stagesOf(api, contract.id), owner, { ...draft, checkerIds })
}

export const addGroupStage = (api: Api, groupId: number, draft: NewStage): StageRow =>
  insert(api, stagesOfGroup(api, groupId), { nodeId: groupId, editStatus: EditStatus.SIGNED }, draft)

export function removeStage(api: Api, stage: StageRow): void {
  for (const task of mainTasksOf(api, stage.id)) removeTask(api, task)
  forgetVerdicts(api, stage)
  api.world.table('stages').remove(stage.id)
}

function getChecker(stage: StageRow, userId: number): Checker {
  const checker = findChecker(stage, userId)
  if (!checker) throw new Refusal('您不是此阶段的验收人')
  return checker
}

/** A checker who starts while a round is running joins it. */
export function startStageAcceptance(stage: StageRow, userId: number): void {
  getChecker(stage, userId)
  if (stage.checkStatus === CheckStatus.PASSED) throw new Refusal('该阶段已验收通过')
  if (stage.checkStatus !== CheckStatus.CHECKING) openRound(stage)
}

/** In a task group the first verdict also starts the acceptance. */
export function judgeStage(api: Api, stage: StageRow, userId: number, judgement: Judgement): void {
  const checker = getChecker(stage, userId)
  if (judgement.checkStatus === CheckStatus.FAILED) throw new Refusal('阶段只能通过或驳回')
  checkJudgement(judgement)
  if (!stage.contractId && stage.checkStatus === CheckStatus.NOT_BEGUN) openRound(stage)
  recordVerdict(api, stage, checker, judgement)
}
