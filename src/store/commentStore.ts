import { defineStore } from 'pinia'
import { CircleRole, getCircle, roleIn, toBit, type Circle } from '@/api/circle'
import type { CirclePost, Likeable, PostPlace } from '@/api/circlePost'
import { getPostComments, setLike, type PostComment } from '@/api/postComment'
import type { Id, Rows } from '@/common/call'
import { pinia } from './pinia'
import { resetAtLogout } from './resetAtLogout'

/** Turns the user's like on or off, and shows that once the back end has taken it. */
async function toggleLike(item: Likeable, target: Omit<Parameters<typeof setLike>[0], 'likeStsEnum'>) {
  const wasLiked = item.myLikeSts === 1
  await setLike({ ...target, likeStsEnum: wasLiked ? 'UNLIKE' : 'LIKE' })
  item.myLikeSts = toBit(!wasLiked)
  item.likeCount = Math.max(0, Number(item.likeCount) + (wasLiked ? -1 : 1))
}

/** What the pages of a circle share. Everything is kept by id, so that no page takes another circle's record or rights for its own. */
export const commentStore = defineStore('commentStore', {
  state: () => ({
    circles: {} as Record<Id, Circle | null | undefined>,
    /** The level-1 comments with their replies, by the post's id. */
    commentLists: {} as Record<Id, PostComment[] | undefined>,
  }),

  getters: {
    isCircleManager: ({ circles }) => (circleId: Id) => roleIn(circles[circleId]) === CircleRole.MANAGER,
    isOutCircle: ({ circles }) => (circleId: Id) => !roleIn(circles[circleId]),
    getComments: ({ commentLists }) => (postId: Id) => commentLists[postId] ?? [],
  },

  actions: {
    async loadCircle(id: Id) {
      const circle = await getCircle({ id })
      this.circles[id] = circle
      return circle
    },

    async loadComments(place: PostPlace) {
      const page = await getPostComments({ ...place, pageSize: 1000, isHasChildren: 0 })
      this.commentLists[place.postId] = page.data ?? []
      return page
    },

    likeTopic: (post: CirclePost) => toggleLike(post, { postId: post.postId, commentId: '', likeTypeEnum: 'LIKE_POST' }),
    likeComment: (postId: Id, comment: PostComment) => toggleLike(comment, { postId, commentId: comment.id, likeTypeEnum: 'LIKE_COMMENT' }),

    /* Published names, which the app itself doesn't use */

    getCircleDetail(id: Id): Promise<Circle | null> { return this.loadCircle(id) },
    getTopicCommentList(place: PostPlace): Promise<Rows<PostComment>> { return this.loadComments(place) },
  },
})(pinia)

resetAtLogout(commentStore)
