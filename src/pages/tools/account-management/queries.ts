import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/tools/account-management/merchant-activation-see': { id: Id, type?: 'backlog', from?: 'sysmessage' }
    'pages/tools/account-management/merchantBusiness': { id: Id, industryId?: Id, name?: string }
  }
}
