import type { MerchantApplication, MerchantOrderResult, MerchantSignatory } from '@/api/merchant'
import type { Id } from '@/common/call'

/** A receiving business of a merchant. Without `id` it has not been applied for. */
interface BusinessQuery { id?: Id, merchantId: Id, industryId: Id }

declare module '@/platform/pageQueries' {
  interface Queries {
    /** Without `id` it starts a new application, for that industry. */
    'pages/tools/account-management/merchant-activation-edit': { id?: Id, industryId?: Id, industryName?: string }
    /** With the type "update", `id` is that of a change. */
    'pages/tools/account-management/merchant-activation-see': { id: Id, type?: 'update' | 'backlog', from?: 'sysmessage' }
    'pages/tools/account-management/merchant-activation-update-record': { id: Id }
    'pages/tools/account-management/alipayRealName': { businessId: Id, realNameId?: Id }
    'pages/tools/account-management/alipayRealNameDetail': { businessId: Id }
    'pages/tools/account-management/alipayPassedVerify': { businessId: Id }
    'pages/weChatBusiness/weChatRealName': { businessId: Id, editId?: Id }
    'pages/weChatBusiness/weChatRealNameDetail': { businessId: Id }
    'pages/weChatBusiness/passedVerify': { businessId: Id }
    'pages/tools/account-management/help-details': { id: Id }
    'pages/tools/account-management/merchantBusiness': { id: Id, industryId?: Id, name?: string }
    'pages/tools/account-management/activateEBank': BusinessQuery
    'pages/tools/account-management/activateEBankDetail': { id: Id, industryId: Id }
    'pages/tools/account-management/activateWechat': BusinessQuery & { isFromActivate?: 1 }
    'pages/tools/account-management/activateZhifuPay': { id?: Id, merchantId: Id, industryId?: Id }
    'pages/tools/account-management/activateFenzhang': BusinessQuery
    'pages/tools/account-management/activateFenzhangDetail': Required<BusinessQuery>
    'pages/tools/account-management/alipayBusinessApply': BusinessQuery
    'pages/tools/account-management/alipayBusinessDetail': { id?: Id }
    'pages/weChatBusiness/activateWechatPayment': BusinessQuery
    'pages/weChatBusiness/activateWechatDetail': { id: Id, industryId: Id, merchantId?: Id }
  }
}

declare module '@/platform/navigation' {
  interface PageMethods {
    /** The filled form, for the signing step above it. It holds bank and identity data, so it is neither stored nor put into a link. */
    getApplication: () => MerchantApplication
    /** Sends the form with its signatory. */
    fileWith: (signatory: MerchantSignatory) => Promise<MerchantOrderResult>
  }
}
