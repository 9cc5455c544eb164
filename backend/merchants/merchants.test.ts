import { afterEach, beforeEach, expect, test } from 'vitest'
import {
  createMerchant,
  getMerchant,
  getMerchantChange,
  getMerchantChanges,
  getMerchants,
  getServedIndustries,
  saveMerchantDraft,
  updateMerchant,
  type Merchant,
} from '@/api/merchant'
import { checkIsOpenBuss, getBusinesses } from '@/api/merchantBusiness'
import { startServer, type Backend } from '../server.ts'
import { callAs, playStandIn, type Caller } from '../testing.ts'
import { payMethodsOf } from './businesses.ts'
import { PROVIDER } from './provider.ts'

let backend: Backend
let gu: Caller
/** The open merchant of 启明储能. */
let open: Merchant

// Port 0 lets the operating system pick a free port, so no fixed one has to be unused.
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  gu = await callAs(backend, '顾明远')
  // Read before a test changes anything, so a later comparison with it shows that the stored
  // merchant is untouched.
  open = await gu(getMerchant, { id: backend.demo.merchants.qiming.id })
})
afterEach(() => backend.close())

/**
 * The words pick a matter by its title, the label names the button to press, and the values fill
 * that button's fields, such as the reason.
 */
const play = (words: string, label: string, values?: Record<string, string>) => playStandIn(backend, PROVIDER, words, label, values)
/**
 * Undefined as long as this user has no notice.
 */
const lastNotice = () => backend.api.world.table('notices').filter(({ userId }) => userId === backend.demo.users.gu.id).at(-1)
/**
 * The enterprise already has a submitted merchant in the industry of the open one, so a new
 * application needs another industry and no id. The other details stay valid because the
 * enterprise is the same.
 */
const newApplication = () => ({ ...open, id: undefined, shortName: '启明文创', industryId: backend.demo.platform.industries.culture.id })
/**
 * Name and certificate number must be those of the legal person on the merchant; a different name
 * is turned down further below.
 */
const signatoryOf = ({ legalName, legalCertNo }: Merchant) => ({ type: 'LEGAL' as const, name: legalName, certNo: legalCertNo, mobileNo: '13800000001' })

test('a draft is submitted, rejected, corrected and passed under one id, whatever state the caller claims', async () => {
  const application = newApplication()
  const { entId, industryId } = application
  const isApplied = async () => (await gu(getServedIndustries, { entId })).find(({ id }) => id === industryId)!.isApply
  // A draft may hold a card number that is no number yet.
  const id = await gu(saveMerchantDraft, { ...application, cardNo: '尚未填完', requestId: 'a' })
  // Saving again with the id keeps that id, and the industry still counts as not applied for,
  // since a draft has no audit status.
  expect([await gu(saveMerchantDraft, { ...application, id, requestId: 'b' }), await isApplied()]).toEqual([id, 0])

  // Passing the draft's id turns the draft itself into the application instead of adding a second
  // row.
  expect(await gu(createMerchant, { ...application, id })).toEqual({ success: true, id })
  const submitted = await gu(getMerchant, { id })
  expect([submitted.auditStatus, submitted.huifuId, await isApplied()]).toEqual(['P', undefined, 1])
  // This one carries no id, so it is a second application for the same enterprise and industry.
  await expect(gu(createMerchant, application)).rejects.toThrow('该产业已申请过收款商户')
  await expect(gu(updateMerchant, submitted)).rejects.toThrow('正在审核中')
  await expect(gu(saveMerchantDraft, { ...submitted, requestId: 'c' })).rejects.toThrow('不能暂存')

  // The reason typed by the reviewer reaches the merchant as auditErrorMsg, and the managers get a
  // notice.
  play('启明文创', '驳回', { reason: '门头照模糊' })
  expect(await gu(getMerchant, { id })).toMatchObject({ auditStatus: 'N', auditErrorMsg: '门头照模糊' })
  expect(lastNotice()).toMatchObject({ templateType: 'SKSHSB', contentData: { id, spaceId: open.spaceId, industryName: '文化创意' } })
  expect(await gu(checkIsOpenBuss, { entId, industryId })).toBe(false)

  // The object was read during the review and still says 'P'. The same object was refused above
  // and is accepted now, so the stored status decides, not the one sent.
  await gu(updateMerchant, submitted)
  play('启明文创', '通过')
  expect(await gu(getMerchant, { id })).toMatchObject({ auditStatus: 'Y', auditErrorMsg: '', huifuId: expect.any(String) })
  expect([lastNotice()!.templateType, await gu(checkIsOpenBuss, { entId, industryId })]).toEqual(['SKSHCG', true])
})

// Faults in the form reject the call, while a credit code that doesn't fit is answered with
// success: false, so the two kinds need different assertions.
test('a faulty application or another enterprise\'s credit code files nothing', async () => {
  const before = await gu(getMerchants, { entId: open.entId })
  await expect(gu(createMerchant, { ...newApplication(), regCapital: '' })).rejects.toThrow('请完善注册资本')
  await expect(gu(createMerchant, { ...newApplication(), licensePic: 'javascript:alert(1)' })).rejects.toThrow('licensePic')
  expect(await gu(createMerchant, { ...newApplication(), licenseCode: 'X1' })).toMatchObject({ success: false, errorMsg: expect.stringContaining('不一致') })
  // This code belongs to another enterprise's merchant. The answer tells whom to contact, but with
  // name and number masked.
  const { licenseCode } = backend.demo.merchants.hengyue.details
  expect(await gu(createMerchant, { ...newApplication(), licenseCode }))
    .toMatchObject({ success: false, licenceNo: licenseCode, contactName: '王**', contactMobile: '138****0004' })
  // Neither the rejected calls nor the answered ones may leave a row behind.
  expect(await gu(getMerchants, { entId: open.entId })).toEqual(before)
})

