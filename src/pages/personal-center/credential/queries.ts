import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/personal-center/credential/credential': { type: 1 | 2, spaceId?: Id, userId?: Id, fromType?: number }
    'pages/personal-center/credential/admission-credential-details': { id: Id, fromType?: number }
    'pages/personal-center/credential/governance-credential-details': { id: Id, fromType?: number }
    'pages/personal-center/credential/operation-credential-details': { id: Id, fromType?: number }
  }
}
