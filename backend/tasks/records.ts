import type { Task } from '@/api/task'

declare module '../core/world.ts' {
  interface Tables {
    tasks: TaskRow
  }
}

/** Work that a contract asks of some people and that others accept. */
export interface TaskRow extends Task { name: string, contractId: number, executorIds: number[], checkerIds: number[] }
