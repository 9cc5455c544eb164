/*
 * Decides which buttons and details a system message shows, from its category and its code. Small
 * builders make buttons and kinds, the kinds are grouped in one table for each category, and
 * `findKind` looks a notice up there. What a kind shows follows from the notice's `status` and
 * `businessStatus` at the time its `buttons` function is called. The actions themselves come from
 * the neighbouring modules and receive the notice and its host when a button is tapped.
 */
import { ReviewState } from '@/api/circleMember'
import type { InvitationStatus } from '@/api/invite'
import { JoinAnswer } from '@/api/joining'
import { BusinessStatus, NoticeStatus, type NoticeCategory, type SystemMessageItem } from '@/api/notice'
import type { ContractData, ContractInvitationData, NoticeCode, NoticeData, OrderData, RoleVoteData } from '@/api/noticeData'
import { SpaceType } from '@/api/space'
import { VoteChoice } from '@/api/vote'
import type { ApplicationNotice } from '@/api/warrant'
import { openPage } from '@/platform/navigation'
import { openWarrantReview } from '@/utils/circles'
import { openDiscussionForm, openDiscussionScore, openDiscussionVote } from '@/utils/discussionTools'
import { answerApplication, answerRoleVote, openSettingsVote } from '@/utils/governance'
import { enterContract } from '@/utils/signing'
import * as business from './business'
import { answerJoinRequest } from './circles'
import { answerContract, enterJoinedSpace, joinSpace, refuseSpace } from './invitations'
import type { Act, NoticeButton, NoticeKind } from './notice'
import { enterPartySpace, openAmendment, openSigning } from './signing'

/** The kinds of one category, each held to the data that the back end sends with it. */
type Kinds = { [Code in NoticeCode]?: NoticeKind<NoticeData[Code]> } & {
  /** The development back end sends none of these three. */
  QYWCE?: NoticeKind<NoticeData['QYWCC']>
  HYQYCY?: NoticeKind<ContractData>
  HYZZGS?: NoticeKind<ContractData>
  /** Shows every other notice of the category. Without it, other notices are hidden. */
  others?: NoticeKind | NoticeKind<NoticeData['PFFQYS']> | NoticeKind<NoticeData['CRYSBD']>
}

/**
 * Has no `type`, which sets it apart from the `info` of a refusal and the `done` of a given
 * answer.
 */
const button = <Data>(text: string, act: Act<Data>): NoticeButton<Data> => ({ text, act })
const refuse = <Data>(act: Act<Data>): NoticeButton<Data> => ({ text: '拒绝', type: 'info', act })
/**
 * Returns a whole list and not one button, so it can be the full result of `buttons`. It has no
 * `act`, as there is nothing left to do.
 */
const done = (text: string): NoticeButton[] => [{ text, type: 'done' }]
/**
 * For kinds whose buttons depend on nothing in the notice. Every call returns the same array, so
 * callers must not change it.
 */
const offer = <Data>(...buttons: NoticeButton<Data>[]): NoticeKind<Data> => ({ buttons: () => buttons })
/**
 * A known kind with an empty button list. As `others` it keeps a notice visible without buttons,
 * whereas a missing kind hides it.
 */
const silent = offer()

/** The answer's text, indexed by `businessStatus`. */
const answers = ['', '已同意', '已拒绝', '已失效']

const payment = button('查看付款单', business.viewOrder('payment'))
const receipt = button('查看收款单', business.viewOrder('receipt'))
const approval = offer(button('查看审批', business.viewOrder('approval')))
const refund = offer(button('查看退款单', business.viewOrder('refund')))
/**
 * Both sides of an order get the same notice code, so `isPayer` in the data picks the payment slip
 * or the receipt.
 */
const ownSideOfOrder: NoticeKind<OrderData> = { buttons: ({ contentData }) => [contentData.isPayer ? payment : receipt] }
const merchant = offer(button('前往查看', business.openMerchant))
const merchantSettings = offer(button('前往查看', business.openMerchantSettings))

const leadAnswers = [refuse(business.refuseProjectLead), button('确认', business.confirmProjectLead)]

/**
 * An answered request shows 已处理 whatever its `status` is. A pending one can be answered only while
 * the notice is open, and otherwise shows no buttons.
 */
const joinRequest: NoticeKind = {
  buttons({ businessStatus, status }) {
    if (businessStatus !== BusinessStatus.PENDING) return done('已处理')
    return status === NoticeStatus.OPEN ? [refuse(answerJoinRequest(ReviewState.REJECTED)), button('同意', answerJoinRequest(ReviewState.APPROVED))] : []
  },
}
const reviewWarrant = button<ApplicationNotice>('前往审核', ({ contentData }) => openWarrantReview(contentData))
/**
 * Looks at `status` alone: open leads to the review, void shows 已处理, and any other state shows
 * nothing.
 */
