import { expect, test } from 'vitest'
import { getSegmentOffset } from './ring'

test.each([[0, 300], [20, 300], [35, 150], [50, 0], [90, 0]])('at %i per cent a segment from 20 to 50 hides %i of 300', (progress, offset) => {
  expect(getSegmentOffset({ start: 20, value: 30, color: 'red' }, progress, 300)).toBe(offset)
})
