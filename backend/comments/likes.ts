import type { Api } from '../core/api.ts'

/** A person's like counts once, however often it is sent. */
export function setLiked({ world }: Api, userId: number, targetId: number, isLiked: boolean): void {
  const likes = world.table('likes')
  const given = likes.find(like => like.targetId === targetId && like.userId === userId)
  if (isLiked && !given) likes.add({ targetId, userId, createTime: Date.now() })
  if (!isLiked && given) likes.remove(given.id)
}

/** Counts all likes in one pass and returns the look-up, so that a thousand comments don't each search the table. */
export function tallyLikes({ world }: Api, viewerId: number): (targetId: number) => { likeCount: number, myLikeSts: 0 | 1 } {
  const counts = new Map<number, number>()
  const own = new Set<number>()
  for (const { targetId, userId } of world.table('likes').all()) {
    counts.set(targetId, (counts.get(targetId) ?? 0) + 1)
    if (userId === viewerId) own.add(targetId)
  }
  return targetId => ({ likeCount: counts.get(targetId) ?? 0, myLikeSts: own.has(targetId) ? 1 : 0 })
}
