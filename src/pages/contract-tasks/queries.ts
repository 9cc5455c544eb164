import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/contract-tasks/contract-list': { spaceId: Id, rootOpeId?: Id }
    'pages/contract-tasks/tasks-list': { id: Id, contName: string, isSignSucessed: 1 | 2, isFromOrg?: 1, isReEdit?: 1 | 2 }
  }
}
