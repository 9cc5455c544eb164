import { expect, test } from 'vitest'
import type { CircleRole } from '@/api/circle'
import { PostType } from '@/api/circlePost'
import { MEGABYTE } from '@/common/files'
import { whyTooLarge } from './courseFiles'
import { formatFileSize } from './postFiles'
import { menuOf } from './postMenu'

test.each<[PostType, CircleRole | undefined, boolean, string]>([
  [PostType.POST, 'MANAGER', true, '设为精选 取消置顶 修改 删除'],
  [PostType.POST, 'MANAGER', false, '设为精选 取消置顶 删除'],
  [PostType.POST, 'USER', true, '修改 删除'],
  [PostType.POST, 'USER', false, ''],
  [PostType.POST, undefined, true, ''],
  [PostType.PROMOTION, 'MANAGER', true, '设为精选 取消置顶'],
])('the menu of a post of type %i for %s (author: %s)', (postType, role, isAuthor, lines) => {
  expect(menuOf({ postType, isTop: 1, isEssence: 0 }, role, isAuthor).map(({ label }) => label).join(' ')).toBe(lines)
})

test.each([[0, '0B'], [1023, '1023.00B'], [1536, '1.50KB'], [MEGABYTE - 1, '1024.00KB'], [1024 * MEGABYTE, '1.00GB']])('%i bytes read %s', (bytes, text) => {
  expect(formatFileSize(bytes)).toBe(text)
})

test.each([
  ['a.PDF', 10 * MEGABYTE, undefined],
  ['a.PDF', 10 * MEGABYTE + 1, '文件大小不能超过10MB'],
  ['a.mp4', 200 * MEGABYTE, undefined],
  ['a.amr', 200 * MEGABYTE + 1, '音视频文件大小不能超过200MB'],
])('the course file %s of %i bytes', (name, size, refusal) => {
  expect(whyTooLarge({ name, size })).toBe(refusal)
})
