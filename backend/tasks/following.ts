/*
 * Keeps stages and tasks in step with contracts and memberships by listening to their events. A
 * signature carries out the deletions that were marked and sets the remaining work to signed, and
 * a dissolved contract loses its stages. People who leave are taken off the work they were to
 * check or carry out. Where tasks are changed, alignTodos runs last, when their fields are final.
 */
import { EditStatus } from '@/api/stage'
import { isOver } from '@/api/task'
import type { Contract } from '../contracts/records.ts'
import { tellModuleChanged } from '../contracts/rooms.ts'
import type { Api } from '../core/api.ts'
import { leave } from '../spaces/memberships.ts'
import { Spaces } from '../spaces/spaces.ts'
import { groupsOf } from './groups.ts'
import { isMarkedDeleted } from './marks.ts'
import { dropChecker, findChecker } from './rounds.ts'
import { removeStage, stagesOf, stagesOfGroup } from './stages.ts'
import { removeTask } from './tasks.ts'
import { alignTodos } from './taskTodos.ts'

/** A signature releases a contract's stages and tasks, and makes true what an amendment has marked. */
export function followContracts(api: Api): void {
  const tasksOf = (contractId: number) => api.world.table('tasks').filter(task => task.contractId === contractId)

  api.events.on('contractSigning', ({ contract: { id } }) => {
    // Marked work has to go first: the loop that sets SIGNED would overwrite the deletion marks
    // and bring it back. The tables are read again for each step, so removed rows don't turn up
    // later.
    for (const stage of stagesOf(api, id).filter(isMarkedDeleted)) removeStage(api, stage)
    for (const task of tasksOf(id).filter(isMarkedDeleted)) removeTask(api, task)
    for (const work of [...stagesOf(api, id), ...tasksOf(id)]) work.editStatus = EditStatus.SIGNED
    for (const task of tasksOf(id)) alignTodos(api, task)
  })

  api.events.on('contractDissolved', ({ contract }) => {
    for (const stage of stagesOf(api, contract.id)) removeStage(api, stage)
  })

  // Only party A accepts stages. An initiator who changes sides would otherwise accept his own work.
  function dropFromStages({ contract, userId }: { contract: Contract, userId: number }) {
    // The stages are picked before anyone is dropped, because afterwards findChecker would no
    // longer find him and the change wouldn't be announced.
    const checked = stagesOf(api, contract.id).filter(stage => findChecker(stage, userId))
    for (const stage of checked) dropChecker(stage, userId)
    if (checked.length) tellModuleChanged(api, contract, 'STAGES_TASKS')
  }
  api.events.on('contractMemberLeft', dropFromStages)
  api.events.on('contractPartyLeft', dropFromStages)
}

/** Whoever leaves a node leaves its task groups, and the work there that isn't over. */
export function followMembers(api: Api): void {
  api.events.on('memberLeft', ({ membership: { userId, nodeId } }) => {
    for (const group of groupsOf(api, nodeId)) {
      const member = new Spaces(api).memberAt(userId, group.id)
      if (member) leave(api, member)
    }
    for (const stage of stagesOfGroup(api, nodeId)) dropChecker(stage, userId)
    // Tasks that are over are left out, so they keep their executors and checkers as they were.
    for (const task of api.world.table('tasks').filter(row => row.nodeId === nodeId && !isOver(row))) {
      task.executorIds = task.executorIds.filter(id => id !== userId)
      dropChecker(task, userId)
      alignTodos(api, task)
    }
  })
}
