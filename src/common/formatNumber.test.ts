import { expect, test } from 'vitest'
import { formatNumber } from './formatNumber'

test.each([[0, '0'], [999, '999'], [1000, '1.0k'], [9999, '10.0k'], [10000, '1.0w'], [123456, '12.3w']])('%i reads %s', (count, text) => {
  expect(formatNumber(count)).toBe(text)
})
