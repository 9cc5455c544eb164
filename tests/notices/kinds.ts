/*
 * Pairs notice codes with functions that bring a back end into the right state and return what the
 * notice's card should say, offer and lead to. Small builders give the shapes that several kinds
 * share, and entries spread or override their results where a card differs. Ids and names are read
 * from the demo world when a function is called, so a case fits only the back end it was called
 * with. Where the demo world has no such notice, the function first raises it by acting on that
 * back end, which lasts beyond the call. The later states use the same shape, but as a list,
 * because one code may come up there more than once.
 */
import { handOverLead, refuseApplication } from '../../backend/industry/applications'
import { inviteToContract } from '../../backend/invitations/invitations'
import { startAttempt } from '../../backend/payments/paying'
import type { Order } from '../../backend/payments/records'
import type { Backend } from '../../backend/server'
import { submitForSigning } from '../../backend/signing/provider'
import { answerApplication } from '../../backend/spaces/joining'
import { Spaces } from '../../backend/spaces/spaces'
import { playStandIn } from '../../backend/testing'
import { changeRole } from '../../backend/votes/roleChanges'
import { JoinAnswer } from '../../src/api/joining'
import { PayType } from '../../src/api/merchantBusiness'
import type { NoticeCode } from '../../src/api/noticeData'
import { RoleChangeType } from '../../src/api/vote'
import type { PagePath } from '../../src/pages'
import type { Opened } from '../samples/watchedTest'

/** One notice of the world, and what its reader finds behind it. */
export interface Case {
  /** Words of its text, which tell it from the others of its kind. */
  about: string
  /** Words that the card takes from the notice's data. */
  details?: string | RegExp
  /**
   * Labels on the card before anything is tapped; an empty list means that the notice is only to
   * be read.
   */
  buttons: string[]
  /** The first is a button of the card, the others stand in what it opens. Without any, the card's last button is tapped. */
  taps?: string[]
  /**
   * Left out where the tap changes the card itself or brings up an explanation instead of a page.
   */
  opens?: Opened
  /** The card's buttons after an answer. */
  becomes?: string[]
  /**
   * Stands in place of `opens` where the button is still there but its vote or scoring has ended.
   */
  explains?: string
}
/**
 * A function and not a ready value, because some cases must change the back end before their
 * expectations hold. Calling it can therefore have side effects.
 */
type Describe = (backend: Backend) => Case

const news = (about: string): Describe => () => ({ about, buttons: [] })

/**
 * The last four characters of the name are cut off: a name of ten is looked for by its first six.
 * A name of four or fewer would leave an empty text, which tells nothing apart.
 */
const spaceHome = ({ space }: Backend['demo']['spaces']['qiming']): Opened =>
  ({ path: 'pages/space-details/space-details', shows: space.name.slice(0, -4), spaceId: space.id })

/**
 * Without a view nothing is spread into the query, which then holds `targetId` alone.
 */
const channelOf = ({ groupId, name }: { groupId: number, name: string }, view?: { tab: number }): Opened =>
  ({ path: 'pages/chat/chat-box', query: { targetId: groupId, ...view }, shows: name })

/**
 * The button's label settles the `type` in the query, so 查看审批 must open the page with type 2. The
 * keys also limit what `order` accepts: a label that is missing here does not compile.
 */
const orderViews = { 查看收款单: 0, 查看付款单: 1, 查看审批: 2, 查看退款单: 3 }
/**
 * The card is always found by the order's title. The page's id and text default to the order's
 * own, and a refund replaces both.
 */
const order = (button: keyof typeof orderViews, { id, title }: Order, shownId = id, shows = title): Case => ({
  about: title,
  buttons: [button],
  opens: { path: 'pages/pay/order-details/order-details', query: { id: shownId, type: orderViews[button] }, shows },
})
/** A refund's page bears its own number, and not the order's title. */
const refund = ({ api }: Backend, refunded: Order): Case => {
  // An order may have several refunds, and the last one in the table is taken. An order without
  // any would fail here, as there would be nothing to take the id and number from.
  const { id, number } = api.world.table('refunds').filter(({ orderId }) => orderId === refunded.id).at(-1)!
  return order('查看退款单', refunded, id, number)
}

const merchant = (about: string, { id }: { id: number }): Case => ({
  about,
  buttons: ['前往查看'],
  opens: { path: 'pages/tools/account-management/merchant-activation-see', query: { id, type: 'backlog', from: 'sysmessage' }, shows: '恒岳电气' },
})
/**
 * The name is used twice, as the end of the notice's text and as what the page shows: 分账 gives
 * 「恒岳电气」的分账 on the card and 分账 on the page.
 */
