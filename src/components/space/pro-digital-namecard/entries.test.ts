/*
 * Checks who may open the figures and posts of a project's name card, and which refusal the others
 * meet.
 */
import { expect, test } from 'vitest'
import type { ProjectPost, SpaceCard } from '@/api/spaceCard'
import { checkFigure, checkPost, figures, type CardRefusal } from './entries'

const open = '✓'
/**
 * Shortens a refusal to its toast, or to the one word that tells the two dialogs apart.
 */
const told = (refusal?: CardRefusal) => !refusal ? open : 'toast' in refusal ? refusal.toast : /治理人|签订/.exec(refusal.dialog)![0]
const spaceOf = (roleKey: string) => ({ spaceId: 7, opeId: 71, spaceType: 1 as const, roleKey })

// At 0 a `USER` still gets the dialog for the first figure, which may be opened while empty; for
// the other two the toast comes first.
test.each([
  ['MANAGER', 3, [open, open, open]],
  ['USER', 3, ['治理人', '治理人', '治理人']],
  ['', 3, ['治理人', '治理人', '治理人']],
  ['MANAGER', 0, [open, '暂无相关数据', '暂无相关数据']],
  ['USER', 0, ['治理人', '暂无相关数据', '暂无相关数据']],
])('what %s meets at figures of %i', (roleKey, count, expected) => {
  const card = { memberCount: count, entCount: count, contractCount: count } as SpaceCard
  expect(figures.map(figure => told(checkFigure(figure, spaceOf(roleKey), card)))).toEqual(expected)
})

test.each([
  ['MANAGER', 2, open],
  ['USER', 2, '签订'],
  ['USER', 1, open],
])('%s 1 at the position of %i', (roleKey, userId, expected) => {
  expect(told(checkPost({ userId } as ProjectPost, spaceOf(roleKey), '1'))).toBe(expected)
})
