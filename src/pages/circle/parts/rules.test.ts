import { afterEach, expect, test, vi } from 'vitest'
import type { CircleRole } from '@/api/circle'
import { PostType } from '@/api/circlePost'
import type { TrainingCourse } from '@/api/training'
import { ValidityType, type WarrantRule } from '@/api/warrant'
import { MEGABYTE } from '@/common/files'
import { commentLength } from '../circle-home/parts/commentLength'
import { createViewingClock } from '../training/parts/viewingClock'
import { dropUnasked, toDraft, toRule } from '../warrant/parts/ruleDraft'
import { whyTooLarge } from './courseFiles'
import { formatFileSize } from './postFiles'
import { menuOf } from './postMenu'

afterEach(() => vi.useRealTimers())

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

test('an emoji counts as one character of a comment', () => {
  expect(commentLength('#点赞;好😀#无此;')).toBe(7)
})

test.each([[29_999, 0, false], [30_000, 0, true], [30_000, 1, false]] as const)('a course open for %i ms (done before: %i)', (time, isPassed, isCompleted) => {
  vi.useFakeTimers()
  const clock = createViewingClock()
  clock.start({ isPassed } as TrainingCourse)
  vi.advanceTimersByTime(time)
  expect(!!clock.stop()).toBe(isCompleted)

  vi.advanceTimersByTime(60_000)
  expect(clock.stop()).toBeUndefined()
})

test('a rule without materials drops its demands, and days and years keep their own numbers', () => {
  const demands = { needMaterials: 1, materialRequirements: '证明', needInstructions: 1, haveFiles: 1, needFiles: 1 }
  const rule = { validityType: ValidityType.DAYS, validityDays: 90, ...demands } as WarrantRule
  const draft = { ...toDraft(rule), needMaterials: false }
  dropUnasked(draft)
  expect(toRule(rule, draft)).toMatchObject({ validityDays: '90', materialRequirements: '', needInstructions: 0, haveFiles: 1, needFiles: 0 })
  expect(toRule(rule, { ...draft, validityType: ValidityType.YEARS }).validityDays).toBe('1')
})
