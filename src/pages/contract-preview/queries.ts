import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/contract-preview/contract-preview': { id: Id, type?: number, posId?: Id }
  }
}
