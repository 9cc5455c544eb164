/*
 * Types the invitation page's query, whose `id` may be left out.
 */
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/partner-invitation/create-partner-invitation': { id?: Id }
  }
}
