import { isInForce } from '@/api/contract'
import { isTemporary } from '@/api/space'
import { CheckStatus } from '@/api/stage'
import { isWithExecutors } from '@/api/task'
import { ToolCode } from '@/api/tool'
import { getContract, getVisibleContract } from '../contracts/contracts.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { Spaces } from '../spaces/spaces.ts'
import { holds } from '../tools/holdings.ts'
import type { StageRow, TaskRow, Work } from './records.ts'

/** Who may read and change stages and tasks, and when. */

export function isFullMember(api: Api, userId: number, nodeId: number): boolean {
  const member = new Spaces(api).memberAt(userId, nodeId)
  return !!member && !isTemporary(member.role)
}

/** The work of task groups is open to the full members of their project. */
export function mustSeeGroupsOf(api: Api, userId: number, spaceId: number): void {
  if (!isFullMember(api, userId, new Spaces(api).mainNodeOf(spaceId).id)) throw new Refusal('您不是该数字空间的正式成员')
}

function getVisible<Found extends Work>(api: Api, userId: number, work: Found | undefined, name: string): Found {
  if (!work) throw new Refusal(`${name}不存在`)
  if (work.contractId) getVisibleContract(api, userId, work.contractId)
  else mustSeeGroupsOf(api, userId, new Spaces(api).getNode(work.nodeId).spaceId)
  return work
}
export const getVisibleStage = (api: Api, userId: number, id?: number): StageRow => getVisible(api, userId, api.world.table('stages').get(id), '阶段')
export const getVisibleTask = (api: Api, userId: number, id?: number): TaskRow => getVisible(api, userId, api.world.table('tasks').get(id), '任务')

/** A contract's work rests until it is signed, and again while it is amended. */
export function mustBeRunning(api: Api, { contractId }: Work): void {
  const contract = contractId && getContract(api, contractId)
  if (contract && !isInForce(contract.sts)) throw new Refusal(contract.isSigned ? '合约改约中，无法进行此操作' : '合约签订中，无法进行此操作')
}

export function mustBeOnExecutingSide(api: Api, userId: number, { nodeId, contractId }: Work): void {
  if (!isFullMember(api, userId, nodeId)) throw new Refusal(contractId ? '此功能仅有乙方成员可操作' : '此功能仅有该内部任务组成员可操作')
}

/** A task group's stages and tasks are planned by its members, and by whoever holds the group tool of its work unit. */
export function mustPlanForGroup(api: Api, userId: number, groupId: number): void {
  const { parentId } = new Spaces(api).getNode(groupId)
  if (isFullMember(api, userId, groupId) || holds(api, userId, parentId, ToolCode.PRO_INTERNAL_TASK_FORCE)) return
  throw new Refusal('此功能仅有该内部任务组成员可操作')
}

export function mustBeWithExecutors(task: TaskRow): void {
  if (!isWithExecutors(task)) throw new Refusal(task.checkStatus === CheckStatus.CHECKING ? '任务验收中，无法进行此操作' : '任务已结束，无法进行此操作')
}

export function mustBeExecutor({ executorIds }: TaskRow, userId: number): void {
  if (!executorIds.includes(userId)) throw new Refusal('你不是当前任务的执行人')
}

/** The check before every change of a task that is being carried out. */
export function getManagedTask(api: Api, userId: number, id?: number): TaskRow {
  const task = getVisibleTask(api, userId, id)
  mustBeRunning(api, task)
  mustBeOnExecutingSide(api, userId, task)
  mustBeWithExecutors(task)
  return task
}
