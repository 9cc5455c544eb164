import { sampleOrder } from '../../backend/demo/merchants'
import { decideApplication } from '../../backend/merchants/applications'
import { decideBusiness, findBusiness } from '../../backend/merchants/businesses'
import { fileOrder } from '../../backend/merchants/businessOrders'
import { authenticationOf } from '../../backend/merchants/merchants'
import type { Backend } from '../../backend/server'
import { EntType } from '../../src/api/authentication'
import { AuditStatus } from '../../src/api/merchant'
import type { PayType } from '../../src/api/merchantBusiness'

type World = Pick<Backend, 'api' | 'demo'>

/** Opens a merchant of 王启明 that has applied for nothing yet. It is a sole proprietor, so WeChat asks for its category. */
export function openMerchant({ api, demo }: World) {
  const merchant = demo.merchants.underReview
  if (merchant.auditStatus !== AuditStatus.PASSED) decideApplication(api, merchant, AuditStatus.PASSED)
  authenticationOf(api, merchant.entId).entType = EntType.SELF_EMPLOYED
  return { merchantId: merchant.id, industryId: merchant.industryId }
}

/** A business of that merchant which has not passed. */
export function turnDown(world: World, payType: PayType, status: AuditStatus, reason = '') {
  const { api, demo: { merchants: { underReview: merchant } } } = world
  const query = openMerchant(world)
  const order = { ...sampleOrder(merchant, payType), wxPayInfo: { shortName: '恒岳电气安装', mcc: '7699' } }
  const business = findBusiness(api, merchant, payType) ?? fileOrder(api, merchant, order)
  decideBusiness(api, business, status, reason)
  return { ...query, id: business.id }
}
