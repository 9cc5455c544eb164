import { defineStore } from 'pinia'
import { CircleRole, getCircle, roleIn, toBit, type Circle } from '@/api/circle'
import type { CirclePost, Likeable, PostPlace } from '@/api/circlePost'
import { getPostComments, setLike, type PostComment } from '@/api/postComment'
import type { Id, Rows } from '@/common/call'
import { pinia } from './pinia'
import { resetAtLogout } from './resetAtLogout'

async function changeLike(item: Likeable, isLiked: boolean, target: Omit<Parameters<typeof setLike>[0], 'likeStsEnum'>) {
  await setLike({ ...target, likeStsEnum: isLiked ? 'LIKE' : 'UNLIKE' })
  item.likeCount = Math.max(0, Number(item.likeCount ?? 0) + toBit(isLiked) - (item.myLikeSts ?? 0))
  item.myLikeSts = toBit(isLiked)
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

    likeTopic: (post: CirclePost, isLiked: boolean) => changeLike(post, isLiked, { postId: post.postId, commentId: '', likeTypeEnum: 'LIKE_POST' }),
    likeComment: (postId: Id, comment: PostComment, isLiked: boolean) => changeLike(comment, isLiked, { postId, commentId: comment.id, likeTypeEnum: 'LIKE_COMMENT' }),

    /* Published names, which the app itself doesn't use */

    getCircleDetail(id: Id): Promise<Circle | null> { return this.loadCircle(id) },
    getTopicCommentList(place: PostPlace): Promise<Rows<PostComment>> { return this.loadComments(place) },
  },
})(pinia)

resetAtLogout(commentStore)
