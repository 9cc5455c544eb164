import { expect, test } from 'vitest'
import { toMemberTags } from './memberTags'

test('tags become their characters, in place; the rest stays', () => {
  expect(toMemberTags(['PARTY_B', 'AGENT', 'agent', 'OTHER', 'AGENT'])).toEqual(['乙', '代', 'agent', 'OTHER', '代'])
})

test.each([undefined, 'AGENT', 3])('%s is no list', (tags) => {
  expect(() => toMemberTags(tags as never)).toThrow('输入必须是数组')
})
