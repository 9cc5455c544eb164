import type { EntType, Relation, ReviewStatus } from '@/api/authentication'
import type { Region } from '@/api/region'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables { enterpriseAuths: EnterpriseAuthRow }
}

/** What a governor hands in. */
export interface EnterpriseDetails extends Region {
  entType: EntType
  authType: Relation
  entName: string
  licenceNo: string
  licenceFileUrl: string
  licenceAddress: string
  certType: string
  legalRealName: string
  legalCertNo: string
  authFileUrl: string
  authFileName: string
}

/** What was handed in, and how its review stands. */
export interface Submission extends EnterpriseDetails {
  createUserId: number
  status: ReviewStatus
  refuseReason: string
}

/** One for each enterprise space that has handed something in. A correction replaces the passed record when it passes too. */
export interface EnterpriseAuthRow extends Row, Submission { spaceId: number, correction?: Submission }
