import type { DiscussFormCard, DiscussScoreCard, DiscussVoteCard } from '@/api/cards'
import { FormTemplate, ToolStatus } from '@/api/discussion'
import { VoteChoice, VoteStatus } from '@/api/vote'
import { MESSAGE_TYPE } from '@/common/enums'
import { postCard, postMessage } from '../chats/groups.ts'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Demo } from '../core/area.ts'
import { happened } from '../core/happened.ts'
import type { User } from '../users/records.ts'
import { recordChoice } from '../votes/votes.ts'
import { createDiscussion } from './discussions.ts'
import { createForm, giveScore, startDiscussionVote, startScore } from './tools.ts'

const { AGREE, OPPOSE } = VoteChoice

/** A discussion with ended and running votes, scores and forms, each with its card in the chat. */
export function seedDiscussions(api: Api, demo: Demo) {
  const { gu, zhou, lin, wang } = demo.users
  const userIds = [gu, zhou, lin, wang].map(({ id }) => id)
  const draft = { name: '并网验收方案议事', nodeId: demo.spaces.storage.node.id, promoterId: gu.id, userIds }
  const gridAcceptance = happened(100, () => createDiscussion(api, draft))
  const { groupId } = gridAcceptance

  function putToVote(question: string, minutes: number, choices: [voter: User, choice: VoteChoice, opinion?: string][]) {
    const { tool, vote } = startDiscussionVote(api, gridAcceptance, { userId: zhou.id, userIds, question, minutes })
    for (const [voter, choice, opinion] of choices) recordChoice(api, vote, voter.id, choice, opinion)
    const voteOverTime = formatTime(vote.expireTime)
    const card: DiscussVoteCard = { voteId: tool.id, spaceVoteId: vote.id, voteQuestion: question, voteStatus: VoteStatus.RUNNING, voteOverTime }
    postCard(api, { type: MESSAGE_TYPE.MSG_CARD_DISCUSS_VOTE, card, sendId: zhou.id, groupId })
    return { tool, vote }
  }

  function askForScores(question: string, minutes: number, scores: [scorer: User, score: number][]) {
    const tool = startScore(api, gridAcceptance, { userId: lin.id, userIds, question, minutes })
    for (const [scorer, score] of scores) giveScore(api, tool, scorer.id, score)
    const card: DiscussScoreCard = { scoreId: tool.id, scoreQuestion: question, scoreStatus: ToolStatus.RUNNING, scoreOverTime: formatTime(tool.expireTime) }
    postCard(api, { type: MESSAGE_TYPE.MSG_CARD_DISCUSS_SCORE, card, sendId: lin.id, groupId })
    return tool
  }

  function shareForm(fileName: string, fileTemplateId: FormTemplate) {
    const form = createForm(api, gridAcceptance, { userId: wang.id, fileName, fileTemplateId })
    const card: DiscussFormCard = { formId: form.id, fileName, fileTemplateId }
    postCard(api, { type: MESSAGE_TYPE.MSG_CARD_DISCUSS_FORM, card, sendId: wang.id, groupId })
    return form
  }

  const passedVote = happened(96, () => putToVote('消防通道按 6 米预留', 30, [[gu, AGREE, '消防验收的硬性要求'], [zhou, AGREE], [lin, AGREE]]))
  const failedVote = happened(72, () => putToVote('设备分两批进场', 30, [[zhou, AGREE], [lin, OPPOSE, '场地只够卸一次货'], [wang, OPPOSE]]))
  happened(25.2, () => postMessage(api, { sendId: zhou.id, groupId, content: '并网验收还有几件事要定，我先发起投票。' }))
  const tiedVote = happened(25.1, () => putToVote('验收前先做一次满功率试运行', 60, [[gu, AGREE], [zhou, AGREE], [wang, OPPOSE]]))
  const endedScore = happened(25, () => askForScores('储能区布置方案 V3', 90, [[gu, 86], [zhou, 91]]))
  const productForm = happened(24.9, () => shareForm('电站收益权产品信息', FormTemplate.FINANCIAL_PRODUCT))
  const runningVote = happened(0.3, () => putToVote('并网验收定在下周三上午', 90, [[zhou, AGREE]]))
  const runningScore = happened(0.2, () => askForScores('并网检测单位的服务', 60, [[wang, 78]]))
  const projectForm = happened(0.1, () => shareForm('二期并网项目信息', FormTemplate.PROJECT_INFORMATION))
  api.deadlines.endDue()

  return { gridAcceptance, passedVote, failedVote, tiedVote, runningVote, endedScore, runningScore, productForm, projectForm }
}
