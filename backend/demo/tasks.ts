/*
 * Gives the signed contracts and the work units' groups a working history. Tasks get their staff,
 * make progress, are handed in and judged, and finished stages are accepted, each at its own
 * moment in the past. handIn and accept bundle the steps that belong together, and the seed
 * functions tell one story each: a purchase, an amended contract and the groups. Contracts with
 * their stages, and the units with their members, have to exist first, since rows are picked by
 * position and members are looked up.
 */
import type { Judgement } from '@/api/acceptance'
import { CheckStatus } from '@/api/stage'
import { TaskLevel } from '@/api/task'
import { RecordType } from '@/api/taskWork'
import { HOUR, readTime } from '@/common/date'
import type { Api } from '../core/api.ts'
import { daysAgo, happened } from '../core/happened.ts'
import { Spaces } from '../spaces/spaces.ts'
import { addToGroup, foundGroup } from '../tasks/groups.ts'
import { amend, markDeleted } from '../tasks/marks.ts'
import type { StageRow, TaskRow } from '../tasks/records.ts'
import { addGroupStage, addStage, judgeStage, stagesOf, startStageAcceptance } from '../tasks/stages.ts'
import { addContractTask, addRecord, addTask, attachFile, judgeTask, mainTasksOf, setProgress, setStaff, startAcceptance, type Return } from '../tasks/tasks.ts'
import type { Demo } from './index.ts'
import { between, planned } from './stagePlans.ts'

/**
 * Fixed user ids, the same numbering as in spaces.ts.
 */
const [gu, zhou, lin] = [1, 2, 3] as const
const { URGENT, HIGH, NORMAL, LOW } = TaskLevel

const pass = (checkRemark: string): Judgement => ({ checkStatus: CheckStatus.PASSED, checkRemark, score: 4.5, attitude: 5, satisfaction: 4 })
/**
 * For a refusal of either kind, REJECTED or FAILED; the scores stay at zero.
 */
const object = (checkStatus: Judgement['checkStatus'], checkRemark: string): Judgement => ({ checkStatus, checkRemark, score: 0, attitude: 0, satisfaction: 0 })
const linForGu = { executorIds: [lin], checkerIds: [gu] }
const guForLin = { executorIds: [gu], checkerIds: [lin] }

/** The first executor finishes the task and the first checker takes it up. Without a judgement it stays under acceptance. */
function handIn(api: Api, task: TaskRow, judgement?: Judgement, back?: Return) {
  // Needs at least one executor and one checker, so the task must have been staffed before.
  const { userId } = task.checkers[0]!
  // Progress goes to 100 before acceptance starts; the judgement, if there is one, comes last.
  setProgress(api, task, task.executorIds[0]!, 100)
  startAcceptance(task, userId)
  if (judgement) judgeTask(api, task, userId, judgement, back)
}

/** Its first checker accepts a stage an hour before its end. */
function accept(api: Api, stage: StageRow) {
  const { userId } = stage.checkers[0]!
  // Hours since the stage's end, plus one: a stage that ended 48 hours ago is accepted 49 hours
  // ago. An end still ahead would give a moment in the future, so pass stages that are over. The
  // clock is read before happened is entered.
  happened((Date.now() - readTime(stage.endTime)!) / HOUR + 1, () => {
    startStageAcceptance(stage, userId)
    judgeStage(api, stage, userId, pass('符合验收标准，资料齐全。'))
  })
}

/** 顾明远 and 林嘉树 carry the purchase out in 电气安装组, with a task in every state. */
function seedPurchase(api: Api, contractId: number) {
  // Rows are taken by position, in the order planStage wrote them. The casts check nothing at run
  // time, so a contract with fewer stages or tasks would fail further down.
  const [production, delivery] = stagesOf(api, contractId) as [StageRow, StageRow]
  const [factoryTest] = mainTasksOf(api, production.id) as [TaskRow]
  const [inspection, hoisting] = mainTasksOf(api, delivery.id) as [TaskRow, TaskRow]

  // Staffed, handed in and passed before its stage is accepted.
  daysAgo(8, () => setStaff(api, factoryTest, linForGu))
  daysAgo(5, () => handIn(api, factoryTest, pass('试验报告完整。')))
  accept(api, production)

  // Built outside the callback, so its days count from today whatever moment the callback stands
  // for.
  const samplingPlan = planned('编制电芯抽检方案', HIGH, -8, -1, '确定抽样比例、检测项目与判定标准，报甲方确认。')
  const sampling = daysAgo(8, () => addTask(api, delivery, samplingPlan, guForLin))
  daysAgo(3, () => setProgress(api, sampling, gu, 60))

  daysAgo(2, () => setStaff(api, inspection, linForGu))
  // Sent back 30 hours ago with the progress reset to 80. A file and a comment follow, and five
  // hours ago it is handed in again without a judgement, which leaves it under acceptance.
  happened(30, () => handIn(api, inspection, object(CheckStatus.REJECTED, '缺少第二批次的内阻记录，请补齐。'), { updateProgress: 80 }))
  happened(8, () => attachFile(api, inspection, lin, '电芯堆放区平面图.png', '/static/sample/site-plan.png'))
  happened(7, () => addRecord(api, inspection, lin, RecordType.COMMENT, '第二批次的内阻记录已补齐，全部合格。'))
  happened(5, () => handIn(api, inspection))

  // gu and lin are both executors and checkers here, and the task stays in progress at 25.
  happened(26, () => setStaff(api, hoisting, { executorIds: [gu, lin], checkerIds: [gu, lin] }))
  happened(20, () => attachFile(api, hoisting, gu, '吊装场地平面图.png', '/static/sample/site-plan.png'))
  happened(4, () => setProgress(api, hoisting, lin, 25))
  // Passing hoisting as the last argument makes these its subtasks. They have lin as executor and
  // no checker.
  const [crane, wiring] = [planned('预约吊车进场', URGENT, 0, 3, '确认 80 吨吊车的进场时间与路线。'), planned('直流侧接线', NORMAL, 10, 24, '按图接线，并逐一核对极性。')]
    .map(content => happened(3, () => addTask(api, delivery, content, { executorIds: [lin] }, hoisting))) as [TaskRow, TaskRow]

  const packagingPlan = planned('回收包装木箱', LOW, -2, 0, '木箱拆解后交回厂家。')
  const packaging = daysAgo(2, () => addTask(api, delivery, packagingPlan, linForGu))
  // FAILED comes without a progress to return to, unlike the rejected inspection above.
  happened(10, () => handIn(api, packaging, object(CheckStatus.FAILED, '木箱已受潮损坏，无法回收。')))
  return { production, delivery, factoryTest, sampling, inspection, hoisting, crane, wiring, packaging }
}

