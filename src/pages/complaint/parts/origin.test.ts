import { expect, test } from 'vitest'
import { getOrigin } from './origin'

test.each([
  [{ scene: 2, contractType: 'CONT_ORG_JOB' }, '签约频道投诉'],
  [{ scene: 2, contractType: '' }, ''],
  [{ scene: 4, subType: '1' }, '沟通频道投诉'],
  [{ scene: 4, subType: '' }, '空间频道投诉'],
  [{ scene: '100' }, '评论投诉'],
  [{ scene: 8 }, ''],
  [{}, ''],
])('%j is named %j', (param, name) => {
  expect(getOrigin(param)).toBe(name)
})
