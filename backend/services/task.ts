/*
 * Answers whether the user executes or checks a task, and shows the task to those people only.
 */
import { Refusal } from '../answers.ts'
import type { Api } from '../api.ts'

export function taskService(api: Api): void {
  const tasks = api.world.table('tasks')

  api.post('/zanth-contract/app/task/isExecutor/:id', ({ user, params }) => !!tasks.get(params.id)?.executorIds.includes(user.id))
  api.post('/zanth-contract/app/task/isChecker/:id', ({ user, params }) => !!tasks.get(params.id)?.checkerIds.includes(user.id))
  api.get('/zanth-contract/app/task/getById/:id', ({ user, params }) => {
    const task = tasks.get(params.id)
    // A missing task and someone else's task give the same refusal, so the answer doesn't reveal
    // which ids exist.
    if (!task || ![...task.executorIds, ...task.checkerIds].includes(user.id)) throw new Refusal('任务不存在')
    return task
  })
}
