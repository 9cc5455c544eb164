import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createPageRecord, goBack, pageStack } from '@/platform/navigation'
import { keepTrying, retryOnPage } from './catchingUp'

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

test('a page\'s failed load is repeated once when the user is back from a page above', async () => {
  const [page, above] = [createPageRecord('pages/mine/mine', {}, {}), createPageRecord('pages/mine/mine', {}, {})]
  const load = vi.fn(async () => {})
  retryOnPage(page, load, () => true)
  pageStack.push(page, above)
  await vi.runAllTimersAsync()
  expect(load).not.toBeCalled()
  for (let visit = 0; visit < 2; visit++) {
    goBack()
    await vi.runAllTimersAsync()
    expect(load).toBeCalledTimes(1)
    pageStack.push(above)
  }
})
