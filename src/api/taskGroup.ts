import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { StageContract } from './contract'
import type { SpaceType } from './space'
import type { StageStatus } from './stage'

/** The kind of project node that a task group is. */
export const TASK_GROUP_PRO_TYPE = 9
export const MAX_TASK_GROUPS = 20
export const taskGroupName = /^[\u4E00-\u9FA5A-Za-z\d]{1,10}$/
export const groupStageName = /^[\u4E00-\u9FA5A-Za-z\d\s（）：:《》【】、，。.！？；“”‘’·\-+#&%'"]{1,50}$/

/** Some members of a work unit who plan stages and tasks without a contract. Its `id` is also its `opeId`. */
export interface TaskGroup {
  id: number
  opeId: number
  spaceId: number
  /** The work unit. */
  parentOpeId: number
  proName: string
  /** The creator's. */
  nickName: string
  headImageUrl?: string
  createTime: string
  memberCount: number
}

export const getTaskGroups = call.post<{ spaceId?: Id, opeId: Id, proType: number }, TaskGroup[] | null>('/zanth-core-biz/app/new-pro/listForInternalTaskGroup')
export const createTaskGroup = call.postNew<{ proName: string, parentId: Id }>('/zanth-core-biz/app/new-pro/createForInternalTaskGroup')
export const renameTaskGroup = call.put<{ id: Id, proName: string }>('/zanth-core-biz/app/new-pro/modify')

/** The names of the nodes that own tasks. */
export const getNewPro = call.get<{ id: Id }, { proName: string }>('/zanth-core-biz/app/new-pro/get/:id')
export const getNewOrg = call.get<{ id: Id }, { orgName: string }>('/zanth-core-biz/app/new-org/get/:id')

/** Empty when the user is no member of that node. */
export const getOwnMembership = call.get<{ spaceId: Id, opeId: Id }, { id: number } | null>('/zanth-core-biz/app/digital-space-member/get/:spaceId/:opeId')
/** `memberIdSet` names memberships of the work unit, not users. */
export const addTaskGroupMembers = call.post<{ spaceId?: Id, spaceType?: SpaceType, opeId: Id, memberIdSet: number[] }>(
  '/zanth-core-biz/app/digital-space-member/batchCreateForInternalTaskGroup',
)
export const removeTaskGroupMember = call.deleteOnce<{ id: Id }>('/zanth-core-biz/app/digital-space-member/delete/:id')

/** How far the stages of a contract or a task group have come. */
export type StagePlan = Pick<StageContract, 'stageList' | 'stageStartTime' | 'stageEndTime' | 'opsDays' | 'allDays'>

export interface InternalGroupSummary extends StagePlan {
  opeId: number
  spaceType: SpaceType
  proName: string
  parentProName: string
  /** Missing while the group has no stage. */
  stageStatus?: StageStatus
}
export const findGroupSummaries = call.post<Paging & { spaceId: Id, isJoin: boolean }, Rows<InternalGroupSummary>>('/zanth-contract/app/stage/proInternalPage')
export const countOwnTaskGroups = call.post<{ spaceId: Id }, number>('/zanth-core-biz/app/new-pro/myJoinForInternalTaskGroupIncludeParentCount')
