import { expect, it } from 'vitest'
import { mergeEdit } from './mergeEdit'

const people = (...ids: number[]) => ids.map(userId => ({ userId }))

it.each([
  ['keeps what somebody else has saved meanwhile', { name: 'a', note: 'x' }, { name: 'a', note: 'mine' }, { name: 'theirs', note: 'x' }, { name: 'theirs', note: 'mine' }],
  ['takes back nothing that the user has left alone', { note: 'x' }, { note: 'x' }, { note: 'theirs' }, { note: 'theirs' }],
  ['has no clash where both have written the same', { note: 'x' }, { note: 'same' }, { note: 'same' }, { note: 'same' }],
  ['keeps an emptied field empty', { note: 'x' }, { note: '' }, { note: 'x' }, { note: '' }],
  ['adds and removes in a list', { team: people(1, 2, 3) }, { team: people(2, 3, 5) }, { team: people(1, 2, 4) }, { team: people(2, 4, 5) }],
  ['adds once what both have added', { team: people(1) }, { team: people(1, 2) }, { team: [...people(1), { userId: 2, isChecked: true }] }, { team: [...people(1), { userId: 2, isChecked: true }] }],
  ['adds to a list of plain texts', { pictures: ['a'] }, { pictures: ['a', 'b'] }, { pictures: ['c', 'a'] }, { pictures: ['c', 'a', 'b'] }],
  ['changes an item in its place', { items: [{ id: 1, text: 'x' }] }, { items: [{ id: 1, text: 'mine' }] }, { items: [{ id: 0, text: 'new' }, { id: 1, text: 'x' }] }, { items: [{ id: 0, text: 'new' }, { id: 1, text: 'mine' }] }],
])('%s', (_, start, own, stored, merged) => {
  expect(mergeEdit<object>(start, own, stored, { itemKeys: { team: 'userId' } })).toEqual({ merged, clashes: [] })
})

it('calls it a clash when both have changed the same value, and an address only as a whole', () => {
  const start = { province: '上海市', city: '浦东新区', note: '' }
  const own = { province: '上海市', city: '徐汇区', note: '' }
  const stored = { province: '江苏省', city: '苏州市', note: 'theirs' }
  const { merged, clashes } = mergeEdit(start, own, stored, { groups: [['province', 'city']] })
  expect(merged).toEqual({ ...own, note: 'theirs' })
  expect(clashes).toMatchObject([{ fields: ['province', 'city'], stored: { province: '江苏省' } }])
})

it.each([
  ['both have changed the same item of a list', ['x'], ['mine'], ['theirs']],
  ['one has removed the item that the other has changed', ['x'], [], ['theirs']],
  ['one has changed the item that the other has removed', ['x'], ['mine'], []],
])('calls it a clash when %s', (_, ...versions) => {
  const [start, own, stored] = versions.map(texts => ({ items: texts.map(text => ({ id: 1, text })) }))
  expect(mergeEdit(start!, own!, stored!).clashes).toHaveLength(1)
})

it('calls it a clash when the additions of both don’t fit into the list', () => {
  const merge = (limit: number) => mergeEdit({ files: ['a'] }, { files: ['a', 'b'] }, { files: ['a', 'c'] }, { limits: { files: limit } })
  expect(merge(3)).toEqual({ merged: { files: ['a', 'c', 'b'] }, clashes: [] })
  expect(merge(2).clashes).toHaveLength(1)
})
