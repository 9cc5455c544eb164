/*
 * Answers the calls for commenting on circle posts, liking them, and listing what one person has
 * commented or liked. Calls on a single post go through requireAsMember, which finds the post,
 * takes the circle from it and refuses outsiders. The two activity lists go through
 * mustSeeActivity instead. Comments live in a store shared with other scenes, so lookups name the
 * 'post' scene, and a comment's `sourceId` leads back to its post.
 */
import { toBit } from '@/api/circle'
import {
  commentOnPost,
  deletePostComment,
  findUserComments,
  findUserLikes,
  getPostComments,
  MAX_COMMENT_LENGTH,
  replyToComment,
  setLike,
} from '@/api/postComment'
import type { PostComment, RelatedPost } from '@/api/postComment'
import { addComment, addReply, commentsOf, commentViewFor, getComment, removeComment, toAuthor } from '../comments/comments.ts'
import { setLiked } from '../comments/likes.ts'
import type { Comment } from '../comments/records.ts'
import { formatTime, pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { requireCircle, requireManaged } from './circles.ts'
import { isManager, mustBeMember } from './members.ts'
import { requirePost, threadOf } from './posts.ts'
import type { Post } from './records.ts'

/** The app counts an emoji as one character, and its token takes up to five. */
const content = read.words(MAX_COMMENT_LENGTH * 5)
const activity = { ...read.paging, userId: read.id, circleId: read.optional(read.id) }
/**
 * The id breaks ties, which keeps paging steady: of two rows with the same time and ids 4 and 6, 6
 * comes first.
 */
const newestFirst = (a: { createTime: number, id: number }, b: typeof a) => b.createTime - a.createTime || b.id - a.id

export function commentCalls(api: Api): void {
  const posts = api.world.table('circlePosts')

  const toRelatedPost = ({ id, circleId, title, isDeleted, userId }: Post): RelatedPost =>
    ({ postId: id, circleId, title, delFlag: toBit(isDeleted), ...toAuthor(api, userId) })

  function postCommentViewFor(viewerId: number): (comment: Comment) => PostComment {
    const view = commentViewFor(api, viewerId)
    return comment => ({ ...view(comment), postId: comment.sourceId, postRelationResp: toRelatedPost(posts.get(comment.sourceId)!) })
  }

  // The circle comes from the post and not from the request, so a caller cannot name a circle of
  // his own to reach a post elsewhere. A deleted post is refused before membership is looked at.
  function requireAsMember(userId: number, postId: number) {
    const found = requirePost(api, postId)
    mustBeMember(api, found.circle, userId)
    return found
  }

  // People see their own activity without naming a circle. Looking at somebody else's takes a
  // `circleId` that the viewer manages, and the lists then filter by that circle.
  function mustSeeActivity(viewerId: number, { userId, circleId }: { userId: number, circleId?: number }): void {
    if (viewerId === userId) return
    if (!circleId) throw new Refusal('无权查看该用户的动态')
    requireManaged(api, viewerId, circleId)
  }

  api.answer(getPostComments, { postId: read.id, pageSize: read.paging.pageSize }, (user, { postId, pageSize }) => {
    const comments = commentsOf(api, threadOf(requireAsMember(user.id, postId).post))
    const view = postCommentViewFor(user.id)
    // Only comments without a parent are paged and counted, and replies travel with their parent.
    // With 3 such comments, 5 replies and a `pageSize` of 2, the page holds 2 comments with all
    // their replies, and the total is 3.
    const { data, totalCount } = pageOf(comments.filter(({ parentId }) => !parentId).sort(newestFirst), { pageSize })
    const withReplies = (comment: Comment) => ({ ...view(comment), postCommentRespList: comments.filter(({ parentId }) => parentId === comment.id).map(view) })
    return { data: data.map(withReplies), totalCount }
  })

  api.answer(commentOnPost, { postId: read.id, content }, (user, { postId, content }) =>
    addComment(api, threadOf(requireAsMember(user.id, postId).post), user.id, content).id)

  api.answer(replyToComment, { replyCommentId: read.id, replyUserId: read.id, content }, (user, { replyCommentId, replyUserId, content }) => {
    const parent = getComment(api, 'post', replyCommentId)
    // The request names only a comment, so the post to check is read from that comment.
    requireAsMember(user.id, parent.sourceId)
    return addReply(api, parent, user.id, content, replyUserId).id
  })

  api.answer(deletePostComment, { id: read.id }, (user, { id }) => {
    const comment = getComment(api, 'post', id)
    const { circle } = requireAsMember(user.id, comment.sourceId)
    // The author of the comment or a manager of the circle may delete it. Both have passed the
    // membership check above, so an author who has left the circle is refused there.
    if (comment.userId !== user.id && !isManager(api, circle, user.id)) throw new Refusal('您没有删除评论的权限')
    removeComment(api, comment)
    return true
  })

  api.answer(setLike, {
    postId: read.id,
    commentId: read.optional(read.id),
    likeStsEnum: read.oneOf(['LIKE', 'UNLIKE']),
    likeTypeEnum: read.oneOf(['LIKE_POST', 'LIKE_COMMENT']),
  }, (user, { postId, commentId, likeStsEnum, likeTypeEnum }) => {
    // `likeTypeEnum` decides which id counts. For LIKE_COMMENT with `postId` 7 and a comment 12 on
    // post 9, membership is checked for post 9 and comment 12 gets the like; `postId` is ignored.
    // For LIKE_POST a `commentId` is ignored.
    const comment = likeTypeEnum === 'LIKE_COMMENT' ? getComment(api, 'post', commentId) : undefined
    requireAsMember(user.id, comment?.sourceId ?? postId)
    setLiked(api, user.id, comment?.id ?? postId, likeStsEnum === 'LIKE')
  })

  api.answer(findUserComments, activity, (user, { userId, circleId, ...paging }) => {
    mustSeeActivity(user.id, { userId, circleId })
    // The scene is tested first because only in the 'post' scene does `sourceId` point into
    // `circlePosts`. The post is found even after its deletion, which only marks the record.
    const comments = api.world.table('comments')
      .filter(comment => comment.scene === 'post' && comment.userId === userId && (!circleId || posts.get(comment.sourceId)!.circleId === circleId))
    return pageOf(comments.sort(newestFirst).map(postCommentViewFor(user.id)), paging)
  })

  const likeFilters = { ...activity, industryId: read.optional(read.id), isHasCircleData: read.optional(read.oneOf([0, 1])) }
  api.answer(findUserLikes, likeFilters, (user, { userId, circleId, industryId, isHasCircleData, ...paging }) => {
    mustSeeActivity(user.id, { userId, circleId })
    // Returning an empty list drops a like. That happens before paging, so the total counts only
    // the likes that pass the filters.
    const entries = api.world.table('likes').filter(like => like.userId === userId).sort(newestFirst).flatMap(({ id, targetId, createTime }) => {
      const post = posts.get(targetId)
      if (!post || (circleId && post.circleId !== circleId)) return []
      // The name and picture are split off under their own names, and `circle` keeps the remaining
      // fields, of which `industryId` is used below.
      const { circleName, circleAvatar, ...circle } = requireCircle(api, post.circleId)
      if (industryId && circle.industryId !== industryId) return []
      const circleDetailResp = isHasCircleData ? { circleName, circleAvatar } : undefined
      return [{ id, postId: post.id, createTime: formatTime(createTime), postRelationResp: toRelatedPost(post), circleDetailResp }]
    })
    return pageOf(entries, paging)
  })
}
