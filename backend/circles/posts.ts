import { toBit } from '@/api/circle'
import { FILE_PASSED, PostType, type CirclePost, type PostFileItem } from '@/api/circlePost'
import { OpportunityStatus } from '@/api/opportunity'
import { commentsOf, toAuthor } from '../comments/comments.ts'
import { tallyLikes } from '../comments/likes.ts'
import type { Thread } from '../comments/records.ts'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Circle, Post } from './records.ts'

export const threadOf = (post: Post): Thread => ({ scene: 'post', sourceId: post.id })

/** The posts that a circle shows, the newest first. A promotion is shown only while its opportunity is published. */
export function postsOf({ world }: Api, circle: Circle): Post[] {
  return world.table('circlePosts')
    .filter(({ circleId, isDeleted }) => circleId === circle.id && !isDeleted)
    .filter(({ opportunityId }) => !opportunityId || world.table('opportunities').get(opportunityId)?.status === OpportunityStatus.PUBLISHED)
    .sort((a, b) => b.createTime - a.createTime || b.id - a.id)
}

export function requirePost({ world }: Api, id: number): { post: Post, circle: Circle } {
  const post = world.table('circlePosts').get(id)
  if (!post || post.isDeleted) throw new Refusal('该帖子已删除')
  return { post, circle: world.table('circles').get(post.circleId)! }
}

/** Nobody reviews files here, so each passes when it arrives. One that the post already has keeps its time. */
export const acceptFiles = (files: PostFileItem[], former: PostFileItem[] = []): PostFileItem[] =>
  files.map(file => former.find(({ url }) => url === file.url) ?? { ...file, auditSts: FILE_PASSED, createTime: formatTime(Date.now()) })

type Draft = Pick<Post, 'userId' | 'title' | 'content'> & Partial<Pick<Post, 'pictures' | 'documents' | 'opportunityId'>>

/** With an `opportunityId` the post is a promotion, which shows its first picture. */
export function publish({ world }: Api, circle: Circle, { pictures = [], documents = [], ...draft }: Draft): Post {
  const now = Date.now()
  const files = { pictures: acceptFiles(pictures), documents: acceptFiles(documents) }
  return world.table('circlePosts').add({ ...draft, ...files, circleId: circle.id, createTime: now, updateTime: now })
}

/** A post as the feed shows it, also to outsiders. Its documents are for members and come only with the single post. */
export function toPost(api: Api, post: Post, viewerId: number): CirclePost {
  const { id, circleId, userId, title, content, pictures, opportunityId } = post
  return {
    id,
    postId: opportunityId ?? id,
    postType: opportunityId ? PostType.PROMOTION : PostType.POST,
    circleId,
    userId,
    title,
    content,
    createByNickName: toAuthor(api, userId).createByNickName,
    createTime: formatTime(post.createTime),
    updateTime: formatTime(post.updateTime),
    isTop: toBit(post.isTop),
    isEssence: toBit(post.isEssence),
    commentCount: commentsOf(api, threadOf(post)).length,
    ...tallyLikes(api, viewerId)(id),
    ...opportunityId ? { headImgUrl: pictures[0]?.url } : { imageModelResp: { fileItemList: pictures } },
  }
}
