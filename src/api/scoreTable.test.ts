/*
 * Checks the score table's sums, count and key order by scoring each item once with its first
 * option and once with its last.
 */
import { expect, test } from 'vitest'
import { scoreItems, toSheetScores } from './scoreTable'

// Position -1 picks the last option, whether an item has two or three.
test.each([
  ['lowest', 0, 23, [3, 4, 5, 6, 5]],
  ['highest', -1, 105, [15, 20, 30, 30, 10]],
])('the %s options add up by section and in total', (_, position, totalScore, sections) => {
  const sheet = toSheetScores(Object.fromEntries(scoreItems.map(({ type, options }) => [type, options.at(position)!.value])))
  expect(sheet).toMatchObject({ totalScore, itemsScore: 23 })
  expect([1, 2, 3, 4, 5].map(number => sheet[`cellScore_${number}`])).toEqual(sections)
  expect(Object.keys(sheet).slice(2, 7)).toEqual(['cellScore_1', 'cellScore_1_1', 'cellScore_1_2', 'cellScore_1_3', 'cellScore_2'])
})
