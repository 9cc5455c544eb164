import type { Area } from '../core/area.ts'
import { credentialCalls } from './credentialCalls.ts'
import { followContracts, followMemberships } from './credentials.ts'

export const credentials: Area = {
  starts: [followMemberships, followContracts, credentialCalls],
  // The demo people know the credentials that they begin with, so this area is seeded after all that grant some.
  seed: ({ world }) => {
    for (const credential of world.table('credentials').all()) credential.isAnnounced = true
  },
}
