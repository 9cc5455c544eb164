import { afterEach, expect, test, vi } from 'vitest'
import type { TrainingCourse } from '@/api/training'
import { createViewingClock } from './viewingClock'

afterEach(() => vi.useRealTimers())

test.each([[29_999, 0, false], [30_000, 0, true], [30_000, 1, false]] as const)('a course open for %i ms (done before: %i)', (time, isPassed, isCompleted) => {
  vi.useFakeTimers()
  const clock = createViewingClock()
  clock.start({ isPassed } as TrainingCourse)
  vi.advanceTimersByTime(time - 1)
  expect(clock.stop(true)).toBeUndefined()
  vi.advanceTimersByTime(1)
  expect(!!clock.stop()).toBe(isCompleted)

  vi.advanceTimersByTime(60_000)
  expect(clock.stop()).toBeUndefined()
})
