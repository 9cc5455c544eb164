import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** Without an id a new bulletin is written, for the space that is named. */
    'pages/space-details/components/pro/bulletin/create-bulletin': { id?: Id, spaceId?: Id, opeId?: Id }
    'pages/space-details/components/pro/bulletin/bulletin-detail': { id: Id }
  }
}