const business = (name: string): Describe => ({ demo }) => ({
  about: `「恒岳电气」的${name}`,
  buttons: ['前往查看'],
  opens: {
    path: 'pages/tools/account-management/merchantBusiness',
    query: { id: demo.merchants.hengyue.id, industryId: demo.platform.industries.energy.id },
    shows: name,
  },
})

/**
 * The path comes from the caller because the two task notices open different pages with the same
 * query.
 */
const task = (path: PagePath, { id, taskName }: { id: number, taskName: string }): Case =>
  ({ about: taskName, buttons: ['查看任务'], opens: { path, query: { taskId: id, businessType: 1 }, shows: taskName } })

/**
 * Ends the deadlines of all matters at once and not just of one, so whatever must stay open has to
 * be raised afterwards.
 */
function letTimeRunOut({ api }: Backend) {
  for (const deadline of api.deadlines.all()) api.deadlines.end(deadline)
}

/** In this project the governors vote, so a plain member has no say in his own removal. */
function propose(backend: Backend, type: RoleChangeType, person: 'lin' | 'zhou') {
  const { api, demo } = backend
  // Has to come before the new proposal. The other way round, it would also end the vote that was
  // just raised.
  letTimeRunOut(backend)
  // The `!` relies on the person being a member of the harbour node. The proposal is made in the
  // name of `gu`.
  changeRole(api, new Spaces(api).memberAt(demo.users[person].id, demo.settings.harbour.node.id)!, type, demo.users.gu.id)
}

/**
 * The order matters: a case without `taps` has its last button tapped, which here means agreeing.
 */
const question = ['拒绝', '同意']
const agreeing = (about: string, details?: RegExp): Case => ({ about, details, buttons: question, becomes: ['已同意'] })
/**
 * Refusing is the first button, so it has to be named in `taps`, while `agreeing` can leave them
 * out.
 */
const refusing = (about: string, details?: RegExp): Case => ({ about, details, buttons: question, taps: ['拒绝'], becomes: ['已拒绝'] })
/**
 * Agreeing does not leave the card by itself. The first tap answers, and only the last one, on a
 * button that the answer brings, leads to the channel.
 */
const joiningContract = (contract: { groupId: number, name: string }, ...choices: string[]): Case =>
  ({ about: contract.name, buttons: question, taps: ['同意', ...choices, '前往频道'], opens: channelOf(contract) })
/** The contract waits for a signature, for which its own view opens, or for an answer in its conversation. */
const conversation = { tab: 0 }
/**
 * With the default view the query is `targetId` and tab 1. A contract that waits for an answer
 * must be given `conversation` explicitly.
 */
const signing = (contract: { groupId: number, name: string }, view = { tab: 1 }): Case =>
  ({ about: contract.name, buttons: ['前往处理'], opens: channelOf(contract, view) })

/** The development back end sends none of these. */
type Unsent = 'HYQYCY' | 'HYZZGS' | 'QYWCE'

