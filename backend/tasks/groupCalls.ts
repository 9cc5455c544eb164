/*
 * Answers the calls about internal task groups: founding, renaming, staffing, listing and summing
 * them up. Managing a group, and listing the groups of one unit, needs the group tool of the work
 * unit, which getManagedUnit demands and getManagedGroup looks up through the group's parent. The
 * summaries and the count of own groups go by space instead and ask mustSeeGroupsOf. The rules for
 * names and founding are left to groups.ts.
 */
import { SpaceType } from '@/api/space'
import { StageStatus } from '@/api/stage'
import {
  addTaskGroupMembers,
  countOwnTaskGroups,
  createTaskGroup,
  findGroupSummaries,
  getNewOrg,
  getNewPro,
  getOwnMembership,
  getTaskGroups,
  removeTaskGroupMember,
  renameTaskGroup,
  type InternalGroupSummary,
  type TaskGroup,
} from '@/api/taskGroup'
import { ToolCode } from '@/api/tool'
import { formatTime, pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { leave } from '../spaces/memberships.ts'
import type { Node } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { renameNode } from '../spaces/structure.ts'
import { mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import { addToGroup, checkGroupName, foundGroup, getGroupNode, groupsOf } from './groups.ts'
import { mustSeeGroupsOf } from './rights.ts'
import { stagesOfGroup, toStagePlan } from './stages.ts'

/** A group's state is the first of these that one of its stages has. */
const mostTellingFirst = [StageStatus.OVERDUE, StageStatus.UNDER_WAY, StageStatus.FINISHED]

export function groupCalls(api: Api): void {
  const spaces = new Spaces(api)

  function getManagedUnit(user: User, id: number): Node {
    mustHold(api, user, id, ToolCode.PRO_INTERNAL_TASK_FORCE)
    return spaces.getNode(id)
  }

  // The id must prove to be a task group first, since the tool is held at its parent and not at
  // the group itself.
  function getManagedGroup(user: User, id?: number): Node {
    const group = getGroupNode(api, id)
    getManagedUnit(user, group.parentId)
    return group
  }

  function toGroup({ id, spaceId, parentId, name, createTime }: Node): TaskGroup {
    // foundGroup adds a taskGroups row under the node's own id, and the lookup relies on that. A
    // group node added without such a row would fail here.
    const { nickName, headImageUrl } = spaces.personIn(spaceId, api.world.table('taskGroups').get(id)!.creatorId)
    const memberCount = spaces.fullMembersOf(id).length
    return { id, opeId: id, spaceId, parentOpeId: parentId, proName: name, nickName, headImageUrl, createTime: formatTime(createTime), memberCount }
  }

  api.answer(getTaskGroups, { opeId: read.id }, (user, { opeId }) => groupsOf(api, getManagedUnit(user, opeId).id).map(toGroup).reverse())
  api.answer(createTaskGroup, { parentId: read.id, proName: read.text(50) }, (user, { parentId, proName }) => {
    foundGroup(api, getManagedUnit(user, parentId), proName, user.id)
  })
  api.answer(renameTaskGroup, { id: read.id, proName: read.text(50) }, (user, { id, proName }) => {
    const group = getManagedGroup(user, id)
    // The group itself is left out, or saving its unchanged name would be refused as a duplicate.
    // It is told apart by reference, which relies on the table handing out the same object each
    // time.
    checkGroupName(proName, groupsOf(api, group.parentId).filter(other => other !== group))
    renameNode(api, group, proName)
  })

  function nameOf(user: User, id: number): string {
    const { spaceId, name } = spaces.getNode(id)
    spaces.mustBeIn(user, spaceId)
    return name
  }
  api.answer(getNewPro, { id: read.id }, (user, { id }) => ({ proName: nameOf(user, id) }))
  api.answer(getNewOrg, { id: read.id }, (user, { id }) => ({ orgName: nameOf(user, id) }))

  api.answer(getOwnMembership, { opeId: read.id }, (user, { opeId }) => {
    const member = spaces.memberAt(user.id, opeId)
    // Someone outside the node gets null instead of a refusal, so the call can be used to ask
    // whether one belongs to it.
    return member ? { id: member.id } : null
  })
  api.answer(addTaskGroupMembers, { opeId: read.id, memberIdSet: read.list(read.id) }, (user, { opeId, memberIdSet }) => {
    const group = getManagedGroup(user, opeId)
    // The ids are those of memberships in the parent work unit, not user ids, and only its full
    // members can be chosen.
    const chosen = spaces.fullMembersOf(group.parentId).filter(({ id }) => memberIdSet.includes(id))
    // The Set removes repeats, which would otherwise look like ids that weren't found: [4, 4, 7]
    // with both members found compares 2 with 2. A single id without a match refuses the whole
    // call before anyone is added.
    if (chosen.length < new Set(memberIdSet).size) throw new Refusal('只能添加所属工作单元的正式成员')
    for (const member of chosen) addToGroup(api, group, member, user.id)
  })
  api.answer(removeTaskGroupMember, { id: read.id }, (user, { id }) => {
    const member = spaces.memberships.get(id)
    if (!member) throw new Refusal('该成员已不在内部任务组内')
    // The membership leads to its node, and getManagedGroup refuses if that isn't a task group. So
    // this call can't take someone out of a work unit.
    getManagedGroup(user, member.nodeId)
    leave(api, member, user.id)
  })

  function findGroups(user: User, spaceId: number, isJoin: boolean): Node[] {
    mustSeeGroupsOf(api, user.id, spaceId)
    return spaces.nodes.filter(node => !!node.isTaskGroup && node.spaceId === spaceId && (!isJoin || !!spaces.memberAt(user.id, node.id))).reverse()
  }

  function toSummary({ id, parentId, name }: Node): InternalGroupSummary {
    const plan = toStagePlan(stagesOfGroup(api, id))
    // The search walks the statuses, not the stages: a group with one stage under way and one
    // overdue shows OVERDUE. It stays undefined if there are no stages or none has a listed
    // status.
    const stageStatus = mostTellingFirst.find(status => plan.stageList.some(stage => stage.stageStatus === status))
    return { ...plan, stageStatus, opeId: id, spaceType: SpaceType.PROJECT, proName: name, parentProName: spaces.getNode(parentId).name }
  }

  api.answer(findGroupSummaries, { spaceId: read.id, isJoin: read.optional(read.boolean, false), ...read.paging }, (user, { spaceId, isJoin, ...paging }) =>
    pageOf(findGroups(user, spaceId, isJoin).map(toSummary), paging))
  api.answer(countOwnTaskGroups, { spaceId: read.id }, (user, { spaceId }) => findGroups(user, spaceId, true).length)
}
