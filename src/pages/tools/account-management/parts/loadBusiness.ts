import { getBusiness, getBusinesses, type BusinessSummary, type PayType } from '@/api/merchantBusiness'
import type { Id } from '@/common/call'

/** A hub that was opened before the application has no id, so it looks its business up in the merchant's list. */
export async function loadBusiness(payType: PayType, { id, merchantId, industryId }: { id?: Id, merchantId?: Id, industryId?: Id }) {
  const listed = id || !merchantId ? [] : await getBusinesses({ merchantId, industryId })
  const business: BusinessSummary | null | undefined = id ? await getBusiness({ id }) : listed.find(each => each.payType === payType)
  return business?.id ? { id: business.id, auditStatus: business.auditStatus } : undefined
}