test('an open merchant keeps its details until the change is signed and passed, and its locked ones for good', async () => {
  // Two of the wished values can change after a signature; loginName is locked and gets dropped
  // without failing the call.
  const wished = { ...open, regDetail: '新址 1 号', cardNo: '42', loginName: 'other', signUserInfo: signatoryOf(open) }
  await expect(gu(updateMerchant, { ...wished, signUserInfo: undefined })).rejects.toThrow('签约人')
  expect(await gu(updateMerchant, { ...wished, signUserInfo: { ...wished.signUserInfo, name: '别人' } })).toMatchObject({ success: false })
  // Sending the open merchant back as it is leaves nothing to sign, so no change is filed.
  expect(await gu(updateMerchant, { ...open, signUserInfo: signatoryOf(open) }), 'without a change').toMatchObject({ success: false })
  expect(await gu(updateMerchant, wished)).toEqual({ success: true, id: open.id })
  // The same wish is turned down now because the first change is still waiting.
  expect(await gu(updateMerchant, wished)).toMatchObject({ success: false })

  // The list starts with the latest change.
  const [newest] = await gu(getMerchantChanges, { id: open.id })
  const change = await gu(getMerchantChange, { id: newest!.id })
  // The signatory's number 13800000001 comes back as 138****0001, and changeModuleNo is a JSON
  // array kept as text.
  expect(change).toMatchObject({ auditStatus: 'P', changeModuleNo: '["1","5"]', cardNo: '42', signUserInfo: { phoneNoDesensitize: '138****0001' } })
  // Before the signature the matter has only the buttons to sign or to refuse, so there is no pass
  // to press.
  expect(() => play('启明储能（新能源）信息修改', '通过')).toThrow()
  play('启明储能（新能源）信息修改', '签约')
  // A signature alone moves the change on to the review; the merchant takes the new values with
  // the pass.
  expect(await gu(getMerchant, { id: open.id })).toEqual(open)
  play('启明储能（新能源）信息修改', '通过')
  expect(await gu(getMerchant, { id: open.id })).toMatchObject({ cardNo: '42', loginName: open.loginName })
})

test('a signing that nobody answers ends as refused', async () => {
  await gu(updateMerchant, { ...open, cardNo: '42', signUserInfo: signatoryOf(open) })
  // Ends the deadline at once instead of waiting for it. Its description contains the title of the
  // change, which is why the same words find it.
  playStandIn(backend, '到期事项', '启明储能（新能源）信息修改', '立即到期')
  expect((await gu(getMerchantChanges, { id: open.id }))[0]).toMatchObject({ auditStatus: 'C', auditErrorMsg: expect.stringContaining('7天') })
  expect(await gu(getMerchant, { id: open.id })).toEqual(open)
})

test('a failed merchant that the provider knows is signed for, and stays in its industry', async () => {
  const wang = await callAs(backend, '王启明')
  const failed = await wang(getMerchant, { id: backend.demo.merchants.failed.id })
  // Unlike the rejected application above, this merchant can't be sent in again without a
  // signatory.
  await expect(wang(updateMerchant, failed)).rejects.toThrow('签约人')
  // The industry of another merchant is sent along on purpose; the last assertion shows that it is
  // ignored.
  await wang(updateMerchant, { ...failed, industryId: open.industryId, signUserInfo: signatoryOf(failed) })
  play(failed.shortName, '拒签')
  expect(await wang(getMerchant, { id: failed.id })).toMatchObject({ auditStatus: 'C', industryId: failed.industryId })
})

test.each(['周雅宁', '王启明'])('%s, without the account tool of the enterprise, reads and writes nothing', async (name) => {
  const other = await callAs(backend, name)
  const { id, entId } = open
  const { draft, passedChange, hengyue } = backend.demo.merchants
  // Settling all calls keeps one rejection from hiding the others.
  const attempts = await Promise.allSettled([
    other(getMerchants, { entId }),
    other(getServedIndustries, { entId }),
    other(getMerchant, { id }),
    other(getMerchantChanges, { id }),
    other(getMerchantChange, { id: passedChange.id }),
    other(getBusinesses, { merchantId: id }),
    other(saveMerchantDraft, { ...open, id: draft.id, entId: hengyue.entId, requestId: 'a' }),
    other(createMerchant, newApplication()),
    other(updateMerchant, { ...open, signUserInfo: signatoryOf(open) }),
  ])
  // A call that succeeds maps to false, which matches no message, so a single open door fails the
  // test. The shared message also rules out a refusal for some other reason.
  expect(attempts.map(attempt => attempt.status === 'rejected' && attempt.reason.message)).toEqual(attempts.map(() => '您暂无账户管理工具使用权限'))
})

test('WeChat counts as a way to pay only when it is verified too', () => {
  const { api, demo: { merchants: { qiming, hengyue, underReview } } } = backend
  // The provider's pass is only half of it: isVerified is still unset, so T_JSAPI is missing for
  // the second merchant although its WeChat business has passed. The merchant under review has no
  // way to pay at all.
  play('启明储能（新能源）微信支付', '通过')
  expect([hengyue, qiming, underReview].map(({ entId, industryId }) => payMethodsOf(api, entId, industryId)))
    .toEqual([['T_JSAPI', 'A_NATIVE', 'ONLINE_PAY', 'LARGE_PAY'], ['ONLINE_PAY', 'LARGE_PAY'], []])
})
