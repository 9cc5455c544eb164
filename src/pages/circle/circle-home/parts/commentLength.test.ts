import { expect, test } from 'vitest'
import { commentLength } from './commentLength'

test('an emoji counts as one character of a comment', () => {
  expect(commentLength('#点赞;好😀#无此;')).toBe(7)
})
