import { expect, test } from 'vitest'
import { firstLetter, groupByKey } from './letters'

test.each([
  ['顾明远', 'G'],
  ['单雄信', 'S'],
  ['anna', 'A'],
  ['Zoë', 'Z'],
  ['138号', '#'],
  ['_小王', '#'],
  ['', '#'],
])('%s stands under %s', (name, letter) => {
  expect(firstLetter(name)).toBe(letter)
})

test('keys are ordered, what has no letter comes last, rows keep their order', () => {
  const names = ['9号', '周雅宁', 'Zed', '*在线', '陈思雨']
  expect(groupByKey(names, name => name[0] === '*' ? '*' : firstLetter(name)))
    .toEqual([['*', ['*在线']], ['C', ['陈思雨']], ['Z', ['周雅宁', 'Zed']], ['#', ['9号']]])
})
