import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/contract-list/contract-list': { id: Id }
  }
}
