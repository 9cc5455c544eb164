import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/circle/circle-home/index': { id: Id, isFrom?: 'h5' }
  }
}
