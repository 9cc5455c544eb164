import { call, type Id } from '@/common/call'

/** The step at which the user is asked to agree. */
export const AgreementTag = {
  LOGIN: 'LOGIN',
  FLEXIBLE_WORK: 'SHARE',
  REAL_NAME: 'REAL',
  ENTERPRISE: 'ENTREAL',
  MERCHANT: 'KTHF',
  CANCELLATION: 'OFF',
} as const
export type AgreementTag = typeof AgreementTag[keyof typeof AgreementTag]

export interface Agreement {
  /** The id of this version's text. */
  id: number
  /** The same in every version. */
  agreementId: number
  version: string
  name: string
  /** Despite its name: the user has not agreed to this version yet. */
  isLastVersion: boolean
}
export interface AgreementDetail { name: string, usageScenarios: string, contents: string }
export interface Consent { agreementId: Id, version: string }

/** Without a tag it answers all. */
export const getAgreements = call.post<{ tag?: AgreementTag }, Agreement[]>('/zanth-system/app/agreement/list')
export const getAgreement = call.get<{ id: Id }, AgreementDetail>('/zanth-system/app/agreement/:id')
export const agreeAgreement = call.post<Consent[], boolean>('/zanth-system/app/agreement/agreeAgreement')
