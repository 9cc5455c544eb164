import { JoinAnswer } from '@/api/joining'
import { BusinessStatus } from '@/api/notice'
import { TodoStatus, type TodoCode, type TodoItem } from '@/api/todo'
import { VoteChoice } from '@/api/vote'
import type { CardButton } from '@/components/kit/cardButton'
import { openPage } from '@/platform/navigation'
import { ContractTab } from '@/store/groupCard'
import { openDiscussionScore, openDiscussionVote } from '@/utils/discussionTools'
import { openOrder, type OrderView } from '@/utils/finance'
import { answerApplication, answerRoleVote, openSettingsVote, type AnswerHost } from '@/utils/governance'
import { enterSigning } from '@/utils/signing'
import { openOwnTask } from '@/utils/task'

export type TodoButton = CardButton<(host: AnswerHost) => unknown>

/** What a card shows besides its title and text. */
export interface Card {
  buttons: TodoButton[]
  /** A task can still be done when it is late. Its deadline lies far ahead, so it counts in days. */
  isTask?: boolean
  taskLevel?: number
  subject?: { name: string, text: string }
  member?: { nickName: string, headImageUrl: string }
  hidesDeadline?: boolean
}

const done = (text: string): TodoButton[] => [{ text, type: 'done' }]

/** The choices of a question while it is open, and afterwards what became of it. */
function question({ businessStatus, status }: TodoItem, choices: TodoButton[]): TodoButton[] {
  if (businessStatus === BusinessStatus.AGREED) return done('已同意')
  if (businessStatus === BusinessStatus.REFUSED) return done('已拒绝')
  if (status === TodoStatus.DONE) return done('已失效')
  return status === TodoStatus.PENDING ? choices : []
}

const yesOrNo = (answer: (isAgreed: boolean, host: AnswerHost) => unknown): TodoButton[] => [
  { text: '拒绝', type: 'info', act: host => answer(false, host) },
  { text: '同意', act: host => answer(true, host) },
]

const task = ({ templateType, contentData }: TodoItem<'TSEXP' | 'TSIVP'>): Card => ({
  isTask: true,
  taskLevel: contentData.taskLevel,
  buttons: [{ text: '前往任务', act: () => openOwnTask(templateType === 'TSEXP' ? 'executor' : 'checker', contentData) }],
})

function roleVote(todo: TodoItem<'TPZLR' | 'YCTPZLR' | 'TPAYCKJ'>): Card {
  const { voteId, motionType, parentMotionType } = todo.contentData
  const openMotion = () => openPage('pages/spaceGovernanceVote/spaceGovernanceVote', { voteId, parentMotionType, motionType, fromDaiBan: 1 })
  const vote = (isAgreed: boolean, host: AnswerHost) => answerRoleVote(todo.businessGroup, isAgreed ? VoteChoice.AGREE : VoteChoice.OPPOSE, host)
  const choices = motionType ? [{ text: '前往投票', act: openMotion }] : yesOrNo(vote)
  return { member: todo.contentData, buttons: question(todo, choices) }
}

const signing = ({ status, expTime }: TodoItem, contractId: number, tab?: number): Card => ({
  buttons: status === TodoStatus.OVERDUE ? done('已过期') : [{ text: '前往处理', act: host => enterSigning(contractId, expTime, host, tab) }],
})

const payment = (view: OrderView) => ({ contentData }: TodoItem<'SPFKSQ' | 'PAYQR' | 'PAYTK'>): Card => ({
  hidesDeadline: true,
  buttons: [{ text: '前往处理', type: 'info', act: () => openOrder(view, { id: contentData.id, spaceId: contentData.paySpaceId }) }],
})

const cards: { [Code in TodoCode]: (todo: TodoItem<Code>) => Card } = {
  TSEXP: task,
  TSIVP: task,
  KJSZXG: ({ businessGroup, contentData }) => ({ buttons: [{ text: '前往投票', act: host => openSettingsVote(businessGroup, contentData, host) }] }),
  TPYISH: ({ contentData }) => ({
    subject: { name: '投票主题', text: contentData.voteQuestion },
    buttons: [{ text: '前往投票', act: host => openDiscussionVote(contentData, host, '投票已结束') }],
  }),
  TPZLR: roleVote,
  YCTPZLR: roleVote,
  TPAYCKJ: roleVote,
  TPBYCJK: () => ({ buttons: [] }),
  SQJEKJ: todo => ({
    buttons: question(todo, yesOrNo((isAgreed, host) => answerApplication(todo.businessGroup, isAgreed ? JoinAnswer.AGREE : JoinAnswer.REFUSE, host))),
  }),
  PFFQYS: ({ contentData }) => ({
    subject: { name: '评分主题', text: contentData.scoreQuestion },
    buttons: [{ text: '前往评分', act: host => openDiscussionScore(contentData, host) }],
  }),
  QYSHXG: todo => signing(todo, todo.contentData.id, ContractTab.CONVERSATION),
  HYDQR: todo => signing(todo, todo.contentData.contractId),
  HYDSC: todo => signing(todo, todo.contentData.contractId),
  THDQZ: todo => signing(todo, todo.contentData.contractId),
  SPFKSQ: payment('approval'),
  PAYQR: payment('payment'),
  PAYTK: payment('refund'),
}

/** A newer back end may know kinds that this app doesn't. */
export const hasCard = ({ templateType }: TodoItem): boolean => Object.hasOwn(cards, templateType)

export const toCard = <Code extends TodoCode>(todo: TodoItem<Code>): Card => cards[todo.templateType](todo)
