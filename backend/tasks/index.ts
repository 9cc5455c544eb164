import type { Area } from '../core/area.ts'
import { acceptanceCalls } from './acceptanceCalls.ts'
import { boardCalls } from './boardCalls.ts'
import { followContracts, followMembers } from './following.ts'
import { groupCalls } from './groupCalls.ts'
import { seedTasks } from './seed.ts'
import { stageCalls } from './stageCalls.ts'
import { contractTaskCalls, taskCalls } from './taskCalls.ts'
import { workCalls } from './workCalls.ts'

declare module '../core/area.ts' {
  interface Demo { tasks: ReturnType<typeof seedTasks> }
}

export const tasks: Area = {
  starts: [stageCalls, taskCalls, contractTaskCalls, workCalls, acceptanceCalls, boardCalls, groupCalls, followContracts, followMembers],
  seed: (api, demo) => { demo.tasks = seedTasks(api, demo) },
}
