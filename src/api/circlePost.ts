import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { Bit } from './circle'

/** A promotion leads to a trading opportunity, whose id it carries as `postId`. */
export const PostType = { POST: 1, PROMOTION: 2 } as const
export type PostType = typeof PostType[keyof typeof PostType]

export const postLimits = { title: 30, content: 100000, pictures: 9, documents: 5 } as const

/** The `auditSts` of a file that may be shown. */
export const FILE_PASSED = 2

/** A picture or a document of a post. Only a document has a name and a size. */
export interface PostFileItem { url: string, fileId: string, auditSts?: number, fileName?: string, fileSize?: number, createTime?: string }
export interface PostFiles { fileItemList?: PostFileItem[] | null }

export const passedFiles = (files?: PostFiles | null): PostFileItem[] => files?.fileItemList?.filter(({ auditSts }) => auditSts === FILE_PASSED) ?? []

export interface Likeable { likeCount: number, myLikeSts: Bit }

export interface CirclePost extends Likeable {
  /** The post's place in this circle, by which it is pinned, selected and deleted. */
  id: number
  postId: number
  circleId: number
  userId: number
  postType: PostType
  title: string
  content: string
  createByNickName: string
  createTime: string
  updateTime: string
  isTop: Bit
  isEssence: Bit
  commentCount: number
  forward?: number
  imageModelResp?: PostFiles
  attachModelResp?: PostFiles
  /** The picture of a promotion. */
  headImgUrl?: string
}

export interface PostPlace { postId: Id, circleId: Id }

/** `isEssence` "1" keeps only the selected posts. */
export const findPosts = call.post<Paging & { circleId: Id, isEssence?: '' | '1', title?: string }, Rows<CirclePost>>('/zanth-core-biz/app/circle/post/pageList')
/** Answers with null when the post has been deleted. */
export const getPost = call.post<PostPlace, CirclePost | null>('/zanth-core-biz/app/circle/post/info')

export interface PostForm {
  userId?: Id
  postType: typeof PostType.POST
  circleIdList: Id[]
  title: string
  content: string
  imageModelReq: PostFiles
  attachModelReq: PostFiles
}
/** Answers with the new post's id. */
export const createPost = call.postNew<PostForm, Id>('/zanth-core-biz/app/circle/post/createPost')
export const updatePost = call.post<PostForm & { postId: Id }, boolean>('/zanth-core-biz/app/circle/post/updateRelation')

export interface PostMark { relationId: Id, optUserId?: Id, sts: Bit }
export const setPostEssence = call.post<PostMark, boolean>('/zanth-core-biz/app/circle/post/setEssence')
export const setPostTop = call.post<PostMark, boolean>('/zanth-core-biz/app/circle/post/setTop')
export const deletePost = call.postOnce<{ relationId: Id }, boolean>('/zanth-core-biz/app/circle/post/delete/:relationId')
