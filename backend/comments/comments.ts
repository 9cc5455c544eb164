/** The comments of all scenes. The area that owns a thread checks who may read and write it. */
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { byNickname } from '../users/users.ts'
import { tallyLikes } from './likes.ts'
import type { Comment, Thread } from './records.ts'

/** Comments and replies together, the oldest first. */
export const commentsOf = ({ world }: Api, { scene, sourceId }: Thread): Comment[] =>
  world.table('comments').filter(comment => comment.scene === scene && comment.sourceId === sourceId)

export function getComment({ world }: Api, scene: Thread['scene'], id: number | undefined): Comment {
  const comment = world.table('comments').get(id)
  if (comment?.scene !== scene) throw new Refusal('该评论已删除')
  return comment
}

export const addComment = ({ world }: Api, { scene, sourceId }: Thread, userId: number, content: string): Comment =>
  world.table('comments').add({ scene, sourceId, userId, content, createTime: Date.now() })

/** Adds a reply under a first comment. It answers that comment's author, or someone who has replied to it. */
export function addReply(api: Api, parent: Comment, userId: number, content: string, replyUserId = parent.userId): Comment {
  if (parent.parentId) throw new Refusal('只能在一级评论下回复')
  const hasSpoken = commentsOf(api, parent).some(({ id, parentId, userId }) => userId === replyUserId && [id, parentId].includes(parent.id))
  if (!hasSpoken) throw new Refusal('该评论已删除')
  return Object.assign(addComment(api, parent, userId, content), { parentId: parent.id, replyUserId })
}

/** A comment takes its replies and their likes with it. */
export function removeComment(api: Api, comment: Comment): void {
  const removed = commentsOf(api, comment).filter(({ id, parentId }) => [id, parentId].includes(comment.id)).map(({ id }) => id)
  const likes = api.world.table('likes')
  for (const id of removed) api.world.table('comments').remove(id)
  for (const like of likes.filter(({ targetId }) => removed.includes(targetId))) likes.remove(like.id)
}

export function toAuthor({ world }: Api, userId: number) {
  const { nickName, headImageUrl } = byNickname(world.table('users').get(userId)!)
  return { createByNickName: nickName, createByHeadImageUrl: headImageUrl }
}

/** Returns the function that writes comments as one person sees them. Their authors go by nickname, unless the area names them otherwise. */
export function commentViewFor(api: Api, viewerId: number, authorOf = (userId: number) => toAuthor(api, userId)) {
  const likesOf = tallyLikes(api, viewerId)
  return ({ id, userId, content, createTime, parentId, replyUserId }: Comment) => ({
    id,
    userId,
    content,
    createTime: formatTime(createTime),
    level: parentId ? 2 : 1,
    replyCommentId: parentId,
    replyUserId,
    replyUserNickName: replyUserId ? authorOf(replyUserId).createByNickName : undefined,
    ...authorOf(userId),
    ...likesOf(id),
  })
}
