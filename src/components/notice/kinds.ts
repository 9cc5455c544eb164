/*
 * Decides what a notice's card offers. Small builders turn texts and acts into kinds, and the
 * `kinds` table gives each code its kind. `findNoticeKind` looks a notice up by category and code,
 * with a fallback for the category, while `buttonsInIndustry` goes by the code alone. A kind then
 * works out its buttons from the notice: `businessStatus` tells how it was answered, `status`
 * whether it is still open. The kinds are shared constants and hold nothing about a single notice.
 */
import { ReviewState } from '@/api/circleMember'
import type { InvitationStatus } from '@/api/invite'
import { JoinAnswer } from '@/api/joining'
import type { LeadApplication } from '@/api/lead'
import { BusinessStatus, NoticeStatus, type NoticeCategory, type SystemMessageItem } from '@/api/notice'
import {
  noticeKinds,
  type ContractData,
  type ContractInvitationData,
  type DiscussionFormData,
  type DiscussionScoreData,
  type DiscussionVoteData,
  type NoticeCode,
  type NoticeData,
  type OrderData,
  type RoleVoteData,
  type SpaceData,
} from '@/api/noticeData'
import { SpaceType, type SpaceContent } from '@/api/space'
import { VoteChoice } from '@/api/vote'
import type { ApplicationNotice } from '@/api/warrant'
import { openPage, relaunch } from '@/platform/navigation'
import { openWarrantReview } from '@/utils/circles'
import { openDiscussionForm, openDiscussionScore, openDiscussionVote } from '@/utils/discussionTools'
import { answerApplication, answerRoleVote, openSettingsVote } from '@/utils/governance'
import { enterContract } from '@/utils/signing'
import * as business from './business'
import { answerJoinRequest } from './circles'
import { answerContract, enterJoinedSpace, joinSpace, refuseSpace } from './invitations'
import type { Act, IndustryHost, NoticeButton, NoticeHost, NoticeKind } from './notice'
import { enterPartySpace, openAmendment, openSigning } from './signing'

const button = <Data, Host = NoticeHost>(text: string, act: Act<Data, Host>): NoticeButton<Data, Host> => ({ text, act })
const refuse = <Data, Host = NoticeHost>(act: Act<Data, Host>): NoticeButton<Data, Host> => ({ text: '拒绝', type: 'info', act })
/**
 * Returns a whole list, unlike `button` and `refuse`, because such a text stands alone in place of
 * the buttons. It has no act.
 */
const done = (text: string): NoticeButton<unknown, unknown>[] => [{ text, type: 'done' }]
/**
 * The buttons stay the same whatever state the notice is in. The same array is handed out each
 * time, so it mustn't be changed.
 */
const offer = <Data>(...buttons: NoticeButton<Data>[]): NoticeKind<Data> => ({ buttons: () => buttons })
/**
 * A card without buttons. The notice is still shown, whereas one for which `findNoticeKind` gives
 * undefined is hidden.
 */
const silent = offer()

/** The answer's text, indexed by `businessStatus`. */
const answers = ['', '已同意', '已拒绝', '已失效']

const payment = button('查看付款单', business.viewOrder('payment'))
const receipt = button('查看收款单', business.viewOrder('receipt'))
const approval = offer(button('查看审批', business.viewOrder('approval')))
const refund = offer(button('查看退款单', business.viewOrder('refund')))
/**
 * Missing `isPayer` counts as the receiving side: only a payer gets the payment order.
 */
const ownSideOfOrder: NoticeKind<OrderData> = { buttons: ({ contentData }) => [contentData.isPayer ? payment : receipt] }
const merchant = offer(button('前往查看', business.openMerchant))
const merchantSettings = offer(button('前往查看', business.openMerchantSettings))

const leadApplication: NoticeKind<LeadApplication> = {
  // Zero means unanswered; any other value picks its text, so 3 gives 已失效. `status` isn't looked
  // at here, whereas inside an industry an unanswered lead can be answered only while it is open.
  buttons: ({ businessStatus }) => businessStatus ? done(answers[businessStatus]!) : [refuse(business.refuseLead), button('确认', business.confirmLead)],
  buttonsInIndustry({ businessStatus, status }) {
    if (businessStatus) return done(answers[businessStatus]!)
    return status === NoticeStatus.OPEN ? [refuse(business.refuseLead), button('同意', business.confirmLead)] : []
  },
}
const ownProject: NoticeKind<SpaceData> = {
  buttons: () => [button('立即进入项目空间，开始工作', business.enterSpace(SpaceType.PROJECT))],
  buttonsInIndustry: () => [button('立即进入项目空间，开始工作', business.moveToProject)],
}
/**
 * Outside an industry this stays silent; the button exists only in the industry's own list.
 */
const otherProjects: NoticeKind = { ...silent, buttonsInIndustry: () => [button('去看看其他项目', () => relaunch('pages/leilan/index'))] }

