import type { Stage } from '@/api/stage'
import type { Task } from '@/api/task'

declare module '../core/world.ts' {
  interface Tables {
    stages: StageRow
    tasks: TaskRow
  }
}

export interface StageRow extends Pick<Stage, 'id' | 'stageName' | 'startTime' | 'endTime' | 'checkStatus' | 'editStatus'> { contractId: number }

/** Work that a contract asks of some people and that others accept. */
export interface TaskRow extends Task { name: string, contractId: number, executorIds: number[], checkerIds: number[] }
