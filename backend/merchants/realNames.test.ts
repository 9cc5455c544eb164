import { afterEach, beforeEach, expect, test } from 'vitest'
import { PayType } from '@/api/merchantBusiness'
import { getAlipayRealName, getWechatRealName, RealNameState, submitAlipayRealName, submitWechatRealName } from '@/api/realName'
import { pickTexts, wechatNames, type WechatValues } from '@/api/realNameRules'
import { startServer, type Backend } from '../server.ts'
import { callAs, playStandIn, type Caller } from '../testing.ts'
import { findBusiness, payMethodsOf } from './businesses.ts'
import { PROVIDER } from './provider.ts'
import { VERIFIER } from './realNameVerifier.ts'

let backend: Backend
let gu: Caller

beforeEach(async () => {
  backend = await startServer({ port: 0 })
  gu = await callAs(backend, '顾明远')
})
afterEach(() => backend.close())

/**
 * Returns an object rather than the bare id, so that it can be spread into a call's input.
 */
const businessOf = (payType: PayType) => ({ businessId: findBusiness(backend.api, backend.demo.merchants.qiming, payType)!.id })
const payMethods = () => payMethodsOf(backend.api, backend.demo.merchants.qiming.entId, backend.demo.merchants.qiming.industryId)
const lastNotice = () => backend.api.world.table('notices').filter(({ userId }) => userId === backend.demo.users.gu.id).at(-1)!
/**
 * The app completes the start of the title, so '微信' finds 启明储能（新能源）微信实名.
 */
const play = (app: string, label: string, values?: Record<string, string>) => playStandIn(backend, VERIFIER, `启明储能（新能源）${app}`, label, values)
const passWechatBusiness = () => playStandIn(backend, PROVIDER, '启明储能（新能源）微信', '通过')

/**
 * Starts from a legal person's valid form; a test passes just the fields it wants to differ.
 */
const submitWechat = (changed: Partial<WechatValues> = {}) => gu(submitWechatRealName, {
  ...pickTexts(wechatNames, { contactType: 'LEGAL', identificationAddress: '示例路1号', mobile: '13800000001', idCardNumber: '990101198203120011', ...changed }),
  ...businessOf(PayType.WECHAT),
})

test('WeChat pays only after the review, two confirmations and the authorisation, each with a code of its own', async () => {
  // The demo business is still waiting for the provider, and real names are accepted only after
  // its pass.
  await expect(submitWechat()).rejects.toThrow('收款业务审核通过后')
  passWechatBusiness()
  expect(lastNotice().content).toContain('完成实名及核验后即可收款')
  const read = () => gu(getWechatRealName, businessOf(PayType.WECHAT))
  expect(await read()).toBeNull()
  // Name, enterprise type and an agent's letter are sent wrongly on purpose. For a legal person
  // the merchant's record replaces the first two and the letter is blanked.
  await submitWechat({ name: '别人', entType: '7', authorizationLetterUrl: '/letter.png' })
  expect(await read()).toMatchObject({ auditStatus: RealNameState.UNDER_REVIEW, name: '顾明远', entType: '3', authorizationLetterUrl: '', smid: [] })
  await expect(submitWechat()).rejects.toThrow('请勿重复提交')

  const codes = new Set<string | undefined>()
  // Maps each button to the state that follows it. The third already gives PASSED, yet one step is
  // left, so authorizeStat stays 0 and WeChat can't be used to pay.
  const steps = { 通过: RealNameState.CONFIRM_CONTACT, 扫码确认联系信息: RealNameState.VERIFY_ACCOUNT, 扫码账户验证: RealNameState.PASSED }
  for (const [label, auditStatus] of Object.entries(steps)) {
    play('微信', label)
    const realName = await read()
    expect(realName).toMatchObject({ auditStatus, authorizeStat: 0 })
    expect(payMethods()).not.toContain(PayType.WECHAT)
    codes.add(realName!.qrCode)
  }
  // The codes contain the number of steps done, here 1, 2 and 3, so none may repeat.
  expect(codes.size).toBe(3)

  // The fourth step is the last; only now is the business marked as verified.
  play('微信', '扫码授权')
  expect(await read()).toMatchObject({ auditStatus: RealNameState.PASSED, authorizeStat: 1 })
  expect(payMethods()).toContain(PayType.WECHAT)
  expect(lastNotice()).toMatchObject({ templateType: 'WZKTCG', title: '微信实名认证已完成' })
})

