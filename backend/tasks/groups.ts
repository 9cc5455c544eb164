import { MAX_TASK_GROUPS, taskGroupName } from '@/api/taskGroup'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { join } from '../spaces/memberships.ts'
import type { Membership, Node } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { addNode } from '../spaces/structure.ts'

/** A task group is a node below a work unit. It has no governors: whoever holds the unit's group tool manages it. */

export function getGroupNode({ world }: Api, id?: number): Node {
  const node = world.table('nodes').get(id)
  if (!node?.isTaskGroup) throw new Refusal('内部任务组不存在')
  return node
}

export const groupsOf = ({ world }: Api, unitId: number): Node[] => world.table('nodes').filter(node => !!node.isTaskGroup && node.parentId === unitId)

export function checkGroupName(name: string, otherGroups: Node[]): void {
  if (!taskGroupName.test(name)) throw new Refusal('仅限10位中英文或数字')
  if (otherGroups.some(group => group.name === name)) throw new Refusal('该工作单元已有同名的内部任务组')
}

/** A member of the work unit works in the group for the same enterprise. */
export function addToGroup(api: Api, group: Node, { userId, entId, isInternal }: Membership, byId: number): void {
  join(api, { userId, nodeId: group.id, identity: { entId, isInternal }, byId })
}

/** The creator is its first member. */
export function foundGroup(api: Api, unit: Node, name: string, creatorId: number): Node {
  const others = groupsOf(api, unit.id)
  if (others.length >= MAX_TASK_GROUPS) throw new Refusal(`操作失败：每个工作单元限创建${MAX_TASK_GROUPS}个内部任务组`)
  checkGroupName(name, others)
  const group = addNode(api, { spaceId: unit.spaceId, parent: unit, name, isSigned: true, isTaskGroup: true })
  api.world.table('taskGroups').add({ id: group.id, creatorId })
  addToGroup(api, group, new Spaces(api).memberAt(creatorId, unit.id)!, creatorId)
  return group
}