/** The type demands a case for every kind that the back end can send. What the demo world lacks is raised first. */
export const kinds: Record<Exclude<NoticeCode, Unsent>, Describe> = {
  XTXX: news('平台将于周日'),
  SHHYS: () => ({ about: '申请成为您的好友', buttons: ['前往处理'], opens: { path: 'pages/address-book/friend-apply', shows: '拉黑' } }),
  SHHYJ: news('赵一航拒绝了您的好友申请'),

  // Agreeing on the card is not enough: the space's rules must be accepted with 同意并加入 before the
  // button into the space appears.
  YQJRKJ: ({ demo }) =>
    ({ about: '邀请您加入「启明储能」', buttons: question, taps: ['同意', '同意并加入', '进入数字空间'], opens: spaceHome(demo.spaces.qiming) }),
  SQJEKJ: () => refusing('赵一航申请加入'),
  SQJRKJ({ api, demo }) {
    // The notice of success follows from an answer, so the waiting application is accepted first.
    answerApplication(api, demo.notices.application, JoinAnswer.AGREE)
    return { about: '您已成功加入', buttons: ['进入数字空间'], opens: spaceHome(demo.spaces.storage) }
  },
  TJRZTG: news('「启明储能」已认证'),
  TJRZBH: ({ demo }) => ({ about: '营业执照已过期', buttons: ['前往查看'], opens: spaceHome(demo.spaces.rejected) }),

  KJSZXG: ({ demo }) => ({
    about: '周雅宁提议修改',
    buttons: ['前往投票'],
    opens: { path: 'pages/space-set/space-set', shows: '同意', spaceId: demo.settings.harbour.space.id },
  }),
  // This vote is already running in the demo world. The pattern allows other text between the
  // label and the name.
  TPZLR: () => agreeing('任命林嘉树', /被设置的成员：.*林嘉树/),
  YCTPZLR(backend) {
    // The demo world has no vote on a dismissal, so one is proposed, after which the card can be
    // refused.
    propose(backend, RoleChangeType.DISMISS, 'zhou')
    return refusing('周雅宁', /被设置的成员：.*周雅宁/)
  },
  TPAYCKJ(backend) {
    propose(backend, RoleChangeType.REMOVE, 'lin')
    return agreeing('林嘉树', /被设置的成员：.*林嘉树/)
  },
  TPBYCJK(backend) {
    // The same proposal as in the case above, seen by its subject: he is told of the vote but gets
    // no buttons.
    propose(backend, RoleChangeType.REMOVE, 'lin')
    return { about: '是否将您移出空间', buttons: [] }
  },
  SZZLR: news('您已成为「华东储能产业联盟」的治理人'),
  YCZLR: news('您已不再是「华东储能产业联盟」的治理人'),
  YCSZKJ: news('您已被移出「华东储能产业联盟」'),

  TPYISH({ demo }) {
    const { tool, vote } = demo.discussions.runningVote
    // The countdown on the card takes hours of any length, so 126:05:09 fits, while the page must
    // show exactly two digits for them. The question becomes part of the pattern, so it must not
    // contain characters that have a meaning in regular expressions.
    return {
      about: '邀请您投票',
      details: new RegExp(`投票问题：${tool.voteQuestion}投票倒计时：\\d+:\\d\\d:\\d\\d`),
      buttons: ['前往投票'],
      opens: { path: 'pages/discussion/vote/voting-details', query: { id: tool.id, voteId: vote.id }, shows: /距离投票结束：\s?\d\d:\d\d:\d\d/ },
    }
  },
  // The scoring page is opened by the tool's id alone, whereas a vote needs the id of its tool and
  // its own.
  PFFQYS({ demo }) {
    const { id, scoreQuestion } = demo.discussions.runningScore
    return {
      about: '邀请您评分',
      details: new RegExp(`评分主题：${scoreQuestion}评分倒计时：\\d+:\\d\\d:\\d\\d`),
      buttons: ['前往评分'],
      opens: { path: 'pages/discussion/score/rating-details', query: { id }, shows: scoreQuestion },
    }
  },
  CRYSBD({ demo }) {
    const { id: formId, fileName } = demo.discussions.projectForm
    return {
      about: '邀请您填写表单',
      details: `表单名称：${fileName}`,
      buttons: ['前往查看'],
      opens: { path: 'pages/discussion/form/project-info-form', query: { formId, fileName }, shows: fileName },
    }
  },

  YQGWQY: ({ demo }) => joiningContract(demo.contracts.consultant),
  HYQDYQ({ api, demo: { contracts, users } }) {
    // Only `replacedId` sets this invitation apart from the one for QYTHYQ, where the invited
    // person is to take over an existing seat.
    inviteToContract(api, contracts.testing, { userId: users.zhou.id, byId: users.gu.id, party: 'PARTY_A', isAgent: true })
    return refusing(contracts.testing.name)
  },
  HZQDYQ: ({ demo }) => joiningContract(demo.contracts.fireSafety),
  QYTHYQ({ api, demo: { contracts, users } }) {
    inviteToContract(api, contracts.testing, { userId: users.zhou.id, byId: users.gu.id, party: 'PARTY_A', isAgent: true, replacedId: users.gu.id })
    return joiningContract(contracts.testing)
  },
  HYQYGS: ({ demo }) => ({ about: demo.contracts.trainer.name, buttons: ['前往频道'], opens: channelOf(demo.contracts.trainer) }),
  HYDQR: ({ demo }) => signing(demo.contracts.trainer),
  HYDSC: ({ demo }) => signing(demo.contracts.fireSafety),
  QYSHXG: ({ demo }) => signing(demo.contracts.civilWorks, conversation),
  QYWCC: ({ demo }) => ({ about: demo.contracts.purchase.name, buttons: ['前往空间'], opens: spaceHome(demo.spaces.storage) }),

  TSSWP: ({ demo }) => task('pages/task/pro/task-edit/task-edit', demo.tasks.sampling),
  TSSIP: ({ demo }) => task('pages/task/pro/task-acceptance/task-details', demo.tasks.inspection),

  HTFKSQ: ({ demo }) => order('查看付款单', demo.payments.toPay),
  HTFKTG: ({ demo }) => order('查看审批', demo.payments.inApproval),
  HTFKBH: ({ demo }) => order('查看审批', demo.payments.rejected),
  HTFKZF: ({ demo }) => order('查看收款单', demo.payments.refused),
  // Starting a large payment raises the notice. The card has a copy button in front, but 查看付款单
  // stays last, so the default tap still opens the order as `order` describes it.
  YHDEFK({ api, demo: { payments: { toPay }, users } }) {
    startAttempt(api, users.gu, toPay, PayType.LARGE)
    return { ...order('查看付款单', toPay), buttons: ['复制', '查看付款单'] }
  },
  QYFKWC: ({ demo }) => order('查看付款单', demo.payments.paid),
  // The same paid order as in the line above, seen from the receiving side: the page's type is 0
  // instead of 1.
  HTFKYS: ({ demo }) => order('查看收款单', demo.payments.paid),
  PSOPY: backend => refund(backend, backend.demo.payments.refundAsked),
  PSOPC: backend => refund(backend, backend.demo.payments.refunded),
  // Although this order was refunded, the notice leads to the payment, so the order's own id and
  // title are expected and not the refund's.
  PSOPX: ({ demo }) => order('查看付款单', demo.payments.refunded),

  SKSHCG: ({ demo }) => merchant('「恒岳电气」已开通', demo.merchants.hengyue),
  SKSHSB: ({ demo }) => merchant('「恒岳展陈」未能开通', demo.merchants.failed),
  ZZKTCG: business('支付宝'),
  WZKTCG: business('网银支付'),
  FZKTSC: business('分账'),

  // The buttons are overridden after the spread because agreeing is called 确认 here. 拒绝 keeps its
  // name, so the tap from `refusing` still finds it.
  YCPRA: () => ({ ...refusing('冷链园区储能改造'), buttons: ['拒绝', '确认'] }),
  YCPRM({ api, demo }) {
    // The project's space id comes from the handover, so this must run before the expectations are
    // built.
    const { id: spaceId } = handOverLead(api, demo.industry.application, { entId: demo.spaces.qiming.node.id })
    // Without `as const` the path would widen to a plain string before it is checked against the
    // type of `opens`.
    const opens = { path: 'pages/space-details/space-details', shows: '冷链园区', spaceId } as const
    return { about: '同意由您负责项目', buttons: ['立即进入项目空间，开始工作'], opens }
  },
  YCTSS({ api, demo }) {
    // Acts on the same application as the case above with the opposite outcome, so the two need
    // separate worlds.
    refuseApplication(api, demo.industry.application)
    return { about: '未选择您为负责人', buttons: [] }
  },
  // The last button is tapped as usual, but this card then says 已处理 and not 已同意.
  RQSHS: () => ({ about: '陈思雨申请加入', buttons: question, becomes: ['已处理'] }),
  WTAPR: ({ demo }) => ({
    about: '林嘉树申请',
    buttons: ['前往审核'],
    opens: { path: 'pages/circle/operations/personal', query: { circleId: demo.circles.builders.id, isCertifyPersonalCenter: 1 }, shows: '储能安装' },
  }),
}

