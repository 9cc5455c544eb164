/*
 * Pins the exact message that each receiving-business check returns, or undefined for valid input.
 * Each table row runs as its own test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { findAlipayBusinessFault, findBusinessSignatoryFault, findEBankFault, findWechatBusinessFault } from './receivingRules'

// The signatory test fakes the clock; without this, later tests would keep the frozen date.
afterEach(() => { vi.useRealTimers() })

const age = '年龄需在18-80岁之间'
const phone = '手机号码格式错误，请重新输入'

// Both age limits are inclusive and turn on the birthday: born 2007-07-12 is 18 that day,
// 2007-07-13 still 17; 1944-07-13 is still 80, 1944-07-12 already 81. Fifteen digits get "19" in
// front, so 050101 means 1905.
test.each([
  [{ name: '', certNo: '' }, '请输入姓名'],
  [{ certNo: '' }, '身份证格式不正确'],
  [{ certNo: '31010119800101001A' }, '身份证格式不正确'],
  [{ certNo: '31010119800101001x' }, undefined],
  [{ certNo: '310101800101001' }, undefined],
  [{ certNo: '310101050101001' }, age],
  [{ certNo: '310101198013010011' }, '出生日期无效'],
  [{ certNo: '310101198102290011' }, '出生日期无效'],
  [{ certNo: '310101200707120011' }, undefined],
  [{ certNo: '310101200707130011' }, age],
  [{ certNo: '310101194407130011' }, undefined],
  [{ certNo: '310101194407120011' }, age],
  [{ mobileNo: '' }, phone],
  [{ mobileNo: '19900000001' }, phone],
  [{ mobileNo: '021-6000001' }, undefined],
])('on 12 July 2025 a signatory with %o gets %s', (changed, fault) => {
  vi.useFakeTimers({ now: Date.parse('2025-07-12T12:00:00+08:00') })
  // The base signatory is valid, so a fault comes from the changed field.
  expect(findBusinessSignatoryFault({ name: '周雅宁', certNo: '310101198001010011', mobileNo: '13800000002', ...changed })).toBe(fault)
})

const unfilled = [{ fileCode: 'A', fileName: '合同' }]
const several = '您的商户业务类型、线上业务类型及补充资料存在未完善的信息，请及时完善'

// Without an online type the files count as missing too, so the last row has two faults and gets
// the combined message.
test.each([
  ['01', 'GOODS', [], undefined],
  ['01', 'GOODS', unfilled, '请上传补充资料'],
  ['', 'GOODS', [], '请选择商户业务类型'],
  ['', 'GOODS', unfilled, several],
  ['01', '', [], several],
])('e-bank with the types "%s" and "%s" and the files %j gets %s', (merBusType, onlineBusiType, mccfile, fault) => {
  expect(findEBankFault({ merBusType, onlineBusiType, mccfile })).toBe(fault)
})

// WeChat counts the raw length, Alipay the trimmed one: three characters and a space make 4 and 3.
test.each([
  ['启明储', '商户简称仅支持4-64字符', '商户简称仅支持4-20字符'],
  ['启明储 ', undefined, '商户简称仅支持4-20字符'],
  ['    ', '商户简称仅支持4-64字符', '商户简称仅支持4-20字符'],
  ['启'.repeat(21), undefined, '商户简称不能超过20字符'],
])('the short name "%s" gets %s from WeChat and %s from Alipay', (shortName, wechat, alipay) => {
  expect([findWechatBusinessFault({ shortName, mcc: '', entType: 3 }), findAlipayBusinessFault(shortName)]).toEqual([wechat, alipay])
})
