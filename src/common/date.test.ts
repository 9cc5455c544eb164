import { afterEach, expect, test, vi } from 'vitest'
import { formatTime, getPostTimeText, readTime } from './date'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
})

test.each([
  ['2025-07-12 18:00', '2025-07-12 08:05:30', '08:05'],
  ['2025-07-12 00:10', '2025-07-11 23:59:59', '昨天'],
  ['2025-07-12 18:00', '2025-07-10 18:00', '07-10'],
  ['2025-01-01 09:00', '2024-12-31 09:00', '昨天'],
  ['2025-01-02 09:00', '2024-12-31 09:00', '2024-12-31'],
  ['2025-07-12 18:00', Date.parse('2025-07-12T01:00Z'), '09:00'],
  ['2025-07-12 18:00', 0, ''],
  ['2025-07-12 18:00', 'soon', ''],
])('at %s a list shows %s as "%s"', (now, time, text) => {
  vi.setSystemTime(readTime(now)!)
  expect(getPostTimeText(time)).toBe(text)
})

test.each(['Asia/Tokyo', 'America/New_York'])('a phone in %s reads and writes Chinese time', (zone) => {
  vi.stubEnv('TZ', zone)
  // At this hour of that night, New York's clocks skip an hour.
  const moment = Date.parse('2025-03-09T02:30:00+08:00')
  const spellings = ['2025-03-09 02:30:00', '2025-03-09 02:30', '2025/03/09 02:30', '2025-03-08T18:30:00.000Z', String(moment)]
  expect(spellings.map(readTime)).toEqual(spellings.map(() => moment))
  expect(formatTime(moment)).toBe('2025-03-09 02:30:00')
  expect([readTime('长期'), readTime(''), formatTime(undefined)]).toEqual([undefined, undefined, ''])
})
