import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/leilan/trading-opportunities/opportunities-details': { id: Id, isFrom?: 'h5' }
  }
}
