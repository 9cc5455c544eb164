import { ReviewState } from '@/api/circleMember'
import { JoinAnswer } from '@/api/joining'
import { BusinessStatus, NoticeStatus, type SystemMessageItem } from '@/api/notice'
import { SpaceType } from '@/api/space'
import { VoteChoice } from '@/api/vote'
import type { ApplicationNotice } from '@/api/warrant'
import { openPage } from '@/platform/navigation'
import { openWarrantReview } from '@/utils/circles'
import { openDiscussionTool, type ToolName } from '@/utils/discussionTools'
import { answerApplication, answerRoleVote, openSettingsVote } from '@/utils/governance'
import { enterContract } from '@/utils/signing'
import * as business from './business'
import { answerJoinRequest } from './circles'
import { answerContract, enterJoinedSpace, joinSpace, refuseSpace } from './invitations'
import type { Act, NoticeButton, NoticeKind } from './notice'
import { enterPartySpace, openSigning } from './signing'

/** The kinds of notice and the buttons of each, keyed by the back end's codes. */
type Kinds = Record<string, NoticeKind>

const button = (text: string, act: Act): NoticeButton => ({ text, act })
const refuse = (act: Act): NoticeButton => ({ text: '拒绝', type: 'info', act })
const done = (text: string): NoticeButton[] => [{ text, type: 'done' }]
const offer = (...buttons: NoticeButton[]): NoticeKind => ({ buttons: () => buttons })
const openTool = (name: ToolName): Act => ({ contentData }, host) => openDiscussionTool(name, contentData, host)
const silent = offer()

/** The answer's text, indexed by `businessStatus`. */
const answers = ['', '已同意', '已拒绝', '已失效']

const payment = button('查看付款单', business.viewOrder('payment'))
const receipt = button('查看收款单', business.viewOrder('receipt'))
const approval = offer(button('查看审批', business.viewOrder('approval')))
const refund = offer(button('查看退款单', business.viewOrder('refund')))
const ownSideOfOrder: NoticeKind = { buttons: ({ contentData }) => [contentData.isPayer ? payment : receipt] }
const merchant = offer(button('前往查看', business.openMerchant))
const merchantSettings = offer(button('前往查看', business.openMerchantSettings))
const task = offer(button('查看任务', business.viewTask))

const leadAnswers = [refuse(business.refuseProjectLead), button('确认', business.confirmProjectLead)]

const joinRequest: NoticeKind = {
  buttons({ businessStatus, status }) {
    if (businessStatus !== BusinessStatus.PENDING) return done('已处理')
    return status === NoticeStatus.OPEN ? [refuse(answerJoinRequest(ReviewState.REJECTED)), button('同意', answerJoinRequest(ReviewState.APPROVED))] : []
  },
}
const reviewWarrant = button('前往审核', ({ contentData }) => openWarrantReview(contentData as ApplicationNotice))
const warrantApplication: NoticeKind = {
  buttons({ status }) {
    if (status === NoticeStatus.OPEN) return [reviewWarrant]
    return status === NoticeStatus.VOID ? done('已处理') : []
  },
}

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
  TSSWP: task,
  TSSIP: task,
}

const unlessExpired = (buttons: NoticeKind['buttons']): NoticeKind => ({ buttons: notice => notice.status === NoticeStatus.EXPIRED ? done('已过期') : buttons(notice) })

const spaceAnswers = [[refuse(refuseSpace), button('同意', joinSpace)], [button('进入数字空间', enterJoinedSpace)], done('已拒绝')]
const contractChannel = button('前往频道', ({ contentData }) => enterContract(contentData.contractId))
const contractAnswers: Record<string, NoticeButton[]> = {
  PENDING: [refuse(answerContract('REJECTED')), button('同意', answerContract('APPROVED'))],
  APPROVED: [contractChannel],
  REJECTED: done('已拒绝'),
  CANCELED: done('邀请已取消'),
}
const contractInvitation = unlessExpired(({ contentData }) => contractAnswers[contentData.sts] ?? [])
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

const question = (...choices: NoticeButton[]): NoticeKind => ({
  buttons({ businessStatus, status }) {
    if (businessStatus !== BusinessStatus.PENDING) return done(answers[businessStatus]!)
    if (status === NoticeStatus.VOID) return done('已失效')
    return status === NoticeStatus.OPEN ? choices : []
  },
})

const roleVote: NoticeKind = {
  ...question(
    refuse(({ businessGroup }, host) => answerRoleVote(businessGroup!, VoteChoice.OPPOSE, host)),
    button('同意', ({ businessGroup }, host) => answerRoleVote(businessGroup!, VoteChoice.AGREE, host)),
  ),
  hasMember: true,
}
const settingsVote = offer(button('前往投票', ({ businessGroup, contentData }, host) => openSettingsVote(businessGroup!, contentData, host)))
const discussionVote: NoticeKind = { ...offer(button('前往投票', openTool('vote'))), subject: ['投票问题', 'voteQuestion'], countdown: '投票倒计时' }
const application = question(
  refuse(({ businessGroup }, host) => answerApplication(businessGroup!, JoinAnswer.REFUSE, host)),
  button('同意', ({ businessGroup }, host) => answerApplication(businessGroup!, JoinAnswer.AGREE, host)),
)

const partySpace = offer(button('前往空间', enterPartySpace))
const signing: NoticeKind = { buttons: ({ status }) => status === NoticeStatus.EXPIRED ? done('已过期') : [button('前往处理', openSigning)] }
const friendRequest = offer(button('前往处理', () => openPage('pages/address-book/friend-apply')))

/** Keyed by the category's code, then by the notice's. "*" matches every other notice; without it, other notices are hidden. */
const categories: Record<string, Kinds> = {
  XXTZ: { ...system, '*': silent },
  YQXX: { ...invitations, '*': unlessExpired(() => []) },
  QYDT: { QYWCC: partySpace, QYWCE: partySpace, '*': silent },
  HYGX: { SHHYS: friendRequest, '*': silent },
  DBSH: { SQJEKJ: application },
  DBTP: { TPYISH: discussionVote, TPZLR: roleVote, YCTPZLR: roleVote, TPAYCKJ: roleVote, KJSZXG: settingsVote },
  DBQY: { QYSHXG: signing, HYDQR: signing, HYDSC: signing, '*': silent },
  DBPF: { '*': { ...offer(button('前往评分', openTool('score'))), subject: ['评分主题', 'scoreQuestion'], countdown: '评分倒计时' } },
  BDXZ: { '*': { ...offer(button('前往查看', openTool('form'))), subject: ['表单名称', 'fileName'] } },
  QZSH: { RQSHS: joinRequest, WTAPR: warrantApplication, '*': silent },
}

export const findKind = (pageCode: string, { templateType }: Pick<SystemMessageItem, 'templateType'>): NoticeKind | undefined =>
  categories[pageCode]?.[templateType] ?? categories[pageCode]?.['*']
