import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/leilan/pro-list/improve-pro-info-detail': { id: Id, isFrom?: 'h5' }
  }
}
