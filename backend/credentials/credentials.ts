import { randomUUID } from 'node:crypto'
import { CredentialType, type NewCredential } from '@/api/credential'
import { isTemporary } from '@/api/space'
import { spaceIdOf } from '../contracts/contracts.ts'
import type { Api } from '../core/api.ts'
import type { Membership } from '../spaces/records.ts'
import { isGovernor, Spaces } from '../spaces/spaces.ts'
import type { Credential } from './records.ts'

const typeNames = { [CredentialType.ADMISSION]: '准入凭证', [CredentialType.GOVERNANCE]: '治理凭证', [CredentialType.OPERATION]: '运营凭证' }

export const credentialNameOf = ({ spaceName, type }: Credential): string => spaceName + typeNames[type]

export const validCredentialsOf = ({ world }: Api, userId: number, spaceId: number): Credential[] =>
  world.table('credentials').filter(row => row.userId === userId && row.spaceId === spaceId && !row.endTime)

/** Someone who holds a valid credential from the same source keeps it and gets no second one. */
export function grantCredential(api: Api, grant: Pick<Credential, 'userId' | 'spaceId' | 'type' | 'contractId'>): Credential {
  const held = validCredentialsOf(api, grant.userId, grant.spaceId).find(row => row.type === grant.type && row.contractId === grant.contractId)
  const space = new Spaces(api).getSpace(grant.spaceId)
  return held ?? api.world.table('credentials').add({
    ...grant,
    did: `did:wy:vc:${randomUUID().replaceAll('-', '').slice(0, 20).toUpperCase()}`,
    spaceName: space.name,
    spaceType: space.kind,
    startTime: Date.now(),
    isAnnounced: false,
  })
}

export function lapseCredentials({ world }: Api, isMeant: (credential: Credential) => boolean): void {
  for (const credential of world.table('credentials').filter(row => !row.endTime && isMeant(row))) credential.endTime = Date.now()
}

/** The valid credentials among those meant that their owner hasn't heard of. He has heard of them afterwards. */
export function announceCredentials({ world }: Api, userId: number, isMeant: (credential: Credential) => boolean): NewCredential[] {
  const news = world.table('credentials').filter(row => row.userId === userId && !row.isAnnounced && !row.endTime && isMeant(row))
  for (const credential of news) credential.isAnnounced = true
  return news.map(credential => ({ credentialId: credential.id, credentialType: credential.type, credentialName: credentialNameOf(credential) }))
}

/** A full member holds an admission credential and a governor a governance credential too. Leaving the space ends all three kinds. */
export function followMemberships(api: Api): void {
  const spaces = new Spaces(api)

  function follow({ membership: { userId, spaceId } }: { membership: Membership }) {
    const own = spaces.membershipsOf(userId, spaceId).filter(({ role }) => !isTemporary(role))
    const isOwn = (row: Credential) => row.userId === userId && row.spaceId === spaceId
    if (!own.length) return lapseCredentials(api, isOwn)
    grantCredential(api, { userId, spaceId, type: CredentialType.ADMISSION })
    if (own.some(isGovernor)) grantCredential(api, { userId, spaceId, type: CredentialType.GOVERNANCE })
    else lapseCredentials(api, row => isOwn(row) && row.type === CredentialType.GOVERNANCE)
  }

  api.events.on('memberJoined', follow)
  api.events.on('roleChanged', follow)
  api.events.on('memberLeft', follow)
}

/** The holder of a position gets an operation credential when its contract is signed. */
export function followContracts(api: Api): void {
  api.events.on('contractSigned', ({ contract }) => {
    const { id: contractId, holderId: userId } = contract
    if (userId) grantCredential(api, { userId, spaceId: spaceIdOf(api, contract, 'PARTY_A'), type: CredentialType.OPERATION, contractId })
  })
}
