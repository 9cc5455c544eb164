/*
 * Gives testPage the pages on which a merchant applies for a way of receiving payment or looks at
 * its application. Each callback prepares the demo world and returns the query to open the page
 * with and a text it must show, sometimes with a tap in between. openMerchant serves the pages
 * that start an application, while turnDown files and decides a business first. Two detail pages
 * read a business of qiming instead.
 */
import type { Page } from '@playwright/test'
import { findBusiness } from '../../backend/merchants/businesses'
import { PayType } from '../../src/api/merchantBusiness'
import { testPage } from '../samples'
import { openMerchant, turnDown } from './merchants'

const as = '王启明'
/**
 * getByText also matches parts of a longer text, so several elements may fit. Without first() such
 * a tap would fail as ambiguous.
 */
const tap = (text: string) => (phone: Page) => phone.getByText(text).first().tap()

testPage('pages/tools/account-management/activateEBank', world => ({ as, query: openMerchant(world), shows: '共支持12家银行' }))
testPage('pages/tools/account-management/activateEBank', 'banks', world => ({ as, query: openMerchant(world), act: tap('共支持12家银行'), shows: '上海银行' }))
testPage('pages/tools/account-management/activateEBank', 'types', world => ({ as, query: openMerchant(world), act: tap('线上业务类型'), shows: '物流运输' }))
// turnDown adds the id of the business to the merchant's query, so the form opens on an
// application that exists and was decided with N.
testPage('pages/tools/account-management/activateEBank', 'signatory', world =>
  ({ as, query: turnDown(world, PayType.E_BANK, 'N'), act: tap('下一步'), shows: '王**' }))
// The demo data must hold this business of qiming. If findBusiness returned nothing, reading the
// id would throw before the page is described.
testPage('pages/tools/account-management/activateEBankDetail', ({ api, demo: { merchants: { qiming } } }) =>
  ({ query: { id: findBusiness(api, qiming, PayType.E_BANK)!.id, industryId: qiming.industryId }, shows: '您的业务开通成功' }))

testPage('pages/tools/account-management/activateFenzhang', world => ({ as, query: openMerchant(world), shows: '王**' }))
testPage('pages/tools/account-management/activateFenzhangDetail', ({ api, demo: { merchants: { qiming } } }) =>
  ({ query: { id: findBusiness(api, qiming, PayType.SPLIT)!.id, merchantId: qiming.id, industryId: qiming.industryId }, shows: '信息修改' }))

testPage('pages/weChatBusiness/activateWechatPayment', world => ({ as, query: openMerchant(world), shows: '小程序支付' }))
testPage('pages/weChatBusiness/activateWechatPayment', 'categories', world =>
  ({ as, query: turnDown(world, PayType.WECHAT, 'N'), act: tap('商户经营类目'), shows: '检测服务' }))
testPage('pages/weChatBusiness/activateWechatDetail', world => ({ as, query: turnDown(world, PayType.WECHAT, 'N', '商户简称与营业执照不符'), shows: '设备维修' }))

testPage('pages/tools/account-management/alipayBusinessApply', world => ({ as, query: openMerchant(world), shows: '线上扫码' }))
testPage('pages/tools/account-management/alipayBusinessDetail', world =>
  ({ as, query: { id: turnDown(world, PayType.ALIPAY, 'F').id }, shows: '请根据提示修改后重新提交' }))
