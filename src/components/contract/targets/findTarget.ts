import type { OrgTarget } from '@/api/contractModule'

/** A target as it stood in the list when a dialog was opened for it. */
export interface ChosenTarget { target: OrgTarget, index: number }

/**
 * Where a chosen target stands now, or -1 if it was deleted or rewritten meanwhile.
 * Targets have no id, so one is known by what it says. Its old place decides only among equal ones.
 */
export function findTarget(targets: OrgTarget[], { target, index }: ChosenTarget): number {
  const isEqual = (other?: OrgTarget) =>
    other?.targetName === target.targetName && other.timeLimitType === target.timeLimitType && (other.endDateStr || '') === (target.endDateStr || '')
  return isEqual(targets[index]) ? index : targets.findIndex(isEqual)
}
