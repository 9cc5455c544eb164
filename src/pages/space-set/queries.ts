import type { SpaceSettings } from '@/api/spaceSettings'
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** With `recordId` the page shows that past change. */
    'pages/space-set/space-set': { recordId?: Id, isChangeRecord?: 1, voteId?: Id }
  }
}

declare module '@/platform/storage' {
  interface StoredRecords { 'space-set-interface-original-data': SpaceSettings }
}
