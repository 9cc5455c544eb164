import { afterEach, expect, test, vi } from 'vitest'
import { getPostTimeText } from './date'

afterEach(() => { vi.useRealTimers() })

test.each([
  ['2025-07-12 18:00', '2025-07-12 08:05:30', '08:05'],
  ['2025-07-12 00:10', '2025-07-11 23:59:59', '昨天'],
  ['2025-07-12 18:00', '2025-07-10 18:00', '07-10'],
  ['2025-01-01 09:00', '2024-12-31 09:00', '昨天'],
  ['2025-01-02 09:00', '2024-12-31 09:00', '2024-12-31'],
  ['2025-07-12 18:00', new Date('2025-07-12T09:00').getTime(), '09:00'],
  ['2025-07-12 18:00', 0, ''],
  ['2025-07-12 18:00', 'soon', ''],
])('at %s a list shows %s as "%s"', (now, time, text) => {
  vi.setSystemTime(new Date(now))
  expect(getPostTimeText(time)).toBe(text)
})
