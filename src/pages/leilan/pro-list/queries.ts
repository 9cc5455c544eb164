/*
 * Adds the query types of the lead pages to the app-wide `Queries` map by declaration merging,
 * keyed by page path. Pages with an optional `id` can be opened without a record, while the others
 * need theirs.
 */
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/leilan/pro-list/pro-details': { spaceId: Id, opeId?: Id, inviteId?: Id }
    'pages/leilan/pro-list/pro-list': { from?: 'leilanIndex' }
    /** "myPublish" shows the publisher's actions in place of the visitor's. */
    'pages/leilan/pro-list/improve-pro-info-detail': { id: Id, fromOrigin?: 'myPublish', isFrom?: 'h5' }
    'pages/leilan/pro-list/improve-pro-info-edit': { id?: Id }
    'pages/leilan/pro-list/improve-pro-info-see': { id: Id }
    'pages/leilan/pro-list/videoList': { url: string }
  }
}
