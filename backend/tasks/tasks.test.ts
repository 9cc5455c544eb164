import { afterEach, beforeEach, expect, test } from 'vitest'
import { BusinessType, executeCheck, getCheckRecords, startStageCheck, startTaskCheck, type Verdict } from '@/api/acceptance'
import { AddType, CheckStatus, CheckType, createStage, deleteStage, EditStatus, findContractStages, findGroupStages, getStage, modifyContractStage, ModifyType, restoreStage, TaskFilter } from '@/api/stage'
import { changeTaskUsers, countOwnContractTasks, createContractTask, createTask, deleteContractTask, deleteTask, getTask, restoreContractTask, TaskType, updateContractTask, updateTask, UserType } from '@/api/task'
import { addTaskGroupMembers, createTaskGroup, MAX_TASK_GROUPS, removeTaskGroupMember, renameTaskGroup } from '@/api/taskGroup'
import { commentOnTask, getTaskFiles, uploadTaskFile } from '@/api/taskWork'
import { toRequest } from '@/common/call'
import { readTime } from '@/common/date'
import { MEGABYTE } from '@/common/files'
import { between } from '../demo/stagePlans.ts'
import { signIn } from '../demo/users.ts'
import { startServer, type Backend } from '../server.ts'
import { signContract } from '../signing/signContract.ts'
import { Spaces } from '../spaces/spaces.ts'
import { callAs, type Caller } from '../testing.ts'
import { foundGroup, groupsOf } from './groups.ts'
import { stagesOf, stagesOfGroup } from './stages.ts'

const { NOT_BEGUN, CHECKING, PASSED, FAILED, REJECTED } = CheckStatus
const [GU, ZHOU, LIN] = [1, 2, 3]

let backend: Backend
let demo: Backend['demo']
let gu: Caller, zhou: Caller, lin: Caller, chen: Caller

beforeEach(async () => {
  backend = await startServer({ port: 0 })
  demo = backend.demo;
  [gu, zhou, lin, chen] = await Promise.all([callAs(backend, '顾明远'), callAs(backend, '周雅宁'), callAs(backend, '林嘉树'), callAs(backend, demo.users.chen.nickName)])
})
afterEach(() => backend.close())

const users = (...userIds: number[]) => userIds.map(userId => ({ userId }))
const verdict = (businessId: number, checkStatus: Verdict, businessType: BusinessType = BusinessType.TASK) =>
  ({ businessId, businessType, checkStatus, checkRemark: '评语', score: 0.5, attitude: 0, satisfaction: 0 })
const newTask = (stageId: number) => ({ stageId, isMain: true, taskName: '任务', description: '', executorList: [], checkerList: [] })
const openTodos = (id: number) => backend.api.world.table('todos').filter(todo => todo.businessGroup === id && !todo.isDone)
const awaited = (id: number) => openTodos(id).map(({ code, userId }) => [code, userId])
const statesOf = async (id: number) => {
  const { checkStatus, checkerList } = await gu(getTask, { id })
  return [checkStatus, ...checkerList.map(checker => checker.checkStatus)]
}

async function handIn(id: number) {
  await lin(updateTask, { id, progress: 100 })
  await gu(startTaskCheck, { id })
}

