/*
 * Words a task's period and its remaining or overdue days for display.
 */
import type { Span } from '@/api/stage'
import type { Task } from '@/api/task'

export const timeText = ({ startTime, endTime }: Span): string => startTime || endTime ? `${startTime ?? ''} - ${endTime ?? ''}` : '未设置'

export function remainderText({ isOverdue, overdueDays = 0, totalDays, executeDays = 0 }: Task): string {
  // With `totalDays` 10 and `executeDays` 4 it says 6 days remain.
  return isOverdue ? `(逾期${overdueDays}天)` : `(剩余${totalDays - executeDays}天)`
}
