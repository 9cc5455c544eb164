import { expect, test } from 'vitest'
import { formatPercent } from './formatPercent'

test.each([[0.125, 0, 13], [0.285, 0, 29], [2 / 3, 0, 67], [1 / 3, 2, 33.33], [undefined, 0, 0]])('%s with %i decimals is %d per cent', (rate, decimals, percent) => {
  expect(formatPercent(rate, decimals)).toBe(percent)
})
