/*
 * Checks two pure helpers of the personal centre at their limits: the tap counter, with times
 * passed in rather than read from a clock, and the crop square.
 */
import { expect, test } from 'vitest'
import { keepInside } from './crop'
import { createTapCounter } from './tapCounter'

// The period includes its limit: at 2000 the tap at 0 still counts, at 2001 it is dropped. At 2500
// the taps at 1000, 2001 and 2500 make three again.
test.each([
  [[0, 1000, 2000], true],
  [[0, 1000, 2001], false],
  [[0, 1000, 2001, 2500], true],
])('taps at %j reach the hidden switch: %s', (times, isReached) => {
  // One counter serves a whole row, since it remembers earlier taps. Only the answer to the last
  // tap is compared.
  expect(times.map(createTapCounter(3, 2000)).at(-1)).toBe(isReached)
})

test.each([
  ['slides along the longer side only', { x: 250, y: 0, zoom: 1 }, { x: 250, y: 100, zoom: 1 }],
  ['stops at the edge', { x: 999, y: 999, zoom: 2 }, { x: 350, y: 150, zoom: 2 }],
  ['is never larger than the picture', { x: 0, y: 0, zoom: 0.2 }, { x: 100, y: 100, zoom: 1 }],
])('the crop %s', (_name, wanted, kept) => {
  // The picture is 400 by 200, so at zoom 1 half a side is 100: y can only be 100, x runs from 100
  // to 300. At zoom 2 the half is 50, which gives the corner 350, 150.
  expect(keepInside({ width: 400, height: 200 }, wanted)).toEqual(kept)
})
