import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/friend/friend-apply': { userId: Id }
    'pages/friend/friend-remark': { id: Id }
  }
}
