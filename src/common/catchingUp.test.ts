import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { keepTrying } from './catchingUp'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  ['until it succeeds', 2, true, 3],
  ['not for ever', Infinity, true, 5],
  ['only while it is wanted', Infinity, false, 1],
])('a failed load is repeated %s', async (_, failures, isWanted, expectedTries) => {
  let tries = 0
  const load = () => ++tries > failures ? Promise.resolve() : Promise.reject({ code: 5000 })
  await keepTrying(load, () => isWanted)
  await vi.runAllTimersAsync()
  expect(tries).toBe(expectedTries)
})
