/*
 * Runs the column listing and the tap handling over one small tree of three levels. Entry 3 has no
 * children and entry 12 ends at the second level, which covers branches shorter than the three
 * columns asked for.
 */
import { expect, test } from 'vitest'
import { choose, listColumns, type ChoiceEntry } from './linkedChoice'

const entry = (value: string | number, ...children: ChoiceEntry[]): ChoiceEntry => ({ label: `${value}`, value, children })
const options = [
  entry(1, entry(11, entry(111), entry(112)), entry(12)),
  entry(2, entry(21, entry(211))),
  entry(3),
]

// The strings '1' and '11' must match the numeric values 1 and 11. An unknown 9 leaves the later
// columns empty, although 11 exists elsewhere in the tree.
test.each([
  { selection: [], columns: [[1, 2, 3], [], []] },
  { selection: [1], columns: [[1, 2, 3], [11, 12], []] },
  { selection: ['1', '11'], columns: [[1, 2, 3], [11, 12], [111, 112]] },
  { selection: [3], columns: [[1, 2, 3], [], []] },
  { selection: [9, 11], columns: [[1, 2, 3], [], []] },
])('columns for $selection', ({ selection, columns }) => {
  expect(listColumns(options, selection, 3).map(column => column.map(({ value }) => value))).toEqual(columns)
})

// With full linkage, tapping 1 after [1, 12] keeps 12, while without it the same kind of tap cuts
// the selection back to [1].
test.each([
  { full: true, selection: [], column: 0, tapped: options[0]!, chosen: [1, 11, 111] },
  { full: true, selection: [1, 12], column: 0, tapped: options[0]!, chosen: [1, 12] },
  { full: true, selection: [1, 11, 111], column: 0, tapped: options[2]!, chosen: [3] },
  { full: true, selection: [1, 11, 112], column: 1, tapped: options[0]!.children[1]!, chosen: [1, 12] },
  { full: false, selection: [1, 11], column: 0, tapped: options[1]!, chosen: [2] },
  { full: false, selection: [1, 11], column: 0, tapped: options[0]!, chosen: [1] },
  { full: false, selection: [1], column: 1, tapped: options[0]!.children[1]!, chosen: [1, 12] },
])('$tapped.value after $selection, full linkage $full', ({ full, selection, column, tapped, chosen }) => {
  expect(choose(tapped, column, selection, 3, full)).toEqual(chosen)
})
