import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/ecological-invitation/create-ecological-invitation': { id?: Id }
    'pages/ecological-invitation/communication-records': { id: Id }
  }
}
