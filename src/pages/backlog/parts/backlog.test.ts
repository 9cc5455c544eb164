import { describe, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { TodoDirection, TodoStatus, type TodoDayGroup } from '@/api/todo'
import { sendCallsWith } from '@/common/call'
import { formatDate, formatTime } from '@/common/date'
import { getBadge } from './badge'
import { daysOfPage, turnPage } from './calendar'
import { useTodoDays } from './useTodoDays'

const now = Date.UTC(2026, 2, 10)

test.each([
  [TodoStatus.PENDING, 30, true, '2天后'],
  [TodoStatus.PENDING, 49, true, '3天后'],
  [TodoStatus.PENDING, 24.5, true, '24:30:00'],
  [TodoStatus.PENDING, 72, false, '72:00:00'],
  [TodoStatus.PENDING, -1, false, '已超时'],
  [TodoStatus.PENDING, undefined, true, undefined],
  [TodoStatus.DONE, -1, true, '已完成'],
])('a to-do in state %i that is due in %s hours', (status, hours, countsDays, text) => {
  const expTime = hours === undefined ? undefined : formatTime(now + hours * 3600_000)
  expect(getBadge({ status, expTime }, now, countsDays)?.text).toBe(text)
})

test.each([
  ['2026-02-14', 'month', '2026-02-01', 28],
  ['2026-01-31', 'month', '2025-12-28', 35],
  ['2026-05-01', 'month', '2026-04-26', 42],
  ['2026-01-01', 'week', '2025-12-28', 7],
] as const)('the page of %s as a %s begins on %s', (day, mode, first, count) => {
  const days = daysOfPage(day, mode)
  expect([days[0], days.length]).toEqual([first, count])
})

test.each([
  ['2025-01-31', 'month', 1, '2025-02-01'],
  ['2025-03-01', 'week', 1, '2025-03-02'],
  ['2024-04-15', 'month', -1, '2024-03-01'],
  ['2024-03-15', 'month', -1, undefined],
  ['2026-02-15', 'month', 1, undefined],
  ['2026-02-25', 'week', 1, undefined],
] as const)('in March 2025, %s turned by a %s of %i', (day, mode, direction, turned) => {
  expect(turnPage(day, mode, direction, '2025-03-10')).toBe(turned)
})

describe('the days of the list', () => {
  const { EARLIER, LATER } = TodoDirection
  const today = formatDate(Date.now())

  function open(status: TodoStatus | null = null) {
    const asked: { current: number, answer: (...days: string[]) => void, fail: () => void }[] = []
    sendCallsWith(({ data }) => new Promise((resolve, reject) => asked.push({
      current: (data as { current: number }).current,
      answer: (...days) => resolve({ data: days.map((expDate): TodoDayGroup => ({ expDate, weekday: '', taskList: [] })) }),
      fail: () => reject({ code: 5000 }),
    })))
    const list = effectScope().run(() => useTodoDays({ spaceId: null, categoryId: null, status }))!
    const settle = async (loading: Promise<void>, ...days: string[]) => {
      asked.at(-1)!.answer(...days)
      await loading
    }
    return { ...list, asked, settle, shown: () => list.days.value.map(day => day.expDate) }
  }

  test('a page that failed is asked for again, and a reload opens both ends anew', async () => {
    const { reload, loadMore, asked, settle, shown } = open()
    await settle(reload(), '2099-01-01')
    const failing = loadMore(EARLIER)
    asked.at(-1)!.fail()
    await failing
    await settle(loadMore(EARLIER), '2020-01-01')
    await settle(loadMore(LATER))
    expect(shown()).toEqual(['2020-01-01', today, '2099-01-01'])

    await settle(reload(), today)
    await settle(loadMore(EARLIER), '2020-01-01')
    await settle(loadMore(LATER), '2099-01-02')
    expect(asked.map(({ current }) => current)).toEqual([1, 1, 1, 2, 1, 1, 2])
    expect(shown()).toEqual(['2020-01-01', today, '2099-01-02'])
  })

  test('what is overdue comes with the days before today', async () => {
    const { reload, asked, shown } = open(TodoStatus.OVERDUE)
    const loading = reload()
    asked[0]!.answer()
    asked[1]!.answer('2020-01-01')
    await loading
    expect(shown()).toEqual(['2020-01-01', today])
  })

  test('the answer to an older filter is dropped', async () => {
    const { restart, asked, settle, shown, loading } = open()
    const older = restart()
    await settle(restart(), '2099-01-02')
    asked[0]!.answer('2099-01-01')
    await older
    await vi.waitFor(() => expect(loading.value).toBeUndefined())
    expect(shown()).toEqual([today, '2099-01-02'])
  })
})
