import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/common/kz-user-info': { id: Id, requestId?: Id }
    'pages/common/user-info': { id: Id, requestId?: Id }
  }
}