const joinRequest: NoticeKind = {
  buttons({ businessStatus, status }) {
    // Any answer, whichever it was, reads 已处理. An unanswered request that is no longer open gets
    // no buttons.
    if (businessStatus !== BusinessStatus.PENDING) return done('已处理')
    return status === NoticeStatus.OPEN ? [refuse(answerJoinRequest(ReviewState.REJECTED)), button('同意', answerJoinRequest(ReviewState.APPROVED))] : []
  },
}
const reviewWarrant = button<ApplicationNotice, unknown>('前往审核', ({ contentData }) => openWarrantReview(contentData))
const warrantApplication: NoticeKind<ApplicationNotice> = {
  buttons({ status }) {
    if (status === NoticeStatus.OPEN) return [reviewWarrant]
    // A void notice is shown as handled, and one in any other closed state has no button. The
    // industry's list below offers the review regardless of `status`.
    return status === NoticeStatus.VOID ? done('已处理') : []
  },
  buttonsInIndustry: () => [reviewWarrant],
}

/**
 * Expiry is tested first, so the wrapped function never sees an expired notice. The result has
 * `buttons` only: a kind that also needs `details` or `buttonsInIndustry` must add them itself.
 */
const unlessExpired = <Data>(buttons: NoticeKind<Data>['buttons']): NoticeKind<Data> =>
  ({ buttons: notice => notice.status === NoticeStatus.EXPIRED ? done('已过期') : buttons(notice) })

/**
 * Indexed by `businessStatus`: 0 offers the answers, 1 the way into the space, 2 the refusal. For
 * a value beyond these, such as 3, the YQJRKJ entry falls back on an empty list.
 */
const spaceAnswers = [[refuse(refuseSpace), button('同意', joinSpace)], [button('进入数字空间', enterJoinedSpace)], done('已拒绝')]
const contractChannel = button<ContractData>('前往频道', ({ contentData }) => enterContract(contentData.contractId))
/**
 * Contract invitations go by `sts` in their data, not by `businessStatus`. The record type makes
 * the compiler demand an entry for every status.
 */
const contractAnswers: Record<InvitationStatus, NoticeButton<ContractInvitationData>[]> = {
  PENDING: [refuse(answerContract('REJECTED')), button('同意', answerContract('APPROVED'))],
  APPROVED: [contractChannel],
  REJECTED: done('已拒绝'),
  CANCELED: done('邀请已取消'),
}
/**
 * The fallback covers a status that the types don't know: such a card has no buttons.
 */
const contractInvitation = unlessExpired<ContractInvitationData>(({ contentData }) => contractAnswers[contentData.sts] ?? [])
const contractNews = unlessExpired(() => [contractChannel])

/**
 * The order of the tests matters. An answer outranks the state, so `businessStatus` 1 with a void
 * `status` reads 已同意; unanswered and void reads 已失效; unanswered and open offers the choices. An
 * unanswered notice that has expired shows nothing.
 */
const question = (...choices: NoticeButton[]): NoticeKind => ({
  buttons({ businessStatus, status }) {
    if (businessStatus !== BusinessStatus.PENDING) return done(answers[businessStatus]!)
    if (status === NoticeStatus.VOID) return done('已失效')
    return status === NoticeStatus.OPEN ? choices : []
  },
})

const roleVote: NoticeKind<RoleVoteData> = {
  ...question(
    refuse(({ businessGroup }, host) => answerRoleVote(businessGroup!, VoteChoice.OPPOSE, host)),
    button('同意', ({ businessGroup }, host) => answerRoleVote(businessGroup!, VoteChoice.AGREE, host)),
  ),
  // The whole data describes the member who is voted on, so it is passed on as it is.
  details: member => ({ member }),
}
/**
 * Built with `offer`, not `question`, so the way to the vote stays open on a void notice too.
 */
const settingsVote = offer(button<SpaceContent>('前往投票', ({ businessGroup, contentData }, host) => openSettingsVote(businessGroup!, contentData, host)))
const application = question(
  refuse(({ businessGroup }, host) => answerApplication(businessGroup!, JoinAnswer.REFUSE, host)),
  button('同意', ({ businessGroup }, host) => answerApplication(businessGroup!, JoinAnswer.AGREE, host)),
)

/**
 * The button doesn't depend on the notice's state; `details` supplies the question and the end
 * time for the countdown.
 */
const discussionVote: NoticeKind<DiscussionVoteData> = {
  buttons: () => [button('前往投票', ({ contentData }, host) => openDiscussionVote(contentData, host))],
  details: ({ voteQuestion, overTime }) => ({ subject: { name: '投票问题', text: voteQuestion }, countdown: { name: '投票倒计时', overTime } }),
}
const discussionScore: NoticeKind<DiscussionScoreData> = {
  buttons: () => [button('前往评分', ({ contentData }, host) => openDiscussionScore(contentData, host))],
  details: ({ scoreQuestion, overTime }) => ({ subject: { name: '评分主题', text: scoreQuestion }, countdown: { name: '评分倒计时', overTime } }),
}
const discussionForm: NoticeKind<DiscussionFormData> = {
  buttons: () => [button('前往查看', ({ contentData }, host) => openDiscussionForm(contentData, host))],
  details: ({ fileName }) => ({ subject: { name: '表单名称', text: fileName } }),
}

