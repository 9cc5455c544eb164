import type { Area } from '../core/area.ts'
import { seedTasks } from './seed.ts'
import { followContracts } from './stages.ts'
import { taskCalls } from './taskCalls.ts'

declare module '../core/area.ts' {
  interface Demo { tasks: ReturnType<typeof seedTasks> }
}

export const tasks: Area = {
  starts: [taskCalls, followContracts],
  seed: (api, demo) => { demo.tasks = seedTasks(api, demo) },
}
