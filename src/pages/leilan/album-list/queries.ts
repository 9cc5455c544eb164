/*
 * Adds the detail page's query, which needs both id and mode.
 */
import type { LibraryMode } from '@/api/album'
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/leilan/album-list/album-and-case-detail': { id: Id, mode: LibraryMode }
  }
}
