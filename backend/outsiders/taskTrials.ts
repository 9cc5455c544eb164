/*
 * Builds the trials for stages, tasks, the work on them, their acceptance and task groups. Stages
 * come in two kinds, under a contract and under a group, and several calls are tried on both,
 * because different people have the rights there. Ids of memberships and files are looked up while
 * the list is built. Two inputs are functions that first bring a task or a stage into the needed
 * state through `as`.
 */
import * as acceptance from '@/api/acceptance'
import { parties } from '@/api/contractMember'
import * as stage from '@/api/stage'
import * as task from '@/api/task'
import * as group from '@/api/taskGroup'
import * as work from '@/api/taskWork'
import { Spaces } from '../spaces/spaces.ts'
import { placeOf, trial, type Scene, type Trial } from './trial.ts'

/** Stages and tasks. In the purchase 周雅宁 is on the accepting side, and 林嘉树 on the executing one. */
export function taskTrials({ api, demo, as }: Scene): Trial[] {
  const { gu, lin } = demo.users
  const { storage, alliance, units } = demo.spaces
  const { purchase, software } = demo.contracts
  const { delivery, inspection, hoisting, crane, patrols, amendment: { changed, deleted }, groups: { safety, drawings } } = demo.tasks
  // Finds lin's membership at a node. Units and task groups are both looked up this way:
  // `addTaskGroupMembers` takes his membership in the electric unit, and `removeTaskGroupMember`
  // the one in the safety group. He must be in both already, or building the list throws.
  const membershipId = (nodeId: number) => new Spaces(api).memberAt(lin.id, nodeId)!.id
  // Takes the first file of a task, so hoisting and inspection each need at least one.
  // `deleteTaskFile` uses both: lin names a file of hoisting, while the entry for gu carries the
  // file of inspection, which belongs to another task.
  const fileIdOf = ({ id }: { id: number }) => api.world.table('taskFiles').find(({ taskId }) => taskId === id)!.id
  // Lacks what it belongs to. Creating adds `contractId` or `opeId`, modifying adds the stage's
  // `id` and a `modifyType`. The end lies 33 hours after the start and has to stay behind it.
  const plan = { stageName: '收尾', startTime: '2030-01-01 09:00', endTime: '2030-01-02 18:00', userInfos: [{ userId: gu.id }] }
  const inspected = { businessType: acceptance.BusinessType.TASK, businessId: inspection.id }
  // `opeId` comes last, so the id of the group wins over any that `placeOf` gives.
  const inSafetyGroup = { ...placeOf(storage), opeId: safety.id }
  // The stage of the task `changed`, named by the id of the stage and not of the task. Deleting
  // and restoring a stage both use it.
  const amended = { id: changed.stageId }

  // Hoisting is brought to 100 by lin, who executes it, before gu asks for its check. The
  // `updateTask` trial goes just to 50, so it does not replace this step.
  async function finishHoisting() {
    await as.lin(task.updateTask, { id: hoisting.id, progress: 100 })
    return { id: hoisting.id }
  }

  // Restoring needs a stage that is deleted, so gu deletes it first, and lin then sends the same
  // id to restore it. The `await` keeps that order. `restoreContractTask` has no such step,
  // because it takes the demo's `deleted` task.
  async function deleteAmended() {
    await as.gu(stage.deleteStage, amended)
    return amended
  }

  // The sides of the purchase decide who is kept out: zhou may not start the check of a task, and
  // lin may not start that of a stage. `uploadTaskFile` is sent without a file, so even lin, who
  // has the right, gets the message in `insiderHears`.
  return [
    trial(stage.getStage, 'zhou', { id: delivery.id }),
    trial(stage.findContractStages, 'zhou', { contractId: purchase.id }),
    trial(stage.findGroupStages, 'zhou', { opeId: safety.id }, { notFor: ['wang'] }),
    trial(stage.findStageCandidates, 'lin', { id: purchase.channelId, memberTagList: [...parties] }),
    trial(stage.createStage, 'lin', { ...plan, contractId: software.id }, { notFor: ['zhou'] }),
    trial(stage.createStage, 'lin', { ...plan, opeId: safety.id }, { notFor: ['zhou'] }),
    trial(stage.modifyContractStage, 'zhou', { ...plan, id: delivery.id, modifyType: stage.ModifyType.WHOLE }, { notFor: ['lin'] }),
    trial(stage.modifyGroupStage, 'lin', { ...plan, id: patrols.id, modifyType: stage.ModifyType.TIME }, { notFor: ['zhou'] }),
    trial(stage.deleteStage, 'lin', amended, { notFor: ['zhou'] }),
    trial(stage.deleteStage, 'lin', { id: patrols.id }, { notFor: ['zhou'] }),
    trial(stage.restoreStage, 'lin', deleteAmended, { notFor: ['zhou'] }),

    trial(task.getTask, 'zhou', { id: hoisting.id }),
    trial(task.getTask, 'zhou', { id: demo.tasks.patrol.id }, { notFor: ['wang'] }),
    trial(task.isTaskExecutor, 'lin', { id: hoisting.id }),
    trial(task.isTaskChecker, 'lin', { id: hoisting.id }),
    trial(task.countOwnContractTasks, 'lin', { contractId: purchase.id }),
    trial(task.countOwnGroupTasks, 'lin', inSafetyGroup),
    trial(task.createTask, 'lin', { stageId: delivery.id, taskName: '清场', description: '', executorList: [], checkerList: [] }, { notFor: ['zhou'] }),
    trial(task.updateTask, 'lin', { id: hoisting.id, progress: 50 }, { notFor: ['zhou'] }),
    trial(task.changeTaskUsers, 'lin', { businessId: hoisting.id, userType: task.UserType.CHECKER, userList: [] }, { notFor: ['zhou'] }),
    trial(task.deleteTask, 'lin', { id: crane.id }, { notFor: ['zhou'] }),
    trial(task.createContractTask, 'lin', { stageId: changed.stageId, taskName: '联调', description: '' }, { notFor: ['zhou'] }),
    trial(task.updateContractTask, 'lin', { id: changed.id, taskName: '新名', description: '' }, { notFor: ['zhou'] }),
    trial(task.deleteContractTask, 'lin', { id: changed.id }, { notFor: ['zhou'] }),
    trial(task.restoreContractTask, 'lin', { id: deleted.id }, { notFor: ['zhou'] }),

    trial(work.getExecuteRecords, 'zhou', { taskId: hoisting.id }),
    trial(work.getTaskFiles, 'zhou', { taskId: hoisting.id }),
    trial(work.commentOnTask, 'lin', { businessId: hoisting.id, recordContent: '好' }, { notFor: ['zhou'] }),
    trial(work.uploadTaskFile, 'lin', { taskId: hoisting.id }, { notFor: ['zhou'], insiderHears: '没有收到文件' }),
    trial(work.deleteTaskFile, 'lin', { taskId: hoisting.id, fileId: fileIdOf(hoisting) }, { notFor: ['zhou', ['gu', { fileId: fileIdOf(inspection) }]] }),

    trial(acceptance.startTaskCheck, 'gu', finishHoisting, { notFor: ['zhou'] }),
    trial(acceptance.startStageCheck, 'gu', { id: delivery.id }, { notFor: ['lin'] }),
    trial(acceptance.executeCheck, 'gu', { ...inspected, checkStatus: stage.CheckStatus.PASSED, score: 5 }, { notFor: ['lin', 'zhou'] }),
    trial(acceptance.getCheckRecords, 'zhou', inspected),
    trial(acceptance.getStageCheckRecords, 'zhou', { id: demo.tasks.production.id }),

    trial(group.getNewPro, 'zhou', { id: safety.id }),
    trial(group.getNewOrg, 'wang', { id: alliance.node.id }),
    trial(group.getOwnMembership, 'lin', inSafetyGroup),
    trial(group.findGroupSummaries, 'zhou', { spaceId: storage.space.id }, { notFor: ['wang'] }),
    trial(group.countOwnTaskGroups, 'zhou', { spaceId: storage.space.id }),
    trial(group.getTaskGroups, 'gu', { opeId: units.electric.id }, { notFor: ['lin', 'zhou'] }),
    trial(group.createTaskGroup, 'gu', { parentId: units.electric.id, proName: '新组' }, { notFor: ['lin', 'zhou'] }),
    trial(group.renameTaskGroup, 'gu', { id: safety.id, proName: '新名' }, { notFor: ['lin', 'zhou'] }),
    trial(group.addTaskGroupMembers, 'gu', { opeId: drawings.id, memberIdSet: [membershipId(units.electric.id)] }, {
      notFor: ['lin', ['zhou', { opeId: demo.tasks.groups.gridPapers.id }]],
    }),
    trial(group.removeTaskGroupMember, 'gu', { id: membershipId(safety.id) }, { notFor: ['zhou'] }),
  ]
}
