import type { Area } from '../core/area.ts'
import { credentialCalls } from './credentialCalls.ts'
import { followContracts, followMemberships } from './credentials.ts'

export const credentials: Area = [followMemberships, followContracts, credentialCalls]
