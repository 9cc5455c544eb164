import type { CredentialType } from '@/api/credential'
import type { SpaceType } from '@/api/space'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables { credentials: Credential }
}

/** A right that a space has granted to a person. It lapses, and is never deleted. */
export interface Credential extends Row {
  userId: number
  spaceId: number
  type: CredentialType
  did: string
  /** The position contract from which an operation credential comes. The other two come from the membership and the governor's role. */
  contractId?: number
  /** The space as it was at the grant, for a credential that outlives it. */
  spaceName: string
  spaceType: SpaceType
  startTime: number
  endTime?: number
  /** Its owner is told of it once. */
  isAnnounced: boolean
}