/** The same kinds, after their matter has moved on. */
export const laterStates: [NoticeCode, string, Describe][] = [
  ['HYDSC', 'at the signing provider', (backend) => {
    const { fireSafety } = backend.demo.contracts
    submitForSigning(backend.api, fireSafety)
    playStandIn(backend, '电子签章服务商', fireSafety.name, '受理')
    // Button and page are the same as before the submission; only the words that identify the card
    // change.
    return { ...signing(fireSafety), about: '完成电子签章' }
  }],
  ['QYSHXG', 'answered long ago', ({ demo }) => signing(demo.contracts.amended, conversation)],
  ['QYSHXG', 'timed out', (backend) => {
    letTimeRunOut(backend)
    // The same contract offers 前往处理 in `kinds`; once its deadline has ended, only the expired
    // label is left.
    return { about: backend.demo.contracts.civilWorks.name, buttons: ['已过期'], taps: [] }
  }],
  ['TPZLR', 'timed out', (backend) => {
    letTimeRunOut(backend)
    return { about: '任命林嘉树', buttons: ['已失效'], taps: [] }
  }],
  ['KJSZXG', 'timed out', (backend) => {
    letTimeRunOut(backend)
    // The button survives the end of the vote, but tapping it brings an explanation instead of the
    // settings page.
    return { about: '周雅宁提议修改', buttons: ['前往投票'], explains: '投票已结束' }
  }],
  ['TPYISH', 'ended early', (backend) => {
    letTimeRunOut(backend)
    // The card's countdown gives way to fixed words, so a plain string replaces the pattern used
    // for the running vote.
    return { about: '邀请您投票', details: '投票倒计时：已结束', buttons: ['前往投票'], explains: '议事投票已结束' }
  }],
  ['PFFQYS', 'ended early', (backend) => {
    letTimeRunOut(backend)
    return { about: '邀请您评分', details: '评分倒计时：已结束', buttons: ['前往评分'], explains: '议事评分已结束' }
  }],
]
