import type { TrainingCourse } from '@/api/training'

const requiredTime = 30_000

/** Measures how long a course stays open. Each opening is measured once. */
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
    /** Returns the course if this viewing has completed it. If the file is still open, a shorter viewing goes on. */
    stop(isStillOpen = false): TrainingCourse | undefined {
      const viewing = opened
      const isLongEnough = !!viewing && Date.now() - viewing.time >= requiredTime
      if (isLongEnough || !isStillOpen) opened = undefined
      return isLongEnough && !viewing.course.isPassed ? viewing.course : undefined
    },
  }
}
