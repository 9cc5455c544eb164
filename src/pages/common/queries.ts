import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/common/external-link': { url: string }
    'pages/common/kz-user-info': { id: Id, requestId?: Id }
    'pages/common/user-info': { id: Id, requestId?: Id }
  }
}
