import { CredentialStatus, CredentialType, type Credential as CredentialView, type Issuer, type OperationCredentialSpace, type Post } from '@/api/credential'
import { spaceTypeNames } from '@/api/space'
import { DAY } from '@/common/date'
import { signedNameOf, signedTermsOf } from '../contracts/signedTerms.ts'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { getTool } from '../tools/catalogue.ts'
import { credentialNameOf } from './credentials.ts'
import type { Credential } from './records.ts'

function toIssuer({ world }: Api, { spaceId, spaceType, spaceName }: Credential): Issuer {
  const space = world.table('spaces').get(spaceId)
  return {
    spaceId,
    spaceType,
    spaceTypeLabel: spaceTypeNames[spaceType],
    spaceName: space?.name ?? spaceName,
    spaceIcon: space?.picture,
    spaceDid: space?.did ?? '',
  }
}

function toPost(api: Api, { contractId }: Credential): Post {
  const contract = api.world.table('contracts').get(contractId)
  if (!contract) return {}
  const tools = signedTermsOf(api, contract)?.tools.map(({ toolCode }) => getTool(toolCode)) ?? []
  return {
    postId: contract.id,
    postName: signedNameOf(api, contract),
    contractId: contract.id,
    toolDetails: tools.map(({ toolCode, toolName, toolIcon }) => ({ toolId: toolCode, toolName, toolIcon })),
  }
}

export const statusOf = ({ endTime }: Credential): number => endTime ? CredentialStatus.INVALID : CredentialStatus.VALID

export function toCredential(api: Api, credential: Credential): CredentialView {
  const { id, type, did, startTime, endTime = Date.now() } = credential
  // The day of the grant counts as the first.
  const days = Math.floor((endTime - startTime) / DAY) + 1
  return {
    ...toIssuer(api, credential),
    ...toPost(api, credential),
    ...type === CredentialType.GOVERNANCE ? { governanceDays: days } : { contractDays: days },
    credentialId: id,
    credentialType: type,
    credentialName: credentialNameOf(credential),
    credentialStatus: statusOf(credential),
    credentialDid: did,
    obtainTime: formatTime(startTime),
  }
}

/** `credentials` are one person's in one space, and at least one. */
export function toOperationSpace(api: Api, credentials: Credential[]): OperationCredentialSpace {
  const invalidCredentialCount = credentials.filter(({ endTime }) => endTime).length
  return {
    ...toIssuer(api, credentials[0]!),
    credentialCount: credentials.length,
    validCredentialCount: credentials.length - invalidCredentialCount,
    invalidCredentialCount,
    earliestObtainTime: formatTime(Math.min(...credentials.map(({ startTime }) => startTime))),
    latestUpdateTime: formatTime(Math.max(...credentials.map(({ startTime, endTime }) => endTime ?? startTime))),
    postCredentials: credentials.map(credential => toCredential(api, credential)),
  }
}