const partySpace = offer(button('前往空间', enterPartySpace))
const signing = unlessExpired(() => [button('前往处理', openSigning)])
const amendment = unlessExpired(() => [button('前往处理', openAmendment)])
const friendRequest = offer(button('前往处理', () => openPage('pages/address-book/friend-apply')))

/** The card of every kind, held to the data that the back end sends with it. */
const kinds: { [Code in NoticeCode]: NoticeKind<NoticeData[Code]> } = {
  XTXX: silent,
  SHHYS: friendRequest,
  SHHYJ: silent,

  YQJRKJ: unlessExpired(({ businessStatus }) => spaceAnswers[businessStatus] ?? []),
  SQJEKJ: application,
  SQJRKJ: { buttons: ({ businessStatus }) => businessStatus === BusinessStatus.REFUSED ? [] : [button('进入数字空间', business.enterSpace(SpaceType.ENTERPRISE))] },
  TJRZTG: silent,
  TJRZBH: offer(button('前往查看', business.enterSpace(SpaceType.ENTERPRISE))),

  KJSZXG: settingsVote,
  TPZLR: roleVote,
  YCTPZLR: roleVote,
  TPAYCKJ: roleVote,
  TPBYCJK: silent,
  SZZLR: silent,
  YCZLR: silent,
  YCSZKJ: silent,

  TPYISH: discussionVote,
  PFFQYS: discussionScore,
  CRYSBD: discussionForm,

  YQGWQY: contractInvitation,
  HYQDYQ: contractInvitation,
  HZQDYQ: contractInvitation,
  QYTHYQ: contractInvitation,
  HYQYGS: contractNews,
  HYQYCY: contractNews,
  HYZZGS: contractNews,
  HYDQR: signing,
  HYDSC: signing,
  QYSHXG: amendment,
  QYWCC: partySpace,
  QYWCE: partySpace,

  TSSWP: offer(button('查看任务', business.viewTask('executor'))),
  TSSIP: offer(button('查看任务', business.viewTask('checker'))),

  HTFKSQ: offer(payment),
  HTFKTG: approval,
  HTFKBH: approval,
  HTFKZF: ownSideOfOrder,
  YHDEFK: offer({ text: '复制', type: 'info', act: business.copy }, payment),
  QYFKWC: offer(payment),
  HTFKYS: offer(receipt),
  PSOPY: refund,
  PSOPC: refund,
  PSOPX: ownSideOfOrder,

  SKSHCG: merchant,
  SKSHSB: merchant,
  ZZKTCG: merchantSettings,
  WZKTCG: merchantSettings,
  FZKTSC: merchantSettings,

  YCPRA: leadApplication,
  YCPRM: ownProject,
  YCTSS: otherProjects,
  RQSHS: joinRequest,
  WTAPR: warrantApplication,
}

/** What a category shows of notices whose kind has no card there. Without an entry they are hidden. */
const otherNotices: Partial<Record<NoticeCategory, NoticeKind>> = {
  XXTZ: silent,
  YQXX: unlessExpired(() => []),
  QYDT: silent,
  HYGX: silent,
  DBQY: silent,
  DBPF: discussionScore as NoticeKind,
  BDXZ: discussionForm as NoticeKind,
  QZSH: silent,
}

/** The kind that is found by a notice's code fits that notice's data, which the compiler can't follow. */
export function findNoticeKind(pageCode: string, { templateType }: Pick<SystemMessageItem, 'templateType'>): NoticeKind | undefined {
  // The casts only satisfy the types. Either value may be unknown at run time, so the lookups
  // below must cope with a miss.
  const category = pageCode as NoticeCategory
  const code = templateType as NoticeCode
  // A code's own card is used only in the categories listed for it. TPZLR in DBTP finds
  // `roleVote`; an unknown code in YQXX gets that category's entry, and one in DBSH gets
  // undefined, as there is no entry.
  return noticeKinds[code]?.categories.includes(category) ? kinds[code] as NoticeKind : otherNotices[category]
}

/**
 * The category plays no part here. An unknown code and a kind without `buttonsInIndustry` both
 * give an empty list: SQJRKJ, which has a button elsewhere, has none in an industry.
 */
export const buttonsInIndustry = (notice: SystemMessageItem): NoticeButton<unknown, IndustryHost>[] =>
  (kinds[notice.templateType as NoticeCode] as NoticeKind | undefined)?.buttonsInIndustry?.(notice) ?? []
