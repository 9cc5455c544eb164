import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/leilan/trading-opportunities/trading-opportunities': { from?: 'leilanIndex' }
    /** From a link the back arrow leads home; from a chat no second talk is offered. */
    'pages/leilan/trading-opportunities/opportunities-details': { id: Id, isFrom?: 'h5' | 'chat' }
  }
}
