import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** Without `docId` these show the version signed last. */
    'pages/tools/org-contract/org-contract-details': { id: Id, docId?: Id }
    'pages/tools/pro-contract/pro-contract-details': { id: Id, docId?: Id }
    'pages/tools/org-contract/contract-history': { id: Id }
  }
}