const warrantApplication: NoticeKind<ApplicationNotice> = {
  buttons({ status }) {
    if (status === NoticeStatus.OPEN) return [reviewWarrant]
    return status === NoticeStatus.VOID ? done('已处理') : []
  },
}

/**
 * Most codes here share a kind built above. YCPRA offers its two answers only while
 * `businessStatus` is 0; with 2 it shows `answers[2]`, 已拒绝. SQJRKJ drops its button once the
 * request was refused, as there is then no space to enter.
 */
const system: Kinds = {
  WTAPR: warrantApplication,
  YCPRA: { buttons: ({ businessStatus }) => businessStatus ? done(answers[businessStatus]!) : leadAnswers },
  YCPRM: offer(button('立即进入项目空间，开始工作', business.enterSpace(SpaceType.PROJECT))),
  HTFKSQ: offer(payment),
  QYFKWC: offer(payment),
  HTFKBH: approval,
  HTFKTG: approval,
  HTFKZF: ownSideOfOrder,
  PSOPX: ownSideOfOrder,
  YHDEFK: offer({ text: '复制', type: 'info', act: business.copy }, payment),
  HTFKYS: offer(receipt),
  SKSHCG: merchant,
  SKSHSB: merchant,
  ZZKTCG: merchantSettings,
  WZKTCG: merchantSettings,
  FZKTSC: merchantSettings,
  PSOPY: refund,
  PSOPC: refund,
  SQJRKJ: { buttons: ({ businessStatus }) => businessStatus === BusinessStatus.REFUSED ? [] : [button('进入数字空间', business.enterSpace(SpaceType.ENTERPRISE))] },
  TJRZBH: offer(button('前往查看', business.enterSpace(SpaceType.ENTERPRISE))),
  TSSWP: offer(button('查看任务', business.viewTask('executor'))),
  TSSIP: offer(button('查看任务', business.viewTask('checker'))),
}

/**
 * Expiry comes before everything else: the wrapped function isn't even called then, so it need not
 * handle that state.
 */
const unlessExpired = <Data>(buttons: NoticeKind<Data>['buttons']): NoticeKind<Data> =>
  ({ buttons: notice => notice.status === NoticeStatus.EXPIRED ? done('已过期') : buttons(notice) })

/**
 * Indexed by `businessStatus`: 0 can still be answered, 1 leads into the joined space, 2 shows the
 * refusal. The order of the entries is therefore part of their meaning. A status of 3 has no
 * entry, and the lookup falls back to no buttons.
 */
const spaceAnswers = [[refuse(refuseSpace), button('同意', joinSpace)], [button('进入数字空间', enterJoinedSpace)], done('已拒绝')]
const contractChannel = button<ContractData>('前往频道', ({ contentData }) => enterContract(contentData.contractId))
/**
 * Keyed by the invitation's own state in `contentData.sts`, not by the notice's `businessStatus`.
 * The record type makes the compiler demand an entry for each state.
 */
const contractAnswers: Record<InvitationStatus, NoticeButton<ContractInvitationData>[]> = {
  PENDING: [refuse(answerContract('REJECTED')), button('同意', answerContract('APPROVED'))],
  APPROVED: [contractChannel],
  REJECTED: done('已拒绝'),
  CANCELED: done('邀请已取消'),
}
/**
 * A state that the table doesn't know yields no buttons instead of undefined.
 */
const contractInvitation = unlessExpired<ContractInvitationData>(({ contentData }) => contractAnswers[contentData.sts] ?? [])
const contractNews = unlessExpired(() => [contractChannel])

const invitations: Kinds = {
  YQJRKJ: unlessExpired(({ businessStatus }) => spaceAnswers[businessStatus] ?? []),
  YQGWQY: contractInvitation,
  HYQDYQ: contractInvitation,
  HZQDYQ: contractInvitation,
  QYTHYQ: contractInvitation,
  HYQYGS: contractNews,
  HYQYCY: contractNews,
  HYZZGS: contractNews,
}

/**
 * A yes-or-no question that can be answered once. The order of the checks matters: a given answer
 * wins over a void notice, so `businessStatus` 2 on a void notice shows 已拒绝 and not 已失效. The
 * choices appear only when the question is both pending and open.
 */
