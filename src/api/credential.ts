import { call, type Id } from '@/common/call'

/** A member holds the first, a governor the second, and whoever has signed a position contract the third. */
export const CredentialType = { ADMISSION: 1, GOVERNANCE: 2, OPERATION: 3 } as const
export type CredentialType = typeof CredentialType[keyof typeof CredentialType]

export interface NewCredential { credentialId: number, credentialType: CredentialType, credentialName: string }
/** The user's new credentials. The back end reports each credential only once. */
export const getNewCredentials = call.get<{ spaceId: Id }, NewCredential[] | null>('/zanth-core-biz/credential/firstDisplay/space/:spaceId')
/** The same for the spaces of a contract's parties, after its signing. */
export const getContractCredentials = call.get<{ contractId: Id }, NewCredential[] | null>('/zanth-core-biz/credential/firstDisplay/contract/:contractId')
