import { getTask, isTaskChecker, isTaskExecutor } from '@/api/task'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'

export function taskCalls(api: Api): void {
  const tasks = api.world.table('tasks')

  api.answer(isTaskExecutor, { id: read.id }, (user, { id }) => !!tasks.get(id)?.executorIds.includes(user.id))
  api.answer(isTaskChecker, { id: read.id }, (user, { id }) => !!tasks.get(id)?.checkerIds.includes(user.id))
  api.answer(getTask, { id: read.id }, (user, { id }) => {
    const task = tasks.get(id)
    if (!task || ![...task.executorIds, ...task.checkerIds].includes(user.id)) throw new Refusal('任务不存在')
    return task
  })
}
