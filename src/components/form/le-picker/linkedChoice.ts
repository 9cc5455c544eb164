/** Columns that follow from one another: each lists the children of the entry chosen in the column before it. */

import { isSame } from '@/common/isSame'

export type ChoiceValue = string | number
export interface ChoiceEntry { typeLevel?: ChoiceValue, label: string, value: ChoiceValue, children: ChoiceEntry[] }

export function listColumns(options: ChoiceEntry[], selection: ChoiceValue[], count: number): ChoiceEntry[][] {
  let entries = options
  return Array.from({ length: count }, (_, column) => {
    // A choice of "" or 0 in the column before it stands for everything, and opens no column.
    const isOpen = !column || selection[column] != null || !!selection[column - 1]
    if (!isOpen) return []
    const listed = entries
    entries = listed.find(entry => isSame(entry.value, selection[column]))?.children ?? []
    return listed
  })
}

/** The selection after a tap. Full linkage also chooses the first entry of every following column. */
export function choose(entry: ChoiceEntry, column: number, selection: ChoiceValue[], count: number, isFullLinkage: boolean): ChoiceValue[] {
  if (isFullLinkage && isSame(selection[column], entry.value)) return [...selection]
  const chosen = [...selection.slice(0, column), entry.value]
  if (!isFullLinkage) return chosen
  let next = entry.children[0]
  while (next && chosen.length < count) {
    chosen.push(next.value)
    next = next.children[0]
  }
  return chosen
}
