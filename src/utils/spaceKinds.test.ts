import { expect, it } from 'vitest'
import { checkName, kinds } from './spaceKinds'

const missing = '请完善您的空间名称'
const onlyWords = '空间名称：20个字符以内的中文、英文或数字，请重新输入'
const tooWild = '限中英文、数字及常见符号，20字以内'

it.each([
  [0, '', missing],
  [0, '储能 检测-2组', ''],
  [0, '#&%', ''],
  [0, '储能_检测', tooWild],
  [0, '组'.repeat(21), tooWild],
  [1, '临港B区2期', ''],
  [1, '临港 二期', onlyWords],
  [1, '临港-二期', onlyWords],
  [2, '启明 & 储能_（上海）', ''],
  [2, '', missing],
] as const)('kind %i, "%s": "%s"', (kind, name, error) => {
  expect(checkName(kinds[kind], name)).toBe(error)
})
