import { CheckStatus, EditStatus, StageStatus, type Stage } from '@/api/stage'
import { readTime, type Time } from '@/common/date'
import type { Api } from '../core/api.ts'
import type { StageRow } from './records.ts'

const DAY = 24 * 3600_000

export const stagesOf = ({ world }: Api, contractId: number): StageRow[] => world.table('stages').filter(stage => stage.contractId === contractId)

/** The days of a period, and how many of them have begun. Both are 0 while a time is missing. */
export function countDays(start: Time, end: Time): { all: number, passed: number } {
  const [from, to] = [readTime(start), readTime(end)]
  if (!from || !to || to < from) return { all: 0, passed: 0 }
  const all = Math.ceil((to - from) / DAY)
  return { all, passed: Math.min(all, Math.max(0, Math.ceil((Date.now() - from) / DAY))) }
}

export function statusOfStage({ checkStatus, endTime }: StageRow): StageStatus {
  if (checkStatus === CheckStatus.PASSED) return StageStatus.FINISHED
  return (readTime(endTime) ?? Infinity) < Date.now() ? StageStatus.OVERDUE : StageStatus.UNDER_WAY
}

export function toStage(stage: StageRow): Stage {
  const { all, passed } = countDays(stage.startTime, stage.endTime)
  return { ...stage, executeDays: passed, totalDays: all, stageStatus: statusOfStage(stage) }
}

/** Adds a stage at the end of a contract's draft. In an amendment it is marked as added. */
export function addStage({ world }: Api, contract: { id: number, isSigned: boolean }, fields: Pick<StageRow, 'stageName' | 'startTime' | 'endTime'>): StageRow {
  const editStatus = contract.isSigned ? EditStatus.ADDED : EditStatus.DRAFT
  return world.table('stages').add({ ...fields, contractId: contract.id, checkStatus: CheckStatus.NOT_BEGUN, editStatus })
}

/** A signature releases a contract's stages and tasks, and makes true what an amendment has marked. */
export function followContracts({ world, events }: Api): void {
  const tables = [world.table('stages'), world.table('tasks')]

  events.on('contractSigning', ({ contract }) => {
    for (const table of tables) {
      for (const row of table.all().filter(({ contractId }) => contractId === contract.id)) {
        if (row.editStatus >= EditStatus.DELETED) table.remove(row.id)
        else row.editStatus = EditStatus.SIGNED
      }
    }
  })

  events.on('contractDissolved', ({ contract }) => {
    for (const table of tables) for (const { id, contractId } of table.all()) if (contractId === contract.id) table.remove(id)
  })
}
