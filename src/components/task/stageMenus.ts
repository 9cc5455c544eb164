import { CheckStatus, type Stage } from '@/api/stage'

export const stageActionNames = {
  createTask: '新建任务',
  checkAcceptDetail: '验收记录',
  checkStageDetail: '阶段详情',
  acceptanceStage: '验收阶段',
  acceptanceDetails: '验收详情',
  editStage: '编辑阶段',
  deleteStage: '删除阶段',
  insertBefore: '在此前插入新阶段',
  insertAfter: '在此后插入新阶段',
}
export type StageAction = keyof typeof stageActionNames

/** Where a board stands: on a contract's task list, on a task group's, or on the group's own page in its tool. */
export type BoardSource = 'contract' | 'proInternal' | 'stage'

const internalMenu: StageAction[] = ['createTask', 'acceptanceStage', 'acceptanceDetails']
const menus: Record<BoardSource, StageAction[]> = {
  contract: ['createTask', 'checkAcceptDetail', 'checkStageDetail'],
  proInternal: internalMenu,
  stage: [...internalMenu, 'editStage', 'deleteStage', 'insertBefore', 'insertAfter'],
}

/** An accepted stage of a task group takes no more tasks and no second acceptance. */
export function menuOf(source: BoardSource, { checkStatus }: Pick<Stage, 'checkStatus'>): StageAction[] {
  const isClosed = source !== 'contract' && checkStatus === CheckStatus.PASSED
  if (!isClosed) return menus[source]
  return menus[source].filter(action => action !== 'createTask' && action !== 'acceptanceStage')
}
