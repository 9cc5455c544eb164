import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** `item` is the group as JSON text. */
    'pages/tools/task-group/stage-list': { item: string }
    /** With `source` 0 the members are only shown. Adding some needs `parentOpeId`, the work unit. */
    'pages/tools/task-group/member-list': { id: Id, source?: 0 | 1, parentOpeId?: Id }
    'pages/tools/task-group/acceptance': { stageId: Id }
  }
}