test('a task that all must pass goes round after round, and its to-dos follow', async () => {
  const { id } = demo.tasks.hoisting
  expect(awaited(id)).toEqual([['TSEXP', GU], ['TSEXP', LIN]])
  await expect(gu(startTaskCheck, { id })).rejects.toThrow('任务未完成')
  await handIn(id)
  await gu(executeCheck, verdict(id, PASSED))
  expect(await statesOf(id)).toEqual([CHECKING, PASSED, CHECKING])
  expect(awaited(id)).toEqual([['TSIVP', LIN]])
  await expect(gu(executeCheck, verdict(id, FAILED))).rejects.toThrow('已提交过')

  await lin(executeCheck, { ...verdict(id, REJECTED), updateProgress: 70, updateEndTime: between(0, 28).endTime })
  expect(await gu(getTask, { id })).toMatchObject({ checkStatus: REJECTED, progress: 70, endTime: between(0, 24).endTime })
  expect(awaited(id)).toEqual([['TSEXP', GU], ['TSEXP', LIN]])

  const { round: seen } = await gu(getTask, { id })
  await handIn(id)
  expect(await statesOf(id)).toEqual([CHECKING, CHECKING, CHECKING])
  await expect(gu(executeCheck, { ...verdict(id, PASSED), seen })).rejects.toThrow('已有更新')
  for (const checker of [lin, gu]) await checker(executeCheck, verdict(id, PASSED))
  expect(await statesOf(id)).toEqual([PASSED, PASSED, PASSED])
  expect(awaited(id)).toEqual([])
  const rounds = await zhou(getCheckRecords, { businessType: BusinessType.TASK, businessId: id })
  expect(rounds!.map(round => round.map(({ checkStatus }) => checkStatus))).toEqual([[PASSED, PASSED], [PASSED, REJECTED]])
})

test.each([[CheckType.ANY, PASSED], [CheckType.ALL, FAILED]] as const)('in mode %i the verdict %i ends the task for all checkers', async (checkType, result) => {
  const { id } = demo.tasks.hoisting
  await gu(updateTask, { id, checkType })
  await handIn(id)
  await gu(executeCheck, verdict(id, result))
  expect(await statesOf(id)).toEqual([result, result, NOT_BEGUN])
  expect(awaited(id)).toEqual([])
})

test('a rejection moves the end of a group task and of its to-do, but not past the stage', async () => {
  const { id } = demo.tasks.sampling
  expect(await gu(getTask, { id })).toMatchObject({ isOverdue: true, executeDays: 8, totalDays: 8 })
  await gu(updateTask, { id, progress: 100 })
  await lin(startTaskCheck, { id })
  await expect(lin(executeCheck, { ...verdict(id, REJECTED), updateEndTime: between(0, 31).endTime })).rejects.toThrow('不得晚于')
  const { endTime } = between(0, 5)
  await lin(executeCheck, { ...verdict(id, REJECTED), updateEndTime: endTime })
  expect(await gu(getTask, { id })).toMatchObject({ isOverdue: false, endTime, progress: 99 })
  expect(openTodos(id)).toMatchObject([{ userId: GU, expTime: readTime(endTime) }])
})

test('what the rules don’t allow is refused', async () => {
  const { delivery, sampling, inspection, hoisting, crane, amendment, groups } = demo.tasks
  const [accepted] = stagesOfGroup(backend.api, groups.safety.id)
  const refusals: [() => Promise<unknown>, string][] = [
    [() => chen(getTask, { id: demo.tasks.patrol.id }), '正式成员'],
    [() => zhou(createTask, newTask(delivery.id)), '仅有乙方成员'],
    [() => lin(createTask, newTask(accepted!.id)), '已验收通过'],
    [() => lin(createTask, newTask(amendment.added.stageId)), '改约中'],
    [() => lin(createTask, { ...newTask(delivery.id), taskName: ' ' }), '请输入任务名称'],
    [() => lin(createTask, { ...newTask(delivery.id), ...between(3, 1) }), '不能早于'],
    [() => lin(createTask, { ...newTask(delivery.id), executorList: users(ZHOU) }), '正式成员'],
    [() => lin(createTask, { ...newTask(delivery.id), parentTaskId: crane.id }), '不能再添加'],
    [() => lin(createContractTask, newTask(delivery.id)), '拟定状态'],
    [() => lin(updateTask, { id: sampling.id, progress: 70 }), '不是当前任务的执行人'],
    [() => lin(updateTask, { id: hoisting.id, taskName: '新名' }), '改约'],
    [() => lin(updateTask, { id: inspection.id, progress: 50 }), '验收中'],
    [() => lin(deleteTask, { id: hoisting.id }), '改约'],
    [() => lin(executeCheck, verdict(inspection.id, PASSED)), '不是当前任务的验收人'],
    [() => lin(executeCheck, verdict(sampling.id, PASSED)), '尚未开始'],
    [() => gu(executeCheck, { ...verdict(inspection.id, PASSED), score: 0 }), '请打分'],
    [() => gu(executeCheck, verdict(delivery.id, PASSED, BusinessType.STAGE)), '尚未开始'],
    [() => lin(startStageCheck, { id: delivery.id }), '不是此阶段的验收人'],
    [() => lin(renameTaskGroup, { id: demo.tasks.groups.safety.id, proName: '新名' }), '暂无'],
  ]
  for (const [attempt, message] of refusals) await expect(attempt(), message).rejects.toThrow(message)
  expect(await lin(commentOnTask, { businessId: inspection.id, recordContent: '验收中仍可留言' })).toBe(true)
  expect(await lin(createTask, newTask(demo.tasks.production.id)), 'a group task in an accepted stage').toBe(true)
})

