import type { OrgTarget } from '@/api/contractModule'

/** A target as it stood in the list when it was chosen. */
export interface ChosenTarget {
  target: OrgTarget
  index: number
  /** While its new name is on its way or may be lost, it can also stand under these. The likeliest comes first. */
  otherNames?: string[]
}

/**
 * Where a chosen target stands now, or -1 if another party has deleted or renamed it.
 * Targets have no id, so one is known by what it says, and after a new deadline by its name. Its old place decides only among equal ones.
 */
export function findTarget(targets: OrgTarget[], { target, index, otherNames = [] }: ChosenTarget): number {
  for (const name of [target.targetName, ...otherNames]) {
    const isNamesake = (other?: OrgTarget) => other?.targetName === name
    const isEqual = (other?: OrgTarget) =>
      isNamesake(other) && other!.timeLimitType === target.timeLimitType && (other!.endDateStr || '') === (target.endDateStr || '')
    for (const isSought of [isEqual, isNamesake]) {
      const place = isSought(targets[index]) ? index : targets.findIndex(isSought)
      if (place >= 0) return place
    }
  }
  return -1
}

interface TargetRow { key: number, targetName: string }
let lastKey = 0

/**
 * The list's rows with keys that stay with their targets while others are added and removed, so that a name that is being typed does too.
 * A target under an unknown name is a new one, or the one that had its place before it was renamed.
 */
export function keepKeys(rows: TargetRow[], targets: OrgTarget[]): TargetRow[] {
  const free = new Set(rows)
  /** A row gives its key away once. */
  const takeKey = (row: TargetRow | undefined) => row && free.delete(row) ? row.key : undefined

  // Who has kept name and place chooses first, then all other namesakes. Else a renamed target could take the key of one that has only moved.
  const unmoved = targets.map(({ targetName }, i) => rows[i]?.targetName === targetName ? takeKey(rows[i]) : undefined)
  const known = targets.map(({ targetName }, i) => unmoved[i] ?? takeKey([...free].find(row => row.targetName === targetName)))
  return targets.map(({ targetName }, i) => ({ targetName, key: known[i] ?? takeKey(rows[i]) ?? ++lastKey }))
}
