/*
 * Seeds three discussions, the first of them filled with votes, score sheets and forms that are
 * also posted to its chat as cards. Three local helpers follow one pattern: create the tool,
 * record what people entered, then post a card that carries the tool's id. Items dated far enough
 * back have outlived their minutes by now, and a single `endDue` call after the last of them
 * settles those. Two small discussions without further content follow.
 */
import type { DiscussFormCard, DiscussScoreCard, DiscussVoteCard } from '@/api/cards'
import { FormTemplate, ToolStatus, type FormContent } from '@/api/discussionTool'
import { toFormContent } from '@/api/formTemplates'
import { MessageType } from '@/api/message'
import { scoreItems } from '@/api/scoreTable'
import { VoteChoice, VoteStatus } from '@/api/vote'
import { postCard, postMessage } from '../chats/groups.ts'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { closeDiscussion, createDiscussion } from '../discussions/discussions.ts'
import { createForm, giveScore, startDiscussionVote, startScore } from '../discussions/tools.ts'
import type { User } from '../users/records.ts'
import { recordChoice } from '../votes/votes.ts'
import type { Demo } from './index.ts'

const { AGREE, OPPOSE } = VoteChoice

/** The best option for every item, but the second best for every `nth`. */
const scoresWithFlaws = (nth: number) => Object.fromEntries(scoreItems.map(({ type, options }, index) => [type, options.at(index % nth ? -1 : -2)!.value]))

