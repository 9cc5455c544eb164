import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** `type` 1 shows the user's own credentials, 2 those of one member of one space. */
    'pages/personal-center/credential/credential': { type: 1 | 2, spaceId?: Id, userId?: Id, fromType?: number }
    'pages/personal-center/credential/admission-credential-details': { id: Id }
    'pages/personal-center/credential/governance-credential-details': { id: Id }
    /** One credential, or all that a person holds in a space and that pass the filter. */
    'pages/personal-center/credential/operation-credential-details': { id?: Id, spaceId?: Id, userId?: Id, statusFilter?: number }
  }
}
