import { expect, test } from 'vitest'
import { toFen } from './orders.ts'
import { toCapitalAmount } from './toCapitalAmount.ts'

test.each([
  [0.05, '伍分'],
  [10, '壹拾元整'],
  [1005.07, '壹仟零伍元零柒分'],
  [46_320.5, '肆万陆仟叁佰贰拾元伍角'],
  [1_000_300, '壹佰万零叁佰元整'],
  [100_000_000, '壹亿元整'],
  [100_001_000, '壹亿零壹仟元整'],
  [1_000_000_001.19, '壹拾亿零壹元壹角玖分'],
])('%d is written %s', (yuan, text) => {
  expect(toCapitalAmount(toFen(yuan))).toBe(text)
})
