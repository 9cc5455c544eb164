import { CheckStatus, CheckType } from '@/api/stage'
import { ExecuteStatus, TaskLevel, TaskType, type Task } from '@/api/task'

/** The words and colours of a task's codes, wherever it is shown. */

export const taskTypeNames: Record<TaskType, string> = { [TaskType.CONTRACT]: '合约任务', [TaskType.GROUP]: '组内任务', [TaskType.INTERNAL]: '内部任务' }

/** `colour` is the flag's, and `tint` lies over the top of the task's card. */
export const levelLooks: Record<TaskLevel, { name: string, colour: string, tint: string }> = {
  [TaskLevel.URGENT]: { name: '紧急', colour: 'text-danger', tint: 'bg-danger-soft' },
  [TaskLevel.HIGH]: { name: '较高', colour: 'text-warning', tint: 'bg-warning-soft' },
  [TaskLevel.NORMAL]: { name: '普通', colour: 'text-brand', tint: 'bg-brand-soft' },
  [TaskLevel.LOW]: { name: '较低', colour: 'text-hint', tint: 'bg-line' },
}
/** Lists show only the levels that ask for haste. */
export const isPressing = ({ taskLevel }: Task): boolean => taskLevel === TaskLevel.URGENT || taskLevel === TaskLevel.HIGH

export const executeLooks = {
  [ExecuteStatus.NOT_STARTED]: { name: '未开始', tone: 'plain' },
  [ExecuteStatus.UNDER_WAY]: { name: '执行中', tone: 'brand' },
  [ExecuteStatus.DONE]: { name: '已完成', tone: 'success' },
} as const

export const checkLooks = {
  [CheckStatus.NOT_BEGUN]: { name: '未验收', tone: 'plain', icon: 'ph-minus-circle-fill text-hint' },
  [CheckStatus.CHECKING]: { name: '验收中', tone: 'warning', icon: 'ph-clock-fill text-warning' },
  [CheckStatus.PASSED]: { name: '验收通过', tone: 'success', icon: 'ph-check-circle-fill text-success' },
  [CheckStatus.FAILED]: { name: '验收不通过', tone: 'danger', icon: 'ph-x-circle-fill text-danger' },
  [CheckStatus.REJECTED]: { name: '验收驳回', tone: 'danger', icon: 'ph-arrow-circle-left-fill text-danger' },
} as const

/** The modes as the pickers name them. The task's own pages have other words. */
export const modeNames: Record<CheckType, string> = {
  [CheckType.NOT_SET]: '请先添加验收成员',
  [CheckType.ANY]: '任意验收人通过',
  [CheckType.ALL]: '所有验收人通过',
  [CheckType.SINGLE]: '无需设置',
}

/** Confirming the checkers sets the mode anew, unless none is left. */
export function modeFor(checkerCount: number, former: CheckType): CheckType {
  if (!checkerCount) return former
  return checkerCount === 1 ? CheckType.SINGLE : CheckType.ALL
}

export const scoreNames = { score: '专业性：', attitude: '工作态度：', satisfaction: '满意度：' } as const
