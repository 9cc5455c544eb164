import type { Credential, OperationCredentialSpace } from '@/api/credential'
import type { Id } from '@/common/call'

/** With `fromType` 1 the list has stored the record; with 2 it is loaded by its id. */
interface DetailsQuery { fromType: 1 | 2, id?: Id }

declare module '@/platform/pageQueries' {
  interface Queries {
    /** `type` 1 shows the user's own credentials, 2 those of one member of one space. */
    'pages/personal-center/credential/credential': { type: 1 | 2, spaceId?: Id, userId?: Id, fromType?: number }
    'pages/personal-center/credential/admission-credential-details': DetailsQuery
    'pages/personal-center/credential/governance-credential-details': DetailsQuery
    'pages/personal-center/credential/operation-credential-details': DetailsQuery
  }
}

declare module '@/platform/storage' {
  interface StoredRecords {
    'current-admission-credential-details-data': Credential
    'current-governance-credential-details-data': Credential
    'current-operation-credential-details-data': OperationCredentialSpace
  }
}
