import { pick } from './pick'
import { isEqual, isSameValue } from './sameValue'

/** A form's values by name. */
type Values = Record<string, unknown>

/** Where the user and somebody else have changed the same value. The fields of a clash belong together, such as a province and its city. */
export interface Clash { fields: string[], start: Values, stored: Values }

export interface EditRules {
  /** Fields that make sense only together. A field that stands in no group is one by itself. */
  groups?: string[][]
  /** The field by which the items of a list are known, unless it is `id`. */
  itemKeys?: Record<string, string>
  /** How many items a list may hold. If the changes of both don't fit in, they are a clash. */
  limits?: Record<string, number>
}

/** The stored list with what the user has added, changed and removed. Nothing if both have changed the same item in different ways, or one has removed what the other has changed. */
function mergeLists(start: unknown[], own: unknown[], stored: unknown[], itemKey: string): unknown[] | undefined {
  const keyOf = (item: unknown) => String((item as Values | null)?.[itemKey] ?? JSON.stringify(item))
  const byKey = (items: unknown[]) => new Map(items.map(item => [keyOf(item), item]))
  const before = byKey(start)
  const mine = byKey(own)
  const theirs = byKey(stored)

  const merged: unknown[] = []
  for (const [key, item] of theirs) {
    const isChangedByThem = before.has(key) && !isSameValue(item, before.get(key))
    const isLeftByMe = !before.has(key) || isEqual(mine.get(key), before.get(key))
    if (!isLeftByMe && isChangedByThem && !isSameValue(item, mine.get(key))) return undefined
    if (isLeftByMe) merged.push(item)
    else if (mine.has(key)) merged.push(mine.get(key))
  }
  for (const [key, item] of mine) {
    if (before.has(key) && !theirs.has(key) && !isEqual(item, before.get(key))) return undefined
  }
  const added = own.filter(item => !before.has(keyOf(item)) && !theirs.has(keyOf(item)))
  return [...merged, ...added]
}

/**
 * Lays the user's own changes over a record as it is stored by now.
 * `start` is what his form began from, and `own` is how he leaves it. Of lists, what he has added and removed counts.
 * A value that both have changed is a clash; until somebody decides, it is the user's.
 */
export function mergeEdit<Form extends object>(
  start: Form,
  own: Form,
  stored: Form,
  { groups = [], itemKeys = {}, limits = {} }: EditRules = {},
): { merged: Form, clashes: Clash[] } {
  const merged = { ...stored } as Values
  const clashes: Clash[] = []
  const grouped = new Set(groups.flat())
  const alone = Object.keys({ ...stored, ...own }).filter(name => !grouped.has(name)).map(name => [name])

  for (const fields of [...groups, ...alone]) {
    const before = pick(start as Values, fields)
    const mine = pick(own as Values, fields)
    const theirs = pick(stored as Values, fields)
    if (isEqual(mine, before)) continue
    Object.assign(merged, mine)
    if (isSameValue(theirs, before) || isSameValue(theirs, mine)) continue

    const name = fields[0]!
    const list = fields.length === 1 ? mergeIfLists(before[name] ?? [], mine[name], theirs[name] ?? [], itemKeys[name]) : undefined
    if (list && list.length <= (limits[name] ?? Infinity)) merged[name] = list
    else clashes.push({ fields, start: before, stored: theirs })
  }
  return { merged: merged as Form, clashes }
}

function mergeIfLists(start: unknown, own: unknown, stored: unknown, itemKey = 'id'): unknown[] | undefined {
  if (Array.isArray(start) && Array.isArray(own) && Array.isArray(stored)) return mergeLists(start, own, stored, itemKey)
}
