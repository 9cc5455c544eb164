import type { Id } from '@/common/call'

/** `status` is the one that the opener knows. It chooses how the entity is read; after that the entity's own counts. */
interface EntityQuery { id: Id, status?: Id, spaceId?: Id }

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/leilan/economy/economyList': { from?: 'leilanIndex' }
    /** `isManage` shows the reviewer's desk. `isFrom` and `fromH5` both tell of a scanned code or a shared link. */
    'pages/leilan/economy/economyDetail': EntityQuery & { industryId?: Id, isManage?: 1, isFrom?: 'h5', fromH5?: 1 }
    'pages/leilan/economy/economyOverview': EntityQuery
    'pages/leilan/economy/economyManageList': { industryId?: Id }
    'pages/leilan/economy/operateLogList': { id: Id }
  }
}