/** A discussion with ended and running votes, scores and forms, each with its card in the chat; an ended one; and one without the governor. */
export function seedDiscussions(api: Api, demo: Demo) {
  const { gu, zhou, lin, wang } = demo.users
  // These four take part in the discussion and also in each vote and score started within it.
  const userIds = [gu, zhou, lin, wang].map(({ id }) => id)
  const draft = { name: '并网验收方案议事', nodeId: demo.spaces.storage.node.id, promoterId: gu.id, userIds }
  const gridAcceptance = happened(100, () => createDiscussion(api, draft))
  const { groupId } = gridAcceptance

  // The card needs both ids, that of the tool in the discussion and that of the vote behind it. It
  // says RUNNING even for a vote whose time is long past, because ending is left to `endDue`
  // below.
  function putToVote(question: string, minutes: number, choices: [voter: User, choice: VoteChoice, opinion?: string][], description = '') {
    const { tool, vote } = startDiscussionVote(api, gridAcceptance, { userId: zhou.id, userIds, question, description, minutes })
    for (const [voter, choice, opinion] of choices) recordChoice(api, vote, voter.id, choice, opinion)
    const voteOverTime = formatTime(vote.expireTime)
    const card: DiscussVoteCard = { voteId: tool.id, spaceVoteId: vote.id, voteQuestion: question, voteStatus: VoteStatus.RUNNING, voteOverTime }
    postCard(api, { type: MessageType.MSG_CARD_DISCUSS_VOTE, card, sendId: zhou.id, groupId })
    return { tool, vote }
  }

  // `flawEvery` spaces out the weaker scores, starting with the first item: 3 gives the second
  // best option to items 0, 3 and 6 and so on, and the best to the others. It must be at least 1,
  // and each item needs two or more options.
  function askForScores(question: string, minutes: number, description: string, sheets: [scorer: User, flawEvery: number, comment: string][]) {
    const tool = startScore(api, gridAcceptance, { userId: lin.id, userIds, question, description, minutes })
    for (const [scorer, nth, evaluate] of sheets) giveScore(api, tool, scorer.id, { scores: scoresWithFlaws(nth), evaluate })
    const card: DiscussScoreCard = { scoreId: tool.id, scoreQuestion: question, scoreStatus: ToolStatus.RUNNING, scoreOverTime: formatTime(tool.expireTime) }
    postCard(api, { type: MessageType.MSG_CARD_DISCUSS_SCORE, card, sendId: lin.id, groupId })
    return tool
  }

  function shareForm(fileName: string, fileTemplateId: FormTemplate, entries: FormContent) {
    // Goes through the template's own fields, so an entry under an unknown key is dropped and a
    // field without an entry keeps its start value.
    const fileContent = toFormContent(fileTemplateId, ({ field, startValue }) => entries[field] ?? startValue)
    const form = createForm(api, gridAcceptance, { userId: wang.id, fileName, fileTemplateId, fileContent })
    const card: DiscussFormCard = { formId: form.id, fileName, fileTemplateId }
    postCard(api, { type: MessageType.MSG_CARD_DISCUSS_FORM, card, sendId: wang.id, groupId })
    return form
  }

  // Opened 96 hours ago for 30 minutes, so it is overdue when `endDue` runs.
  const passedVote = happened(96, () => putToVote('消防通道按 6 米预留', 30, [[gu, AGREE, '消防验收的硬性要求'], [zhou, AGREE], [lin, AGREE]]))
  const failedVote = happened(72, () => putToVote('设备分两批进场', 30, [[zhou, AGREE], [lin, OPPOSE, '场地只够卸一次货'], [wang, OPPOSE]]))
  happened(25.2, () => postMessage(api, { sendId: zhou.id, groupId, content: '并网验收还有几件事要定，我先发起投票。' }))
  // Two of the four voters agree, one opposes and lin does not vote, so those in favour are
  // exactly half of all voters.
  const tiedVote = happened(25.1, () => putToVote('验收前先做一次满功率试运行', 60, [[gu, AGREE], [zhou, AGREE], [wang, OPPOSE]]))
  // Ninety minutes from 25 hours ago ended 23.5 hours ago.
  const endedScore = happened(25, () => askForScores('储能区布置方案 V3', 90, '请对照第三版总平面图评分。', [[gu, 3, '布置紧凑，检修通道还可以再宽一些。'], [zhou, 4, '']]))
  const productForm = happened(24.9, () => shareForm('电站收益权产品信息', FormTemplate.FINANCIAL_PRODUCT, {
    cell_1: '临港储能二期收益权一号',
    cell_2: '年化 4.6%',
    cell_3: '收益权转让',
    cell_5: '3000 万元',
    cell_6: '36 个月',
    cell_12: '峰谷价差与容量租赁收入',
  }))
  // 0.3 hours is 18 minutes, which leaves 72 of the 90 minutes. The score below is 12 minutes old
  // and has 48 of its 60 left.
  const runningVote = happened(0.3, () => putToVote('并网验收定在下周三上午', 90, [[zhou, AGREE]], '供电公司周三上午可以到场，错过要再等两周。'))
  const runningScore = happened(0.2, () => askForScores('并网检测单位的服务', 60, '评分结果将作为续约的参考。', [[wang, 2, '响应及时，报告出得偏慢。']]))
  const projectForm = happened(0.1, () => shareForm('二期并网项目信息', FormTemplate.PROJECT_INFORMATION, {
    cell_1: '王启明',
    cell_7: '临港储能电站二期',
    cell_8: '上海市浦东新区临港新片区',
  }))
  // Has to follow all votes and scores, since one that is added later with its time already past
  // would miss this call.
  api.deadlines.endDue()

  // The draft supplies the node and gu as promoter, and the fields after the spread replace its
  // name and participants.
  const siteChoice = happened(600, () => createDiscussion(api, { ...draft, name: '升压站选址比选', userIds: [zhou.id, lin.id] }))
  closeDiscussion(api, siteChoice)
  // zhou replaces gu as promoter and only lin is listed, which keeps gu out of this discussion.
  const spareParts = happened(200, () => createDiscussion(api, { ...draft, name: '备品备件清单核对', promoterId: zhou.id, userIds: [lin.id] }))

  return { gridAcceptance, siteChoice, spareParts, passedVote, failedVote, tiedVote, runningVote, endedScore, runningScore, productForm, projectForm }
}