/** An amendment that has changed, deleted and added something. */
function seedAmendment(api: Api, contract: Demo['contracts']['software']) {
  const deployment = stagesOf(api, contract.id)[0]!
  const [changed, deleted] = mainTasksOf(api, deployment.id) as [TaskRow, TaskRow]
  // Changes the span alone; name, level and description keep their values.
  amend(changed, between(-10, 18))
  // The row is marked, not removed, so it can still be returned.
  markDeleted(deleted)
  const added = addContractTask(api, deployment, planned('接入消防主机', URGENT, 5, 20, '把消防主机的告警接入能量管理系统。'))
  addStage(api, contract, { stageName: '质保服务', ...between(56, 235) })
  return { changed, deleted, added }
}

function seedGroups(api: Api, { electric, grid }: Demo['spaces']['units']) {
  const safety = daysAgo(20, () => foundGroup(api, electric, '安全巡检组', gu))
  // memberAt finds lin because spaces.ts let him join this unit 42 days ago, before the group was
  // founded.
  daysAgo(20, () => addToGroup(api, safety, new Spaces(api).memberAt(lin, electric.id)!, gu))
  const preparation = addGroupStage(api, safety.id, { stageName: '开工前准备', checkStandard: '全员完成安全交底。', checkerIds: [gu], ...between(-19, -10) })
  const briefingPlan = planned('组织安全技术交底', HIGH, -19, -12, '向全体施工人员讲解高压作业与吊装的安全要求。')
  const briefing = daysAgo(19, () => addTask(api, preparation, briefingPlan, linForGu))
  // Passed 13 days ago, ahead of the stage's own acceptance, which falls an hour before its end
  // ten days ago.
  daysAgo(13, () => handIn(api, briefing, pass('签到表与交底记录齐全。')))
  accept(api, preparation)

  // Runs until 28 days from now, so it must not go through accept.
  const patrols = addGroupStage(api, safety.id, { stageName: '施工期巡检', checkStandard: '隐患全部整改闭环。', checkerIds: [gu, lin], ...between(-9, 28) })
  const patrolPlan = planned('检查临时用电', NORMAL, -4, 4, '检查配电箱、漏电保护器与接地。')
  const patrol = daysAgo(4, () => addTask(api, patrols, patrolPlan, guForLin))
  daysAgo(1, () => setProgress(api, patrol, gu, 40))
  // An empty staff object leaves the task without executors or checkers.
  addTask(api, patrols, planned('更换过期灭火器', LOW, 5, 12, ''), {})

  // Stays without a stage, while gridPapers gets one that has no tasks and no standard of
  // acceptance.
  const drawings = daysAgo(2, () => foundGroup(api, electric, '竣工图整理组', gu))
  const gridPapers = daysAgo(12, () => foundGroup(api, grid, '并网资料组', zhou))
  addGroupStage(api, gridPapers.id, { stageName: '收集设备资料', checkerIds: [zhou], ...between(-11, -2) })
  return { groups: { safety, drawings, gridPapers }, patrols, patrol }
}

export function seedTasks(api: Api, { spaces, contracts: { purchase, software, supervision, civilWorks, branch } }: Demo) {
  // Stages that are already over, as accept requires: the whole of supervision, but just the first
  // stage of civilWorks and of branch.
  const finished = [...stagesOf(api, supervision.id), stagesOf(api, civilWorks.id)[0]!, stagesOf(api, branch.id)[0]!]
  for (const stage of finished) accept(api, stage)
  return { ...seedPurchase(api, purchase.id), amendment: seedAmendment(api, software), ...seedGroups(api, spaces.units) }
}
