import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/agreement/agreement': { id: Id, isLastVersion?: boolean, agreementId?: Id, version?: string }
  }
}
