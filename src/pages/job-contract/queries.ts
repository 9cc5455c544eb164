/*
 * Adds the query of the contract assist details page.
 */
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/job-contract/contract-assist-details': { id: Id }
  }
}
