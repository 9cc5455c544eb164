import type { HelpArticle, HelpCategory } from '@/api/help'
import type { AuditStatus, MerchantSignatory } from '@/api/merchant'
import type { BusinessDetails, PayType } from '@/api/merchantBusiness'
import type { BlockNumber, MerchantDetails } from '@/api/merchantRules'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    merchants: MerchantRow
    merchantChanges: MerchantChange
    businesses: Business
    helpArticles: HelpArticle & { categoryCode: HelpCategory }
  }
}

declare module '../core/deadlines.ts' {
  interface DeadlineKinds { merchantSigning: true }
}

/** What the payment provider decides about. With a signatory, the signing comes before the review. */
export interface Reviewed extends Row {
  /** A draft has none. */
  auditStatus?: AuditStatus
  reason?: string
  signatory?: MerchantSignatory
  isSigned?: boolean
}

export interface MerchantRow extends Reviewed { entId: number, industryId: number, details: MerchantDetails, huifuId?: string }

/** An open merchant keeps its own details until the change has passed. */
export interface MerchantChange extends Reviewed { merchantId: number, details: MerchantDetails, blocks: BlockNumber[], createTime: number }

export interface Business extends Reviewed {
  merchantId: number
  payType: PayType
  details?: BusinessDetails
  /** WeChat and Alipay check the merchant's identity themselves, after the provider has passed the business. */
  isVerified: boolean
}
