import { expect, test } from 'vitest'
import { formatPlace } from './place'

test.each([
  [['江苏省', '苏州市', '吴中区'], '江苏省-苏州市-吴中区'],
  [['上海市', '上海市', '浦东新区'], '上海市-浦东新区'],
  [['江苏省', null, ''], '江苏省'],
])('%j reads %s', (names, text) => {
  expect(formatPlace(names, '-')).toBe(text)
})
