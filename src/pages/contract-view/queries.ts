import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/contract-view/contract-view': { id: Id }
  }
}
