import { ToolCode } from '@/api/tool'
import { createWorkUnit, deleteUnsignedWorkUnit, getUnsignedWorkUnits, renameUnsignedWorkUnit, WORK_UNIT_NAME } from '@/api/workUnit'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Node } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { addNode, removeNode, renameNode } from '../spaces/structure.ts'
import { mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'

/** Work units that are created, but haven't signed with the one above them. Their people come in through that contract. */
export function workUnitCalls(api: Api): void {
  const spaces = new Spaces(api)
  const proName = read.text(10).regex(WORK_UNIT_NAME)

  /** Only projects have this tool, so it settles the kind of the space too. */
  function getParent(user: User, parentId: number): Node {
    mustHold(api, user, parentId, ToolCode.PROJECT_CREATE_WORKGROUP)
    return spaces.getNode(parentId)
  }

  const isUnsigned = ({ isSigned, isTaskGroup }: Node) => !isSigned && !isTaskGroup

  function getUnsigned(user: User, opeId: number): Node {
    const unit = spaces.getNode(opeId)
    if (!isUnsigned(unit)) throw new Refusal('该工作单元已完成签约')
    getParent(user, unit.parentId)
    return unit
  }

  api.answer(getUnsignedWorkUnits, { opeId: read.id }, (user, { opeId }) => spaces.childrenOf(getParent(user, opeId))
    .filter(isUnsigned)
    .reverse()
    .map(({ id, spaceId, name, parentId, createTime }) => ({ opeId: id, spaceId, proName: name, parentOpeId: parentId, createTime: formatTime(createTime) })))

  api.answer(createWorkUnit, { parentId: read.id, proName }, (user, { parentId, proName: name }) => {
    const parent = getParent(user, parentId)
    if (!parent.isSigned || parent.isTaskGroup) throw new Refusal('只能在已签约的工作单元下创建')
    return addNode(api, { spaceId: parent.spaceId, parent, name, isSigned: false }).id
  })

  api.answer(renameUnsignedWorkUnit, { opeId: read.id, proName }, (user, { opeId, proName: name }) => renameNode(api, getUnsigned(user, opeId), name))

  api.answer(deleteUnsignedWorkUnit, { opeId: read.id }, (user, { opeId }) => {
    const unit = getUnsigned(user, opeId)
    if (api.world.table('contracts').find(({ partybId }) => partybId === unit.id)) throw new Refusal('该工作单元合同正在签约中，不可删除')
    if (spaces.childrenOf(unit).length) throw new Refusal('该工作单元还有下级任务组，不可删除')
    removeNode(api, unit, user.id)
  })
}