test('people who are taken off a task lose its to-do, as do all when it is deleted', async () => {
  const { id } = demo.tasks.sampling
  await lin(changeTaskUsers, { businessId: id, userType: UserType.EXECUTOR, userList: users(LIN) })
  expect(awaited(id)).toEqual([['TSEXP', LIN]])
  await gu(deleteTask, { id })
  expect(awaited(id)).toEqual([])
})

test('an executor’s file is stored up to the limit, and not during the acceptance', async () => {
  const { accessToken } = await signIn(backend, '林嘉树')
  async function upload(taskId: number, bytes: number) {
    const payload = new FormData()
    payload.set('file', new Blob([new Uint8Array(bytes)]), '记录.pdf')
    return (await backend.server.inject({ method: 'POST', url: toRequest(uploadTaskFile, { taskId }).url, headers: { accessToken }, payload })).json().code
  }
  const { crane, inspection } = demo.tasks
  expect([await upload(crane.id, 10 * MEGABYTE + 1), await upload(inspection.id, 1), await upload(crane.id, 10 * MEGABYTE)]).toEqual([1417, 1417, 1000])
  expect(await gu(getTaskFiles, { taskId: crane.id })).toMatchObject([{ fileName: '记录.pdf' }])
})

test('an amendment marks what it changes, takes marks back, and the signature settles them', async () => {
  const { software } = demo.contracts
  const { changed, deleted, added } = demo.tasks.amendment
  const [, trial, warranty] = stagesOf(backend.api, software.id)
  const markOf = async (id: number) => (await gu(getTask, { id })).editStatus

  await gu(restoreContractTask, { id: deleted.id })
  await gu(updateContractTask, await gu(getTask, { id: deleted.id }))
  expect(await markOf(deleted.id)).toBe(EditStatus.SIGNED)
  await gu(deleteContractTask, { id: changed.id })
  expect(await markOf(changed.id)).toBe(EditStatus.CHANGED_AND_DELETED)
  await gu(deleteStage, { id: trial!.id })
  await gu(restoreStage, { id: trial!.id })
  expect(trial!.editStatus).toBe(EditStatus.SIGNED)
  await gu(deleteStage, { id: warranty!.id })
  const draft = { contractId: software.id, stageName: '评审', checkStandard: '', checkType: CheckType.ALL, addType: AddType.BEFORE, compareStageId: trial!.id }
  await expect(lin(createStage, { ...draft, userInfos: users(LIN) })).rejects.toThrow('甲方成员')
  await lin(createStage, { ...draft, userInfos: users(GU) })

  signContract(backend.api, software)
  const stages = (await gu(findContractStages, { contractId: software.id, queryType: 0 }))!
  expect(stages.map(({ stageName }) => stageName)).toEqual(['部署与联调', '评审', '试运行'])
  expect(stages[0]!.taskList).toMatchObject([deleted, added].map(({ id }) => ({ id, editStatus: EditStatus.SIGNED })))
})

