import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { Bit } from './circle'
import type { Likeable, PostPlace } from './circlePost'

/** An emoji counts as one character. */
export const MAX_COMMENT_LENGTH = 1000

export interface Author { createByNickName: string, createByHeadImageUrl: string }

/** The post that a comment or a like belongs to, with the post's author. `delFlag` tells that it has been deleted. */
export interface RelatedPost extends Author { postId: number, circleId: number, title: string, delFlag: Bit }

/** A comment on a post (level 1), or a reply under such a comment (level 2). */
export interface PostComment extends Author, Likeable {
  id: number
  postId: number
  userId: number
  content: string
  createTime: string
  level: number
  replyCommentId?: number
  replyUserId?: number
  replyUserNickName?: string
  /** A name that a level-1 comment addresses. */
  replyTo?: string
  postCommentRespList?: PostComment[]
  postRelationResp: RelatedPost
}

export const getPostComments = call.get<PostPlace & { pageSize: number, isHasChildren: Bit }, Rows<PostComment>>(
  '/zanth-core-biz/app/circle/post-comment/postCommentPageList',
)

interface NewComment extends PostPlace { content: string, userId?: Id }
/** Both answer with the new comment's id. */
export const commentOnPost = call.postNew<NewComment & { level: 1 }, Id>('/zanth-core-biz/app/circle/post-comment/replyPost')
export const replyToComment = call.postNew<NewComment & { replyCommentId: Id, replyUserId: Id }, Id>(
  '/zanth-core-biz/app/circle/post-comment/replyComment',
  ({ replyCommentId, replyUserId }) => [replyCommentId, replyUserId],
)
export const deletePostComment = call.postOnce<{ id: Id }, boolean>('/zanth-core-biz/app/circle/post-comment/delete/:id')

export const setLike = call.post<{ postId: Id, commentId: Id, likeStsEnum: 'LIKE' | 'UNLIKE', likeTypeEnum: 'LIKE_POST' | 'LIKE_COMMENT' }>(
  '/zanth-core-biz/app/circle/like/optLike',
)

/** A post that somebody has liked. */
export interface CircleLikeEntry {
  id: number
  postId: number
  createTime: string
  postRelationResp: RelatedPost
  /** Only when it was asked for with `isHasCircleData`. */
  circleDetailResp?: { circleName: string, circleAvatar: string }
}

/** Users read their own activity in all circles. A manager reads a member's by naming the circle. */
interface ActivityQuery extends Paging { userId: Id, circleId?: Id }
export const findUserComments = call.get<ActivityQuery, Rows<PostComment>>('/zanth-core-biz/app/circle/post-comment/pageList')
export const findUserLikes = call.get<ActivityQuery & { likeType: 1, industryId?: Id, isHasCircleData?: Bit }, Rows<CircleLikeEntry>>(
  '/zanth-core-biz/app/circle/like/pageList',
)
