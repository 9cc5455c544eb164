/*
 * Takes the data of a notice or to-do and leads the user into the tool behind it, or tells him why
 * that is impossible. An exported opener starts its access check at once and passes the pending
 * promise to openTool, together with the page to open and its texts. openTool awaits the check and
 * then either runs `open` or hands a refusal to the host's `explain`.
 */
import { AccessStatus, checkFormAccess, checkScoreAccess, checkVoteAccess, type ToolAccess } from '@/api/discussionTool'
import type { DiscussionData, DiscussionFormData, DiscussionScoreData, DiscussionVoteData } from '@/api/noticeData'
import { VoteStatus } from '@/api/vote'
import { openPage, whileHere } from '@/platform/navigation'
import { openForm } from './formPages'
import type { AnswerHost, Refusal } from './governance'

/** The ways from a notice or a to-do to a discussion's vote, score or form. */

interface Tool {
  /**
   * Already running when the tool object is built, so one object serves one opening.
   */
  check: Promise<ToolAccess>
  open: () => unknown
  /** The matter's name in the text that refuses a user who has left. */
  matter: string
  /**
   * Title for a user who has left the space or the discussion.
   */
  refused: string
  ended: string
  /**
   * Without it, the notice about an ended tool has an empty note.
   */
  result?: (access: ToolAccess) => string
}

/** Opens the tool, unless the user has left the discussion or the tool has ended. */
async function openTool({ spaceType }: DiscussionData, { explain }: AnswerHost, { check, open, matter, refused, ended, result }: Tool): Promise<unknown> {
  const access = await whileHere(check)
  const refuse = (note: string): Refusal => ({ title: refused, note, confirmText: '知道了', icon: '/static/basic/unhappy-icon.png' })
  switch (access.status) {
    case AccessStatus.OPEN: return open()
    case AccessStatus.LEFT_SPACE: return explain(refuse(`您已不是${spaceType}数字空间：${access.spaceName}成员，无法参与${matter}`))
    case AccessStatus.LEFT_DISCUSSION: return explain(refuse(`您已不是议事：${access.discussionName}频道成员，无法参与${matter}`))
    case AccessStatus.ENDED: return explain({ title: ended, note: result?.(access) ?? '', confirmText: '知道了' })
  }
}

/**
 * The three checks take the same shape. Only the business id differs: that of the vote, the score
 * or the file.
 */
const placeOf = ({ spaceId, discussionId }: DiscussionData, businessId: number) => ({ spaceId, discussionId, businessId })

/**
 * Other statuses have no entry, so the caller's `??` supplies the fallback words.
 */
const outcomeWords: Record<number, string | undefined> = { [VoteStatus.PASSED]: '通过', [VoteStatus.FAILED]: '未通过' }

export const openDiscussionVote = (data: DiscussionVoteData, host: AnswerHost, ended = '议事投票已结束') => openTool(data, host, {
  check: checkVoteAccess(placeOf(data, data.discussionVoteId)),
  open: () => openPage('pages/discussion/vote/voting-details', { id: data.discussionVoteId, voteId: data.voteId }),
  matter: '议事投票',
  refused: '无法投票',
  ended,
  // A status of PASSED gives 本次投票结果：通过. A missing status finds no word and gives 暂无结果.
  result: ({ voteStatus }) => `本次投票结果：${outcomeWords[voteStatus!] ?? '暂无结果'}`,
})

export const openDiscussionScore = (data: DiscussionScoreData, host: AnswerHost) => openTool(data, host, {
  check: checkScoreAccess(placeOf(data, data.discussionScoreId)),
  open: () => openPage('pages/discussion/score/rating-details', { id: data.discussionScoreId }),
  matter: '议事评分',
  refused: '无法评分',
  ended: '议事评分已结束',
  // A missing score reads as 0, just like a real score of 0.
  result: ({ score }) => `结果是：综合评分：${score ?? 0}`,
})

export const openDiscussionForm = (data: DiscussionFormData, host: AnswerHost) => openTool(data, host, {
  check: checkFormAccess(placeOf(data, data.discussionFileId)),
  // The template id selects the page, and the file's id travels as `formId`.
  open: () => openForm(data.fileTemplateId, { fileName: data.fileName, formId: data.discussionFileId }),
  matter: '议事',
  refused: '无法参与',
  ended: '该表单已删除',
})
