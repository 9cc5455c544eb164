/*
 * Builds the view of a member from a membership row by joining it with the user, the space, the
 * contracts of the node and the valid credentials. Nothing is cached or written: each call reads
 * the tables again through the api it is given.
 */
import { CredentialType } from '@/api/credential'
import { Role } from '@/api/space'
import { AuthPerson, type SpaceMember } from '@/api/spaceMember'
import { positionsOf, postsOf, signedNameOf } from '../contracts/signedTerms.ts'
import { formatDay } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { validCredentialsOf } from '../credentials/credentials.ts'
import type { Membership } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'

/**
 * Both temporary roles share one label, so the text can't be mapped back to a role. The exact role
 * goes out beside it as `roleKey`.
 */
export const roleNames: Record<Role, string> = {
  [Role.MANAGER]: '治理人',
  [Role.USER]: '成员',
  [Role.TEMPORARY_MANAGER]: '临时成员',
  [Role.TEMPORARY_USER]: '临时成员',
}

/** A member as the lists of people show him. */
export function toMember(api: Api, { id, userId, spaceId, nodeId, role, isInternal, joinTime }: Membership): SpaceMember {
  const spaces = new Spaces(api)
  // The `!` relies on each membership pointing at an existing user; without one, reading
  // `user.did` below would throw.
  const user = spaces.users.get(userId)!
  const posts = postsOf(api, spaceId).filter(post => post.userId === userId)
  // Contracts that he holds himself come first, then his posts under the id of their contract.
  // Someone with two posts under contract 7 gets two entries with id 7.
  const positions = [
    ...positionsOf(api, nodeId).filter(({ holderId }) => holderId === userId).map(contract => ({ id: contract.id, contName: signedNameOf(api, contract) })),
    ...posts.map(post => ({ id: post.contractId, contName: post.name })),
  ]
  const countCredentials = (type: CredentialType) => validCredentialsOf(api, userId, spaceId).filter(row => row.type === type).length
  // Without positions `contractRespList` is null, whereas the list of posts stays an empty array.
  return {
    id,
    userId,
    spaceId,
    opeId: nodeId,
    ...spaces.personIn(spaceId, userId),
    userDid: user.did,
    vitalityValue: user.vitalityScore,
    roleKey: role,
    roleText: roleNames[role],
    isAuthPerson: spaces.getSpace(spaceId).authPersonId === userId ? AuthPerson.YES : AuthPerson.NO,
    isInternal,
    joinTime: formatDay(joinTime),
    userProPostRespList: posts.map(({ name, notes }) => ({ postName: name, notes })),
    contractRespList: positions.length ? positions : null,
    accessCredentials: countCredentials(CredentialType.ADMISSION),
    governanceCredentials: countCredentials(CredentialType.GOVERNANCE),
    operationCredentials: countCredentials(CredentialType.OPERATION),
  }
}
