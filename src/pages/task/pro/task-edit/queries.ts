/*
 * Types the task edit query: a task and its business type.
 */
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/task/pro/task-edit/task-edit': { taskId: Id, businessType: number }
  }
}
