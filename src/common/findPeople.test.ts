import { expect, test } from 'vitest'
import { findPeople } from './findPeople'

test('people are found in the order of the ids, whether these are numbers or texts, and whoever isn\'t listed is left out', () => {
  expect(findPeople([{ userId: '3' }, { userId: 4 }, { userId: 5 }], [4, 7, 3])).toEqual([{ userId: 4 }, { userId: '3' }])
})
