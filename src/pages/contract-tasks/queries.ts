import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'
import type { QueryFlag } from '@/utils/task'
import type { ListKind } from './parts/summaries'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/contract-tasks/contract-list': { spaceId: Id, rootOpeId?: Id }
    'pages/contract-tasks/tasks-list': {
      contName: string
      /** A contract's list when left out. */
      taskType?: ListKind

      /** The contract. */
      id?: Id
      isSignSucessed?: QueryFlag
      isReEdit?: QueryFlag
      /** Whether the user is of party B. An organisation's home doesn't say. */
      partyB?: 0 | 1
      isFromOrg?: 1

      /** The task group. */
      opeId?: Id
      spaceId?: Id
      spaceType?: SpaceType
      unitName?: string
    }
  }
}
