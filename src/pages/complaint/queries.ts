import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/complaint/complaint-initiate': { type: Id }
  }
}
