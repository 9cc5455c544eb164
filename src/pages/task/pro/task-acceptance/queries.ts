/*
 * Types the task details query with a numeric business type.
 */
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/task/pro/task-acceptance/task-details': { taskId: Id, businessType: number, isReEdit?: 1 | 2 }
  }
}
