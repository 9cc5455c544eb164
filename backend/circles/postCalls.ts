/*
 * Answers the calls for reading, publishing, editing, marking and deleting posts. The input shapes
 * limit texts and file lists, then each call checks rights against the circle and leaves storing
 * files and building answers to posts.ts. The feed is open to outsiders, a single post with its
 * documents is for members, and publishing and marking are for managers.
 */
import { createPost, deletePost, findPosts, getPost, postLimits, setPostEssence, setPostTop, updatePost } from '@/api/circlePost'
import { isFound } from '@/common/isFound'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { requireCircle, requireManaged } from './circles.ts'
import { mustBeMember, mustManage } from './members.ts'
import { acceptFiles, postsOf, publish, requirePost, toPost } from './posts.ts'

const picture = read.object({ url: read.url, fileId: read.words(64) })
const document = picture.extend({ fileName: read.words(255), fileSize: read.integer() })
const form = {
  title: read.words(postLimits.title),
  content: read.words(postLimits.content),
  imageModelReq: read.object({ fileItemList: read.list(picture, postLimits.pictures) }),
  attachModelReq: read.object({ fileItemList: read.list(document, postLimits.documents) }),
}

export function postCalls(api: Api): void {
  const filters = { ...read.paging, circleId: read.id, isEssence: read.optional(read.oneOf(['1'])), title: read.optional(read.text(200), '') }
  api.answer(findPosts, filters, (user, { circleId, isEssence, title, ...paging }) => {
    // postsOf already gives the newest first, and the stable sort only lifts the top posts. Posts
    // 9, 8 and 7 with 7 on top come out as 7, 9, 8. A missing mark counts as not on top.
    const posts = postsOf(api, requireCircle(api, circleId))
      .filter(post => (!isEssence || post.isEssence) && isFound(post.title, title))
      .sort((a, b) => Number(!!b.isTop) - Number(!!a.isTop))
    const { data, totalCount } = pageOf(posts, paging)
    // Only the posts of the page are converted, because toPost counts comments and likes for every
    // one.
    return { data: data.map(post => toPost(api, post, user.id)), totalCount }
  })

  api.answer(getPost, { postId: read.id, circleId: read.id }, (user, { postId, circleId }) => {
    const circle = requireCircle(api, circleId)
    mustBeMember(api, circle, user.id)
    // Searched among the posts the circle shows, so the answer is null for a deleted post, one of
    // another circle, or a promotion whose opportunity is no longer published.
    const post = postsOf(api, circle).find(({ id }) => id === postId)
    return post ? { ...toPost(api, post, user.id), attachModelResp: { fileItemList: post.documents } } : null
  })

  // The app publishes into one circle at a time, so a post and its place in the circle are one record.
  api.answer(createPost, { ...form, circleIdList: read.list(read.id, 1).min(1) }, (user, { circleIdList, title, content, imageModelReq, attachModelReq }) => {
    // The reader demands exactly one id, so the first entry exists.
    const circle = requireManaged(api, user.id, circleIdList[0]!)
    return publish(api, circle, { userId: user.id, title, content, pictures: imageModelReq.fileItemList, documents: attachModelReq.fileItemList }).id
  })

  api.answer(updatePost, { ...form, postId: read.id }, (user, { postId, title, content, imageModelReq, attachModelReq }) => {
    const { post, circle } = requirePost(api, postId)
    mustBeMember(api, circle, user.id)
    // Managers cannot edit other people's posts either. A promotion is refused even to its author.
    if (post.userId !== user.id || post.opportunityId) throw new Refusal('只能修改自己发布的帖子')
    // The new lists replace the old ones, so a file that is not sent again is dropped. The former
    // lists are passed along so that a file with the same url keeps its status and time.
    Object.assign(post, {
      title,
      content,
      pictures: acceptFiles(imageModelReq.fileItemList, post.pictures),
      documents: acceptFiles(attachModelReq.fileItemList, post.documents),
      updateTime: Date.now(),
    })
    return true
  })

  // Both calls differ only in the field they set. `as const` keeps the field names exact, so that
  // `post[mark]` type-checks. A `sts` of 0 takes the mark off.
  for (const [call, mark] of [[setPostEssence, 'isEssence'], [setPostTop, 'isTop']] as const) {
    api.answer(call, { relationId: read.id, sts: read.oneOf([0, 1]) }, (user, { relationId, sts }) => {
      const { post, circle } = requirePost(api, relationId)
      mustManage(api, circle, user.id)
      post[mark] = sts === 1
      return true
    })
  }

  api.answer(deletePost, { relationId: read.id }, (user, { relationId }) => {
    const { post, circle } = requirePost(api, relationId)
    mustBeMember(api, circle, user.id)
    // The author needs no managing right for his own post; for anyone else's it is required.
    if (post.userId !== user.id) mustManage(api, circle, user.id)
    // The record stays because comments and likes still point to it, and the activity lists show
    // it with its `delFlag`.
    post.isDeleted = true
    return true
  })
}
