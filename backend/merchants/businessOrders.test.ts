/*
 * Tests how payment businesses are ordered, decided and read, against a backend that is started
 * anew for each test. Orders go in through the same calls that a client uses, while `play` takes
 * the provider's side and moves reviews on. The setup leaves one merchant open, so a test can
 * order at once.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { EntType } from '@/api/authentication'
import { getBusiness, orderBusiness, PayType, type BusinessOrder } from '@/api/merchantBusiness'
import { getPayConfig, getWxCategories } from '@/api/payConfig'
import { sampleOrder } from '../demo/merchants.ts'
import { startServer, type Backend } from '../server.ts'
import { callAs, playStandIn, type Caller } from '../testing.ts'
import { authenticationOf } from './merchants.ts'
import { PROVIDER } from './provider.ts'
import type { MerchantRow } from './records.ts'

let backend: Backend
let wang: Caller
/** An open merchant that has applied for nothing yet. */
let merchant: MerchantRow

/**
 * The label picks the provider's action, and `values` fills in what goes with it, such as the
 * reason of a rejection.
 */
const play = (label: string, values?: Record<string, string>) => playStandIn(backend, PROVIDER, '恒岳智造', label, values)
/**
 * `changed` is spread last, so it overrides the ids as well and can remove a part by setting it to
 * undefined. The cast lets faulty orders through the type check.
 */
const orderOf = (payType: PayType, changed?: object) =>
  ({ ...sampleOrder(merchant, payType), merchantId: merchant.id, industryId: merchant.industryId, ...changed }) as BusinessOrder

beforeEach(async () => {
  // Port 0 lets the system pick a free port, so test runs don't collide.
  backend = await startServer({ port: 0 })
  wang = await callAs(backend, '王启明')
  merchant = backend.demo.merchants.underReview
  // Passing the review opens the merchant. Without this step each order would be refused because
  // the merchant isn't open.
  play('通过')
})
afterEach(() => backend.close())

test.each([PayType.E_BANK, PayType.WECHAT, PayType.ALIPAY, PayType.SPLIT])('%s is refused, rejected and passed under one id', async (payType) => {
  const id = await wang(orderBusiness, orderOf(payType, { id: '' }))
  const orderAgain = () => wang(orderBusiness, orderOf(payType, { id }))
  // The reason comes under one of two names depending on the payment type, so both are tried.
  const stateOf = async () => {
    const { auditStatus, applyReason, refuseReason } = await wang(getBusiness, { id })
    return [auditStatus, applyReason ?? refuseReason]
  }
  // The right id doesn't help while the first order is still under way.
  await expect(orderAgain()).rejects.toThrow('请勿重复提交')

  play('拒签')
  expect(await stateOf()).toEqual(['C', '签约人拒绝签署电子协议'])
  // After a turndown the business can be ordered again, but only by naming it: the order without
  // an id is refused and the one with it returns the same id.
  await expect(wang(orderBusiness, orderOf(payType))).rejects.toThrow('请勿重复提交')
  expect(await orderAgain()).toBe(id)

  // The signatory has to sign before the provider can reject or pass, so each further round begins
  // with signing.
  play('签约')
  play('驳回', { reason: '资料有误' })
  expect(await stateOf()).toEqual(['N', '资料有误'])

  await orderAgain()
  play('签约')
  play('通过')
  expect(await stateOf()).toEqual(['Y', ''])
  // A business that has passed is closed to new orders, just like one under review.
  await expect(orderAgain()).rejects.toThrow('请勿重复提交')
})

test('the fees and names that the caller sends are ignored', async () => {
  const order = orderOf(PayType.E_BANK)
  // The sample order is valid, so the order goes through, and the made-up name and fees must be
  // replaced by the backend's own.
  const onlinePayInfo = { ...order.onlinePayInfo!, merBusName: '别的', settleServiceRate: '0', settleServiceFee: '0' }
  const id = await wang(orderBusiness, { ...order, onlinePayInfo })
  const config = await wang(getPayConfig, { industryId: merchant.industryId })
  expect((await wang(getBusiness, { id })).onlinePayInfo)
    .toMatchObject({ merBusName: '实物商品销售', settleServiceRate: config.wyPersonPayServiceRate, settleServiceFee: config.wyEntPayServiceRate })
})

test('a sole proprietor needs a category of the tree', async () => {
  // The type of the enterprise decides whether a category is needed, so it is changed directly in
  // the record before ordering.
  authenticationOf(backend.api, merchant.entId).entType = EntType.SELF_EMPLOYED
  const orderIn = (mcc?: string) => wang(orderBusiness, orderOf(PayType.WECHAT, { wxPayInfo: { shortName: '恒岳五金', mcc } }))
  await expect(orderIn('0000')).rejects.toThrow('请选择商户经营类目')

  // With the tree in categories.ts this picks 商业服务, then 企业服务, then its first leaf 7311, 广告与会展.
  // The order sends only the code, and the names of all three levels must come back.
  const first = (await wang(getWxCategories))[1]!
  const second = first.children![1]!
  const { wxPayInfo } = await wang(getBusiness, { id: await orderIn(second.children![0]!.mcc) })
  expect(wxPayInfo).toMatchObject({ oneName: first.mccName, twoName: second.mccName, ...second.children![0] })
})

test('an order that does not fit its merchant is refused, and leaves no business', async () => {
  const { qiming, failed } = backend.demo.merchants
  // Each order breaks one rule and is paired with the message for it. The third changes the
  // merchant and the industry together, since a foreign industry alone would already fail the
  // earlier check, as in the second.
  const faulty: [BusinessOrder, string][] = [
    [orderOf(PayType.SPLIT, { signUserInfo: sampleOrder(qiming, PayType.SPLIT).signUserInfo }), '签约人与法定代表人/经营者信息不一致'],
    [orderOf(PayType.SPLIT, { industryId: failed.industryId }), '商户未在该产业开通'],
    [orderOf(PayType.SPLIT, { merchantId: failed.id, industryId: failed.industryId }), '商户尚未开通'],
    [orderOf(PayType.SPLIT, { id: qiming.id }), '业务不存在'],
    [orderOf(PayType.E_BANK, { onlinePayInfo: { merBusType: '01', onlineBusiType: 'WORKS', mccfile: [] } }), '请上传补充资料'],
    [orderOf(PayType.ALIPAY, { aliPayInfo: undefined }), '商户简称仅支持4-20字符'],
  ]
  const businesses = backend.api.world.table('businesses')
  // The count is taken beforehand because the table isn't empty: opening the merchant has already
  // added its large payment.
  const count = businesses.all().length
  for (const [order, message] of faulty) await expect(wang(orderBusiness, order)).rejects.toThrow(message)
  expect(businesses.all()).toHaveLength(count)
})

test('without the account tool nobody reads or orders a business', async () => {
  const id = await wang(orderBusiness, orderOf(PayType.SPLIT))
  const gu = await callAs(backend, '顾明远')
  await expect(gu(getBusiness, { id })).rejects.toThrow('您暂无账户管理工具使用权限')
  // Alipay hasn't been ordered yet, so this refusal can't come from the check for duplicates.
  await expect(gu(orderBusiness, orderOf(PayType.ALIPAY))).rejects.toThrow('您暂无账户管理工具使用权限')
})
