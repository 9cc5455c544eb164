/*
 * Follows Alipay's real-name application from the stored merchant data to the request body, and
 * checks the page links, banner texts and code pictures around it. The draft tests work through
 * `startDraft`, change fields by way of `fieldOf` or `chooseContact`, and read the outcome from
 * `toBody`. Fields show masked values while the body carries the full ones, which is why both
 * sides are compared.
 */
import { expect, test } from 'vitest'
import { RealNameState } from '@/api/realName'
import { alipayTakesProof, findAlipayRealNameFault } from '@/api/realNameRules'
import { formatDate } from '@/common/date'
import { toCodePicture } from '@/components/merchant/real-name/confirmation'
import { chooseContact, fieldOf } from '@/components/merchant/real-name/draft'
import { startDraft, toBody, type KnownMerchant } from './alipayRealNameDraft'
import { alipayHubOf, bannerOf } from './alipayRealNameStates'

/**
 * The contact and the legal representative are different people, so the tests can tell whose data
 * was used.
 */
const merchant: KnownMerchant = { legalName: '顾明远', legalCertNo: '990101198203120011', contactName: '周雅宁', contactMobileNo: '021-1234567' }

// A real end date wins over the validity type: row four has type '1' like the two rows before it,
// yet is sent as 20400102. The year 9999 counts as open-ended. In the last row a start in 2090
// lies in the future and is replaced by today's date.
test.each<[KnownMerchant, string, string]>([
  [{ licenseBeginDate: '2018-04-16', licenseEndDate: '长期', licenseValidityType: '0' }, '20180416', '长期'],
  [{ licenseEndDate: '', licenseValidityType: '1' }, '', '长期'],
  [{ licenseEndDate: '9999-12-31', licenseValidityType: '1' }, '', '长期'],
  [{ effectTime: '20180416', licenseEndDate: '2040-01-02', licenseValidityType: '1' }, '20180416', '20400102'],
  [{ licenseBeginDate: '2090-01-01', licenseEndDate: '不详' }, formatDate(Date.now()).replaceAll('-', ''), ''],
])('the licence %o is sent as %s to %s', (licence, effectTime, expireTime) => {
  expect(toBody(startDraft(licence))).toMatchObject({ effectTime, expireTime })
})

test('an untouched mask keeps its value, an edited one is emptied, and typed text replaces it', () => {
  const draft = startDraft(merchant)
  const mobile = fieldOf(draft, 'mobile')
  // The mask keeps the first three and last four characters. The stored number is a landline, so
  // it is refused as a mobile number although nobody edited it.
  expect([mobile.value, findAlipayRealNameFault(toBody(draft))]).toEqual(['021****4567', '请输入正确的手机号'])
  // Deleting one character from the mask leaves neither the stored number nor a new one, so the
  // field must not keep the fragment.
  mobile.value = '021****456'
  expect(mobile.value).toBe('')
  mobile.value = '19900000001'
  // The identity number was never edited, so the body still carries it in full.
  expect(toBody(draft)).toMatchObject({ mobile: '19900000001', idCardNumber: merchant.legalCertNo })
  expect(findAlipayRealNameFault(toBody(draft))).toBeUndefined()
})

test('an edit keeps the stored number of an agent, and a change of the contact never keeps the other person\'s', () => {
  const draft = startDraft(merchant, { contactType: 'SUPER', name: '别人', idCardNumber: '990101199006180022' })
  // The name comes from the merchant's current contact even though the stored application names
  // someone else, while the identity number comes from that application.
  expect(toBody(draft)).toMatchObject({ name: '周雅宁', idCardNumber: '990101199006180022' })
  chooseContact(draft, 'LEGAL')
  expect(toBody(draft)).toMatchObject({ name: '顾明远', idCardNumber: merchant.legalCertNo })
  // Switching back restores the contact's name from the merchant data, but the agent's identity
  // number was dropped by the first switch and has to be typed again.
  chooseContact(draft, 'SUPER')
  expect([fieldOf(draft, 'name').value, fieldOf(draft, 'idCardNumber').value]).toEqual(['周**', ''])
})

// The enterprise type alone can be enough for the offer, and an unknown type gets none.
test.each<[KnownMerchant, boolean]>([[{ entType: 4 }, true], [{ entType: 7, entTypeName: '事业单位' }, true], [{}, false]])('%o is offered the proof letter: %s', (known, isOffered) => {
  expect(alipayTakesProof(startDraft(known).values)).toBe(isOffered)
})

// Only the rejected application passes its `realNameId` on, here 9; the other links carry just the
// business id 5.
test.each([
  [RealNameState.NOT_APPLIED, 'alipayRealName?businessId=5'],
  [RealNameState.REJECTED, 'alipayRealName?businessId=5&realNameId=9'],
  [RealNameState.VERIFY_SUB_MERCHANT, 'alipayPassedVerify?businessId=5'],
  [RealNameState.FROZEN, 'alipayRealNameDetail?businessId=5'],
])('the hub leads from %s to %s', (auditStatus, link) => {
  const { realName } = alipayHubOf({ merchantId: 1, industryId: 2 }, { id: 5, auditStatus: 'Y' }, { id: 9, auditStatus })
  // Comparing the last path segment leaves the pages' folder out of the test.
  expect(realName.link!.split('/').at(-1)).toBe(link)
})

// Reasons are split at both kinds of semicolon and at line breaks, then trimmed, and blank parts
// are dropped. A lone separator therefore leaves no reason, and the standard sentence appears.
// States other than rejected are named on a line of their own, and the cast brings in a state the
// enum doesn't know.
test.each([
  [RealNameState.REJECTED, ' 甲； 乙\n丙; ', '甲\n乙\n丙'],
  [RealNameState.REJECTED, '；', '审核未通过，请根据驳回原因修改资料后重新提交。'],
  [RealNameState.FROZEN, '异常', '当前状态：已冻结\n异常'],
  ['NEW' as RealNameState, '', '当前状态：未知'],
])('the banner of %s with the reason %j', (auditStatus, applyReason, text) => {
  expect(bannerOf({ id: 9, auditStatus, applyReason }).text).toBe(text)
})

// Bare base64 is taken as a PNG, whereas a complete data URL keeps its own type and a web address
// is passed through.
test.each([
  [{ qrCode: 'AAAA' }, 'data:image/png;base64,AAAA'],
  [{ qrCode: 'data:image/gif;base64,AAAA' }, 'data:image/gif;base64,AAAA'],
  [{ qrCodeUrl: 'https://example.com/code.png' }, 'https://example.com/code.png'],
])('the code %o is shown as %s', async (record, picture) => {
  expect(await toCodePicture(record)).toBe(picture)
})
