import type { Api } from '../core/api.ts'
import type { Demo } from '../core/area.ts'
import { happened } from '../core/happened.ts'
import { raiseTodo } from '../notices/todos.ts'

const day = 24 * 3600_000

/** One task that 顾明远 has to carry out and is late with, and one that he has to check. */
export function seedTasks(api: Api, { users: { gu, zhou }, spaces, contracts }: Demo) {
  const tasks = api.world.table('tasks')
  const contractId = contracts.purchase.id
  const sampling = tasks.add({ name: '编制电芯抽检方案', contractId, executorIds: [gu.id], checkerIds: [zhou.id], editStatus: 1, checkStatus: 0 })
  const inspection = tasks.add({ name: '首批电芯到货检验', contractId, executorIds: [zhou.id], checkerIds: [gu.id], editStatus: 1, checkStatus: 1 })

  const askGu = ({ id }: { id: number }, daysLeft: number) => ({
    userIds: [gu.id],
    spaceId: spaces.storage.space.id,
    businessGroup: id,
    expTime: Date.now() + daysLeft * day,
    contentData: { id, taskLevel: 3, taskType: 1, contractId },
  })
  happened(24 * 8, () => raiseTodo(api, { ...askGu(sampling, 7), code: 'TSEXP', title: '任务待处理', content: `周雅宁把任务「${sampling.name}」交给您` }))
  happened(5, () => raiseTodo(api, { ...askGu(inspection, 2), code: 'TSIVP', title: '任务待验收', content: `周雅宁提交了任务「${inspection.name}」，请验收` }))
  return { sampling, inspection }
}