test('after the signature party A sets how a stage is accepted, and nothing else of it', async () => {
  const { id, stageName } = demo.tasks.delivery
  const change = { id, modifyType: ModifyType.WHOLE, stageName: '新名', checkStandard: '新标准', checkType: CheckType.ALL, userInfos: users(GU, ZHOU) }
  await expect(lin(modifyContractStage, change)).rejects.toThrow('甲方成员')
  await expect(gu(modifyContractStage, { id, modifyType: ModifyType.TIME, ...between(0, 90) })).rejects.toThrow('拟定状态')
  await zhou(modifyContractStage, change)
  await zhou(startStageCheck, { id })
  await zhou(executeCheck, verdict(id, PASSED, BusinessType.STAGE))
  await expect(zhou(modifyContractStage, { ...change, userInfos: users(ZHOU) })).rejects.toThrow('验收中')
  await gu(modifyContractStage, change)
  await gu(executeCheck, verdict(id, PASSED, BusinessType.STAGE))
  expect(await lin(getStage, { id })).toMatchObject({ stageName, checkStandard: '新标准', checkStatus: PASSED, editStatus: EditStatus.SIGNED })
})

test('a filtered board leaves out the stages without a fitting task', async () => {
  const contractId = demo.contracts.purchase.id
  const { sampling, hoisting, packaging } = demo.tasks
  const find = async (filter: object) =>
    (await gu(findContractStages, { contractId, queryType: 0, ...filter }))!.map(({ taskList }) => taskList.map(({ id }) => id))
  expect(await find({ taskType: 'null', taskStatus: '' })).toHaveLength(3)
  expect(await find({ taskStatus: TaskFilter.OVERDUE })).toEqual([[sampling.id]])
  expect(await find({ taskType: String(TaskType.GROUP) })).toEqual([[sampling.id, packaging.id]])
  expect(await find({ isExecutor: true })).toEqual([[hoisting.id, sampling.id]])
  expect(await gu(countOwnContractTasks, { contractId })).toBe(2)
  expect(await zhou(findGroupStages, { opeId: demo.tasks.groups.gridPapers.id, queryType: 0, taskType: TaskType.INTERNAL })).toHaveLength(1)
})

test('the first verdict on a group’s stage doesn’t outdate the page of another checker', async () => {
  const { id } = demo.tasks.patrols
  const { round: seen } = await gu(getStage, { id })
  for (const checker of [lin, gu]) await checker(executeCheck, { ...verdict(id, PASSED, BusinessType.STAGE), seen })
  expect(await gu(getStage, { id })).toMatchObject({ checkStatus: PASSED, round: seen })
})

test('a round doesn’t wait for a checker who is removed from the group', async () => {
  const { patrols, patrol, groups } = demo.tasks
  await gu(executeCheck, verdict(patrols.id, PASSED, BusinessType.STAGE))
  await gu(updateTask, { id: patrol.id, progress: 100 })
  await lin(startTaskCheck, { id: patrol.id })
  await gu(removeTaskGroupMember, { id: new Spaces(backend.api).memberAt(LIN, groups.safety.id)!.id })
  expect([patrols.checkStatus, patrol.checkStatus, awaited(patrol.id)]).toEqual([PASSED, NOT_BEGUN, []])
})

test('a work unit has at most twenty groups, of its own members only', async () => {
  const { api } = backend
  const { electric, grid } = demo.spaces.units
  const outsider = new Spaces(api).memberAt(ZHOU, grid.id)!
  await expect(gu(addTaskGroupMembers, { opeId: demo.tasks.groups.safety.id, memberIdSet: [outsider.id] })).rejects.toThrow('所属工作单元')
  await expect(gu(removeTaskGroupMember, { id: outsider.id })).rejects.toThrow('内部任务组不存在')
  for (let count = groupsOf(api, electric.id).length; count < MAX_TASK_GROUPS - 1; count++) foundGroup(api, electric, `第${count}组`, GU)
  await gu(createTaskGroup, { parentId: electric.id, proName: '最后一组' })
  await expect(gu(createTaskGroup, { parentId: electric.id, proName: '多一组' })).rejects.toThrow('限创建20个')
})
