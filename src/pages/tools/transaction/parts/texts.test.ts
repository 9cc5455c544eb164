import { expect, test } from 'vitest'
import { attachmentSizeText, viewCountText } from './texts'

test.each([[1000, '1000B'], [2048, '2.00Kb'], [1_038_335, '1014.00Kb'], [1_040_000, '0.99Mb'], [1_048_576, '1.00Mb']])('%i bytes read %s', (bytes, text) => {
  expect(attachmentSizeText(bytes)).toBe(text)
})

test('views are counted up to 9999', () => {
  expect([undefined, 9999, 10_000].map(count => viewCountText(count))).toEqual(['0', '9999', '1w+'])
})
