import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/leilan/economy/economyDetail': { id: Id, status?: Id, spaceId?: Id, industryId?: Id, isFrom?: 'h5' }
    'pages/leilan/economy/economyManageList': { industryId?: Id }
  }
}
