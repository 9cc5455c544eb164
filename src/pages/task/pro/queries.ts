/*
 * Types the queries of the task pages, most of which name a task and its business type through
 * `OfTask`.
 */
import type { BusinessType } from '@/api/acceptance'
import type { TaskType } from '@/api/task'
import type { Id } from '@/common/call'
import type { QueryFlag } from '@/utils/task'

/**
 * A required field added here becomes required for every page that uses it.
 */
interface OfTask { taskId: Id, businessType: BusinessType }

declare module '@/platform/pageQueries' {
  // Adding a task and accepting a stage start from a `stageId`, as neither concerns one existing
  // task.
  interface Queries {
    /** With `parentTaskId` it adds a sub-task. */
    'pages/task/pro/add-task/add-task': { stageId: Id, taskType: TaskType, parentTaskId?: Id }
    'pages/task/pro/task-edit/task-edit': OfTask & { parentTaskName?: string }
    'pages/task/pro/task-acceptance/task-details': OfTask & { parentTaskName?: string, isReEdit?: QueryFlag }
    'pages/task/pro/task-acceptance/task-acceptance': OfTask
    'pages/task/pro/task-acceptance/stage-acceptance': { stageId: Id }
    'pages/task/pro/task-edit-contract/task-edit-contract': OfTask
    'pages/task/pro/task-details-contract/task-details-contract': OfTask
  }
}
