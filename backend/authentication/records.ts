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

/** One for each enterprise space that has handed something in. */
export interface EnterpriseAuthRow extends Row, EnterpriseDetails {
  spaceId: number
  /** The governor who handed it in last. */
  createUserId: number
  status: ReviewStatus
  refuseReason: string
}
