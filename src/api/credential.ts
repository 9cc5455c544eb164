import { call, type Id, type Paging, type Rows } from '@/common/call'

/** A member holds the first, a governor the second, and whoever has signed a position contract the third. */
export const CredentialType = { ADMISSION: 1, GOVERNANCE: 2, OPERATION: 3 } as const
export type CredentialType = typeof CredentialType[keyof typeof CredentialType]

export interface NewCredential { credentialId: number, credentialType: CredentialType, credentialName: string }
/** The user's new credentials. The back end reports each credential only once. */
export const getNewCredentials = call.get<{ spaceId: Id }, NewCredential[] | null>('/zanth-core-biz/credential/firstDisplay/space/:spaceId')
/** The same for the spaces of a contract's parties, after its signing. */
export const getContractCredentials = call.get<{ contractId: Id }, NewCredential[] | null>('/zanth-core-biz/credential/firstDisplay/contract/:contractId')

export const CredentialStatus = { INVALID: 0, VALID: 1 } as const
/** The filter value that lets everything through. 0 is taken: it means an organisation, or an invalid credential. */
export const ANY_CREDENTIAL = -1

/** The space that granted a credential. */
export interface Issuer { spaceId: number, spaceType: number, spaceTypeLabel: string, spaceName: string, spaceIcon?: string, spaceDid: string }

/** What an operation credential has besides. */
export interface Post {
  postId?: number
  postName?: string
  contractId?: number | null
  toolDetails?: { toolId: Id, toolIcon: string, toolName: string }[]
}

export interface PostCredential extends Post {
  credentialId: number
  credentialName: string
  credentialStatus: number
  credentialDid: string
  obtainTime: string
  /** The days since joining, or for an operation credential since the signature. */
  contractDays?: number
}
export interface Credential extends PostCredential, Issuer { credentialType: CredentialType, governanceDays?: number }

/** The operation credentials that someone holds in one space. */
export interface OperationCredentialSpace extends Issuer {
  credentialCount: number
  validCredentialCount: number
  invalidCredentialCount: number
  earliestObtainTime: string
  latestUpdateTime: string
  postCredentials?: PostCredential[]
}

export type CredentialStats = Partial<Record<'governanceCredentials' | 'operationCredentials' | 'accessCredentials', number>>
export const getOwnCredentialStats = call.get<void, CredentialStats>('/zanth-core-biz/credential/stats')
export const getMemberCredentialStats = call.get<{ spaceId: Id, userId: Id }, CredentialStats>('/zanth-core-biz/credential/statsBySpace/:spaceId/:userId')

export type CredentialTab = 'governance' | 'operation' | 'access'
export interface CredentialFilterOption { label: string, value: number }
export interface CredentialFilterOptions { spaceTypeOptions: CredentialFilterOption[], statusOptions: CredentialFilterOption[] }
export const getCredentialFilters = call.get<{ tabType: CredentialTab }, CredentialFilterOptions>('/zanth-core-biz/credential/filterOptions')

/** Without `userId` the list is the user's own. */
export interface CredentialQuery extends Paging { spaceTypeFilter: number, statusFilter: number, spaceId: Id | null, userId: Id | null }
export const findCredentials = call.post<CredentialQuery & { tabType: 'governance' | 'access' }, Rows<Credential>>('/zanth-core-biz/credential/pageList')
export const findOperationSpaces = call.post<CredentialQuery, Rows<OperationCredentialSpace>>('/zanth-core-biz/credential/operation/spaceList')
export const getCredential = call.get<{ id: Id }, Credential>('/zanth-core-biz/credential/detail/:id')
