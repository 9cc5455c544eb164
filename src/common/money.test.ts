import { expect, test } from 'vitest'
import { calcUnit, formatMoney, percentOf, readMoney, sumMoney } from './money'

test.each([
  [1234567.891, '1,234,567.89'],
  [1.005, '1.01'],
  ['999.995', '1,000.00'],
  ['90071992547409931.1', '90,071,992,547,409,931.10'],
  [-1234.5, '-1,234.50'],
  [-0.001, '0.00'],
  [null, '0.00'],
  ['abc', '-'],
])('%s is written as %s', (amount, text) => {
  expect(formatMoney(amount)).toBe(text)
})

test.each(['', '.', '1.2.3', '0x10', '1e3', 'abc', Number.NaN, Infinity])('%s is no amount', (junk) => {
  expect(readMoney(junk)).toBeUndefined()
  expect(formatMoney(junk, '-')).toBe('-')
})

test('sums and shares are exact', () => {
  expect(sumMoney([0.1, '0.2', undefined]).toNumber()).toBe(0.3)
  expect([percentOf(2, 3), percentOf(1, 800), percentOf(5, 0), percentOf(5, -10), percentOf(undefined, 100)]).toEqual([66.67, 0.13, 0, 0, 0])
})

test('the unit follows the digits of the whole part', () => {
  expect([999.99, 1000, '386400.00', 1e11, 1e12].map(calcUnit)).toEqual(['', '千', '十万', '千亿', ''])
})