test('WeChat refuses what its form refuses', async () => {
  passWechatBusiness()
  const agent = { contactType: 'SUPER', name: '周雅宁', authorizationLetterUrl: '/a.png', identificationFrontUrl: '/b.png', identificationBackUrl: '/c.png' }
  // Each case spoils one thing in an otherwise valid form. The script address is stopped while the
  // input is read, hence the general message instead of one about the field.
  const cases: [Partial<WechatValues>, string][] = [
    [{ mobile: '19900000001' }, '手机号码格式错误'],
    [{ idCardNumber: '99010119980221006x' }, '仅支持数字、字母或组合'],
    [{ ...agent, authorizationLetterUrl: '' }, '请完善授权函'],
    [{ ...agent, contactPeriodBegin: '2020-05-18', contactPeriodEnd: '2020-05-17' }, '结束日期不能早于开始日期'],
    [{ ...agent, identificationBackUrl: 'javascript:1' }, '请求参数有误'],
  ]
  for (const [changed, message] of cases) await expect(submitWechat(changed)).rejects.toThrow(message)
  // Succeeds only because none of the cases above filed anything; otherwise it would count as a
  // repeated submission. The landline number is just 13 characters long, the most that the field
  // takes.
  await submitWechat({ ...agent, mobile: '0512-12345678', contactPeriodBegin: '2020-05-18', contactPeriodEnd: '长期' })
})

test('a cancelled Alipay verification starts anew under its id, and a freeze closes the way to pay until it is lifted', async () => {
  const read = async () => (await gu(getAlipayRealName, businessOf(PayType.ALIPAY)))!
  play('支付宝', '作废', { reason: '超时' })
  const cancelled = await read()
  // Cancelling voids the sub-merchant number, and the code goes with it.
  expect([cancelled.auditStatus, cancelled.applyReason, cancelled.qrCode, cancelled.smid]).toEqual([RealNameState.CANCELLED, '超时', undefined, undefined])

  // Sends back everything that was read, with a false certNumber that the merchant's licence code
  // must replace.
  await gu(submitAlipayRealName, { ...cancelled, ...businessOf(PayType.ALIPAY), mobile: '19900000001', certNumber: '别的代码' })
  expect(await read()).toMatchObject({ id: cancelled.id, auditStatus: RealNameState.UNDER_REVIEW, applyReason: '', mobile: '19900000001', certNumber: cancelled.certNumber })
  // The labels follow Alipay's order of steps; a label out of turn has no button.
  for (const label of ['通过', '扫码确认联系信息', '扫码核实子商户号', '扫码账户验证']) play('支付宝', label)
  expect(payMethods()).toContain(PayType.ALIPAY)

  play('支付宝', '冻结')
  expect(payMethods()).not.toContain(PayType.ALIPAY)
  // A freeze is no end: the application still stands, so it can't be replaced by a new one.
  await expect(gu(submitAlipayRealName, { ...cancelled, ...businessOf(PayType.ALIPAY) })).rejects.toThrow('请勿重复提交')
  // The steps done were kept during the freeze, so lifting it opens the way to pay without
  // repeating any.
  play('支付宝', '解冻')
  expect(payMethods()).toContain(PayType.ALIPAY)
})

test('only who manages the accounts reads or submits, and only for a business of that kind', async () => {
  const alipay = businessOf(PayType.ALIPAY)
  const stored = (await gu(getAlipayRealName, alipay))!
  // Once cancelled, the verification could be submitted again, so the refusal below can't come
  // from a repeated submission.
  play('支付宝', '作废')
  const wang = await callAs(backend, '王启明')
  await expect(wang(getAlipayRealName, alipay)).rejects.toThrow()
  await expect(wang(getWechatRealName, businessOf(PayType.WECHAT))).rejects.toThrow()
  await expect(wang(submitAlipayRealName, { ...stored, ...alipay })).rejects.toThrow()
  // The caller has the right to this business, but its kind has no real-name form.
  await expect(gu(submitAlipayRealName, { ...stored, ...businessOf(PayType.E_BANK) })).rejects.toThrow('业务不存在')
})
