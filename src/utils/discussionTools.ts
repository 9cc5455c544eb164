import { AccessStatus, checkFormAccess, checkScoreAccess, checkVoteAccess, type ToolAccess, type ToolPlace } from '@/api/discussionTool'
import { VoteStatus } from '@/api/vote'
import { openPage, whileHere } from '@/platform/navigation'
import { openForm } from './formPages'
import type { AnswerHost, Refusal } from './governance'

interface Tool {
  /** The field of the notice's data that names the vote, the score or the form. */
  idField: string
  check: (place: ToolPlace) => Promise<ToolAccess>
  open: (data: Record<string, any>) => unknown
  /** The matter's name in the text that refuses a user who has left. */
  matter: string
  refused: string
  ended: string
  result: (access: ToolAccess) => string
}

export type ToolName = 'vote' | 'score' | 'form'

const outcomeWords: Record<number, string | undefined> = { [VoteStatus.PASSED]: '通过', [VoteStatus.FAILED]: '未通过' }

const tools: Record<ToolName, Tool> = {
  vote: {
    idField: 'discussionVoteId',
    check: checkVoteAccess,
    open: ({ discussionVoteId, voteId }) => openPage('pages/discussion/vote/voting-details', { id: discussionVoteId, voteId }),
    matter: '议事投票',
    refused: '无法投票',
    ended: '议事投票已结束',
    result: ({ voteStatus }) => `本次投票结果：${outcomeWords[voteStatus!] ?? '暂无结果'}`,
  },
  score: {
    idField: 'discussionScoreId',
    check: checkScoreAccess,
    open: ({ discussionScoreId }) => openPage('pages/discussion/score/rating-details', { id: discussionScoreId }),
    matter: '议事评分',
    refused: '无法评分',
    ended: '议事评分已结束',
    result: ({ score }) => `结果是：综合评分：${score ?? 0}`,
  },
  form: {
    idField: 'discussionFileId',
    check: checkFormAccess,
    open: ({ fileTemplateId, fileName, discussionFileId }) => openForm(fileTemplateId, { fileName, formId: discussionFileId }),
    matter: '议事',
    refused: '无法参与',
    ended: '该表单已删除',
    result: () => '',
  },
}

/** Opens a discussion's vote, score or form, unless the user has left the discussion or it has ended. */
export async function openDiscussionTool(name: ToolName, contentData: Record<string, any>, { explain }: AnswerHost, endedTitle?: string): Promise<unknown> {
  const { idField, check, open, matter, refused, ended, result } = tools[name]
  const { spaceId, discussionId, spaceType, [idField]: businessId } = contentData
  const access = await whileHere(check({ spaceId, discussionId, businessId }))
  const refuse = (note: string): Refusal => ({ title: refused, note, confirmText: '知道了', icon: '/static/basic/unhappy-icon.png' })
  switch (access.status) {
    case AccessStatus.OPEN: return open(contentData)
    case AccessStatus.LEFT_SPACE: return explain(refuse(`您已不是${spaceType}数字空间：${access.spaceName}成员，无法参与${matter}`))
    case AccessStatus.LEFT_DISCUSSION: return explain(refuse(`您已不是议事：${access.discussionName}频道成员，无法参与${matter}`))
    case AccessStatus.ENDED: return explain({ title: endedTitle ?? ended, note: result(access), confirmText: '知道了' })
  }
}
