import { expect, test, vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import { createPageRecord, goBack, pageKey, pageStack, showPage } from '@/platform/navigation'
import { useAction } from './useAction'

/** Two pages, one over the other, and how often each has been asked to load. The action belongs to the upper one. */
function open<Args extends unknown[]>(run: (...args: Args) => unknown) {
  const pages = [1, 2].map(() => createPageRecord('pages/home/index', {}, {}))
  const loads = pages.map(page => vi.fn(() => void page))
  pages.forEach((page, i) => page.hooks.show.add(loads[i]!))
  pageStack.splice(0, pageStack.length, ...pages)
  showPage(pages[1]!)
  const app = createApp({}).provide(pageKey, pages[1]!)
  const use = <Args extends unknown[]>(run: (...args: Args) => unknown) => app.runWithContext(() => effectScope().run(() => useAction(run)))!
  return { action: use(run), use, countLoads: () => loads.map(load => load.mock.calls.length) }
}

// By the real clock, the answers could change places on a busy machine.
vi.useFakeTimers({ shouldAdvanceTime: true })
const answer = (delay = 5) => new Promise(resolve => setTimeout(resolve, delay))

test.each([
  ['after a success nothing loads again by itself', () => answer(), [0, 1]],
  ['after a refusal the page loads again', () => answer().then(() => Promise.reject({ code: 5000 })), [0, 2]],
  ['an action that goes back itself leaves the page below as it has loaded', () => answer().then(() => goBack()), [1, 1]],
  ['whoever goes back before the answer sees what has come of it', () => {
    goBack()
    return answer()
  }, [2, 1]],
])('%s', async (_, run, expected) => {
  const { action, countLoads } = open(run)
  await action.run()
  expect(countLoads()).toEqual(expected)
})

test('a second tap is a repeat if it means the same, waits if it means something else, and goes out at once for another row', async () => {
  const log: unknown[] = []
  const { action } = open(async (row: { id: number }, isTop: boolean) => {
    log.push(`${row.id} ${isTop} begins`)
    await answer(row.id * 10)
    log.push(`${row.id} ${isTop} ends`)
  })
  const taps: [number, boolean][] = [[2, true], [2, true], [2, false], [1, true]]
  await Promise.all(taps.map(([id, isTop]) => action.run({ id }, isTop)))
  await expect.poll(() => action.isRunning).toBe(false)
  expect(log).toEqual(['2 true begins', '1 true begins', '1 true ends', '2 true ends', '2 false begins', '2 false ends'])
})

test('after a check only what was tapped last is asked about, also if that tap was a repeat or began another action', async () => {
  const asked: number[] = []
  const { action: left } = open(() => answer())
  const { action, use } = open(async (row: { id: number }): Promise<void> => {
    await answer(row.id * 10)
    if (action.isLast(row)) asked.push(row.id)
  })
  await Promise.all([2, 1, 2].map(id => action.run({ id })))
  await expect.poll(() => action.isRunning).toBe(false)
  expect(asked).toEqual([2])
  await Promise.all([action, use((row: { id: number }) => answer(row.id))].map(each => each.run({ id: 1 })))
  expect(asked).toEqual([2])
  // What a page that the user has left does by itself is no tap.
  await Promise.all([action.run({ id: 1 }), left.run()])
  expect(asked).toEqual([2, 1])
})

test('records that hold the same are a repeat, but not with another call in them', async () => {
  const [invite, withdraw] = [vi.fn(() => answer()), vi.fn(() => answer())]
  const { action } = open(({ send }: { send: () => unknown, names: string[] }) => send())
  await Promise.all([invite, invite, withdraw].map(send => action.run({ send, names: ['林嘉树'] })))
  expect([invite, withdraw].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
})

test('once an action has led to another page, a tap that was waiting does nothing', async () => {
  const send = vi.fn(async (_choice: string) => {
    await answer()
    goBack()
  })
  const { action } = open(send)
  await Promise.all(['right', 'wrong'].map(choice => action.run(choice)))
  expect(send.mock.calls).toEqual([['right']])
})