const question = (...choices: NoticeButton[]): NoticeKind => ({
  buttons({ businessStatus, status }) {
    if (businessStatus !== BusinessStatus.PENDING) return done(answers[businessStatus]!)
    if (status === NoticeStatus.VOID) return done('已失效')
    return status === NoticeStatus.OPEN ? choices : []
  },
})

/**
 * Takes its button rules from `question` and adds the member to be voted on. Both answers need
 * `businessGroup`, which is asserted here and not checked.
 */
const roleVote: NoticeKind<RoleVoteData> = {
  ...question(
    refuse(({ businessGroup }, host) => answerRoleVote(businessGroup!, VoteChoice.OPPOSE, host)),
    button('同意', ({ businessGroup }, host) => answerRoleVote(businessGroup!, VoteChoice.AGREE, host)),
  ),
  // The notice's data is itself the member's record, so it is passed on whole.
  details: member => ({ member }),
}
/**
 * The vote is cast elsewhere, so this offers one way in, whatever the notice's state.
 */
const settingsVote: Kinds['KJSZXG'] = offer(button('前往投票', ({ businessGroup, contentData }, host) => openSettingsVote(businessGroup!, contentData, host)))
const application = question(
  refuse(({ businessGroup }, host) => answerApplication(businessGroup!, JoinAnswer.REFUSE, host)),
  button('同意', ({ businessGroup }, host) => answerApplication(businessGroup!, JoinAnswer.AGREE, host)),
)

/**
 * Pairs the question and the deadline with their labels, so that whatever displays them needs no
 * knowledge of this code's field names.
 */
const discussionVote: Kinds['TPYISH'] = {
  buttons: () => [button('前往投票', ({ contentData }, host) => openDiscussionVote(contentData, host))],
  details: ({ voteQuestion, overTime }) => ({ subject: { name: '投票问题', text: voteQuestion }, countdown: { name: '投票倒计时', overTime } }),
}
const discussionScore: Kinds['PFFQYS'] = {
  buttons: () => [button('前往评分', ({ contentData }, host) => openDiscussionScore(contentData, host))],
  details: ({ scoreQuestion, overTime }) => ({ subject: { name: '评分主题', text: scoreQuestion }, countdown: { name: '评分倒计时', overTime } }),
}
/**
 * Unlike the vote and the score, a form has no countdown.
 */
const discussionForm: Kinds['CRYSBD'] = {
  buttons: () => [button('前往查看', ({ contentData }, host) => openDiscussionForm(contentData, host))],
  details: ({ fileName }) => ({ subject: { name: '表单名称', text: fileName } }),
}

const partySpace = offer(button('前往空间', enterPartySpace))
const signing = unlessExpired(() => [button('前往处理', openSigning)])
const amendment = unlessExpired(() => [button('前往处理', openAmendment)])
const friendRequest = offer(button('前往处理', () => openPage('pages/address-book/friend-apply')))

/**
 * One code may stand in several categories, as WTAPR does in XXTZ and QZSH. The tables without
 * `others`, DBSH and DBTP, accept only the codes they list. DBPF and BDXZ list none and treat
 * every notice alike. In YQXX an unlisted notice still says when it has expired, but offers
 * nothing before that.
 */
const categories: Partial<Record<NoticeCategory, Kinds>> = {
  XXTZ: { ...system, others: silent },
  YQXX: { ...invitations, others: unlessExpired<unknown>(() => []) },
  QYDT: { QYWCC: partySpace, QYWCE: partySpace, others: silent },
  HYGX: { SHHYS: friendRequest, others: silent },
  DBSH: { SQJEKJ: application },
  DBTP: { TPYISH: discussionVote, TPZLR: roleVote, YCTPZLR: roleVote, TPAYCKJ: roleVote, KJSZXG: settingsVote },
  DBQY: { QYSHXG: amendment, HYDQR: signing, HYDSC: signing, others: silent },
  DBPF: { others: discussionScore },
  BDXZ: { others: discussionForm },
  QZSH: { RQSHS: joinRequest, WTAPR: warrantApplication, others: silent },
}

/** The kind that is found by a notice's code fits that notice's data, which the compiler can't follow. */
export function findKind(pageCode: string, { templateType }: Pick<SystemMessageItem, 'templateType'>): NoticeKind | undefined {
  // An unknown page code gives undefined, and the optional chaining below carries that through to
  // the result.
  const kinds = categories[pageCode as NoticeCategory]
  // The exact code wins over `others`. So DBPF with any code gives the score kind, while DBSH with
  // WTAPR gives undefined.
  return (kinds?.[templateType as NoticeCode] ?? kinds?.others) as NoticeKind | undefined
}
