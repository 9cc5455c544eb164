import { deleteSpaceComment, findOpinions, findReplies, likeSpaceComment, postOpinion, postReply } from '@/api/sharedGovernance'
import { addComment, addReply, commentsOf, commentViewFor, getComment, removeComment } from '../comments/comments.ts'
import { setLiked } from '../comments/likes.ts'
import type { Thread } from '../comments/records.ts'
import { pageOf } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'

const content = read.words(1000)

/** The members' opinions on how their space is governed. */
export function opinionCalls(api: Api): void {
  const spaces = new Spaces(api)

  function getThread(user: User, sourceId: number): Thread {
    spaces.mustBeFormal(user, sourceId)
    return { scene: 'space', sourceId }
  }

  function getReadable(user: User, id: number) {
    const comment = getComment(api, 'space', id)
    spaces.mustBeFormal(user, comment.sourceId)
    return comment
  }

  const viewFor = (user: User, spaceId: number) => commentViewFor(api, user.id, (userId) => {
    const { nickName, headImageUrl } = spaces.personIn(spaceId, userId)
    return { createByNickName: nickName, createByHeadImageUrl: headImageUrl }
  })

  api.answer(findOpinions, { sourceId: read.id, ...read.paging }, (user, { sourceId, ...paging }) => {
    const comments = commentsOf(api, getThread(user, sourceId))
    const opinions = comments.filter(({ parentId }) => !parentId).reverse()
    const { data, totalCount } = pageOf(opinions, paging)
    const toView = viewFor(user, sourceId)
    return {
      data: data.map(opinion => ({ ...toView(opinion), commentCount: comments.filter(({ parentId }) => parentId === opinion.id).length })),
      totalCount,
      stats: { participantCount: new Set(opinions.map(({ userId }) => userId)).size, totalCommentCount: totalCount },
    }
  })

  api.answer(findReplies, { parentCommentId: read.id, ...read.paging }, (user, { parentCommentId, ...paging }) => {
    const opinion = getReadable(user, parentCommentId)
    const replies = commentsOf(api, opinion).filter(({ parentId }) => parentId === parentCommentId)
    const { data, totalCount } = pageOf(replies, paging)
    return { data: data.map(viewFor(user, opinion.sourceId)), totalCount }
  })

  api.answer(postOpinion, { sourceId: read.id, content }, (user, input) => void addComment(api, getThread(user, input.sourceId), user.id, input.content))
  api.answer(postReply, { replyCommentId: read.id, replyUserId: read.optional(read.id), content }, (user, input) => {
    addReply(api, getReadable(user, input.replyCommentId), user.id, input.content, input.replyUserId)
  })
  api.answer(likeSpaceComment, { targetId: read.id, likeSts: read.oneOf([0, 1]) }, (user, { targetId, likeSts }) =>
    setLiked(api, user.id, getReadable(user, targetId).id, likeSts === 1))

  api.answer(deleteSpaceComment, { commentId: read.id }, (user, { commentId }) => {
    const comment = getReadable(user, commentId)
    if (comment.userId !== user.id) spaces.mustGovern(user, spaces.mainNodeOf(comment.sourceId).id)
    removeComment(api, comment)
  })
}
