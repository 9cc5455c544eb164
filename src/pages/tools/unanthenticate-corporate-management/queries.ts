import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/tools/unanthenticate-corporate-management/settings': { id: Id }
  }
}
