import { EditStatus } from '@/api/stage'
import { Refusal } from '../core/answers.ts'
import type { Work } from './records.ts'

/** An amendment marks what it does to a contract's stages and tasks. The next signature makes the marks true. */

export const markOfNew = ({ isSigned }: { isSigned: boolean }): EditStatus => isSigned ? EditStatus.ADDED : EditStatus.DRAFT
export const isMarkedDeleted = ({ editStatus }: Work): boolean => editStatus >= EditStatus.DELETED
/** What no signature covers yet is removed at once instead of being marked. */
export const wasNeverSigned = ({ editStatus }: Work): boolean => editStatus === EditStatus.DRAFT || editStatus === EditStatus.ADDED

export function mustNotBeDeleted(work: Work): void {
  if (isMarkedDeleted(work)) throw new Refusal('该内容已删除，请先撤销删除')
}

/** Writes the fields, and marks signed work if one of them differs. */
export function amend<Amended extends Work>(work: Amended, fields: Partial<Amended>): void {
  const before = JSON.stringify(work)
  Object.assign(work, fields)
  if (work.editStatus === EditStatus.SIGNED && JSON.stringify(work) !== before) work.editStatus = EditStatus.CHANGED
}

export function markDeleted(work: Work): void {
  if (!isMarkedDeleted(work)) work.editStatus = work.editStatus === EditStatus.CHANGED ? EditStatus.CHANGED_AND_DELETED : EditStatus.DELETED
}

export function unmarkDeleted(work: Work): void {
  if (isMarkedDeleted(work)) work.editStatus = work.editStatus === EditStatus.DELETED ? EditStatus.SIGNED : EditStatus.CHANGED
}
