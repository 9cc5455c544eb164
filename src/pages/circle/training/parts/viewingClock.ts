import type { TrainingCourse } from '@/api/training'

const requiredTime = 30_000

/** Measures how long a course stays open. Each opening is measured once, by the first `stop` after it. */
export function createViewingClock() {
  let opened: { course: TrainingCourse, time: number } | undefined

  return {
    start(course: TrainingCourse): void {
      opened = { course, time: Date.now() }
    },
    /** Forgets an opening whose file never showed. */
    cancel(): void {
      opened = undefined
    },
    /** Returns the course if this viewing has completed it. */
    stop(): TrainingCourse | undefined {
      const viewing = opened
      opened = undefined
      return viewing && !viewing.course.isPassed && Date.now() - viewing.time >= requiredTime ? viewing.course : undefined
    },
  }
}
