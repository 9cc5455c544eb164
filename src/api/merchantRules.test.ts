/*
 * Pins down the merchant rules at their edges: a signatory's age by the calendar day in China, and
 * which field values pass or fail their patterns.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { findFault } from '@/common/rules'
import { demandOf, findSignatoryFault, type DetailName } from './merchantRules'

// Puts the real clock back, so that the date set in one case doesn't leak into the next.
afterEach(() => { vi.useRealTimers() })

const age = '年龄需在18-80岁之间'

test.each([
  ['20070712', undefined],
  ['20070713', age],
  ['19440713', undefined],
  ['19440712', age],
  ['19900230', age],
  ['199A0101', age],
  ['1990011', '仅支持数字、字母或组合，长度18字符'],
])('just after midnight of 2025-07-12 in China, a signatory born on %s gets %s', (birthday, fault) => {
  // This is 00:05 on 12 July in China but still 11 July in UTC. 20250712 - 20070712 = 180000 gives
  // age 18, while a UTC date would give 17.
  vi.setSystemTime('2025-07-11T16:05:00Z')
  expect(findSignatoryFault({ name: '顾明远', certNo: `990101${birthday}001X`, mobileNo: '13800000001' })).toBe(fault)
})

test.each<[DetailName, accepted: string[], refused: string[]]>([
  ['regCapital', ['99999.99', '0.5'], ['100000', '1.234', '']],
  ['shortName', ['abc1', '启明储能'], ['12345', 'abc']],
  ['contactMobileNo', ['021-1234567', '13800000001'], ['16600000001', '0211234567']],
  ['contactEmail', ['a@b.cn'], ['a@b', 'a b@c.cn']],
  ['loginName', ['Admin_1'], ['admin-1']],
  ['branchCode', ['1'.repeat(20)], ['1'.repeat(21)]],
])('%s takes %j and refuses %j', (name, accepted, refused) => {
  const { required, rules } = demandOf(name, 3)
  // Only values with a fault survive the filter, so a wrongly refused value and a wrongly accepted
  // one both break the equality. `maxLength` isn't applied here: 21 digits fail `branchCode` by
  // its pattern.
  expect([...accepted, ...refused].filter(value => findFault(value, required, rules))).toEqual(refused)
})
