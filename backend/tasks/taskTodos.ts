import { NoticeStatus } from '@/api/notice'
import { CheckStatus } from '@/api/stage'
import { isWithExecutors } from '@/api/task'
import { readTime } from '@/common/date'
import type { Api } from '../core/api.ts'
import { endMatter, updateMatter } from '../notices/notices.ts'
import { raiseTodo } from '../notices/todos.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { TaskRow } from './records.ts'

function findAwaitedCheckers(task: TaskRow): number[] {
  const isReady = isWithExecutors(task) && task.progress === 100
  return task.checkers.filter(({ checkStatus }) => isReady || checkStatus === CheckStatus.CHECKING).map(({ userId }) => userId)
}

/**
 * Brings a task's to-dos into line with it, after every change. Those of people who are no longer awaited go,
 * so whoever has done his part must have been settled before.
 */
export function alignTodos(api: Api, task: TaskRow): void {
  const { id, taskName, taskLevel, taskType, contractId } = task
  const matter = { expTime: readTime(task.endTime), contentData: { id, taskLevel, taskType, contractId } }
  const executorIds = isWithExecutors(task) && task.progress < 100 ? task.executorIds : []
  const duty = task.checkStatus === CheckStatus.REJECTED ? '被驳回，请继续执行' : '由您执行'
  const asked = [
    { code: 'TSEXP' as const, userIds: executorIds, title: '任务待处理', content: `任务「${taskName}」${duty}` },
    { code: 'TSIVP' as const, userIds: findAwaitedCheckers(task), title: '任务待验收', content: `任务「${taskName}」已完成，请验收` },
  ]

  const open = api.world.table('todos').filter(todo => todo.businessGroup === id && !todo.isDone)
  for (const todo of open) {
    const { userId, code } = todo
    const request = asked.find(wanted => wanted.code === code && wanted.userIds.includes(userId))
    // The text names the task, which may have been renamed.
    if (request) todo.content = request.content
    else endMatter(api, id, NoticeStatus.VOID, { userId, code })
  }
  updateMatter(api, id, matter)
  const { spaceId } = new Spaces(api).getNode(task.nodeId)
  for (const todo of asked) raiseTodo(api, { ...todo, ...matter, spaceId, businessGroup: id })
}
