/*
 * Builds the demo contracts by running the drafting, seating, staging and signing functions at
 * moments in the past. A `Story` is a contract draft with its people, age and stages; `write`
 * turns it into a contract that is not yet signed, and `sign` does the same and then signs it. The
 * seeders for organisations, positions and the project compose such stories and go on to act on
 * the contracts they get back, with comments, amendments, confirmations and invitations. Text
 * templates come before the first contract, and the spaces, equity items and positions in `Demo`
 * have to exist already.
 */
import type { Party } from '@/api/contractMember'
import type { ModuleType } from '@/api/contractModule'
import { toAmendCard } from '@/api/contractSigning'
import { MessageType } from '@/api/message'
import { SpaceType } from '@/api/space'
import { FinanceRight, ToolCode, type ToolGrant } from '@/api/tool'
import { DAY, formatDate } from '@/common/date'
import { postCard, postMessage } from '../chats/groups.ts'
import { findContractMember, nodeIdOf } from '../contracts/contracts.ts'
import { findOwnEnterprise, placeMember } from '../contracts/members.ts'
import { modulesOf, toModule } from '../contracts/modules.ts'
import type { Contract, Terms } from '../contracts/records.ts'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { inviteToContract } from '../invitations/invitations.ts'
import { askForAmendment } from '../signing/amendments.ts'
import { makePricingRule } from '../signing/attachment.ts'
import { answerEntry, entriesOf, startSigningConfirmation, toVote } from '../signing/confirmations.ts'
import { addComment, toComment } from '../signing/moduleComments.ts'
import { charterText, industryText, organisationText, projectText } from '../signing/sampleTexts.ts'
import { signContract } from '../signing/signContract.ts'
import { startContract, type ContractDraft } from '../signing/startContract.ts'
import { seedTextTemplates } from '../signing/templates.ts'
import type { Node } from '../spaces/records.ts'
import { addNode } from '../spaces/structure.ts'
import { toolsOf } from '../tools/catalogue.ts'
import type { Demo } from './index.ts'
import { planStage } from './stagePlans.ts'

/**
 * The stories name people by these ids, so the four users must have been given the ids 1 to 4 in
 * exactly this order.
 */
const [gu, zhou, lin, wang] = [1, 2, 3, 4] as const
/**
 * Runs while a story is being put together, before its `happened` starts, so the date counts from
 * today and not from the day the contract began.
 */
const inDays = (days: number) => formatDate(Date.now() + days * DAY)
const grant = (...toolCodes: ToolCode[]): ToolGrant[] => toolCodes.map(toolCode => ({ toolCode, authKeys: [] }))
/**
 * Takes its rights from the values of `FinanceRight`, so a right added there is granted here as
 * well. `grant` cannot be used for this, as it leaves `authKeys` empty.
 */
const finance: ToolGrant = { toolCode: ToolCode.ENTERPRISE_FINANCE_MGMT, authKeys: Object.values(FinanceRight) }

/** A stage with its first and last day, counted from today. */
type Plan = [name: string, firstDay: number, lastDay: number]

/**
 * The initiator is left out because `write` takes the first person of party A. Party A's list
 * therefore needs at least one person, while party B's may be empty, as for the consultant.
 */
interface Story extends Omit<ContractDraft, 'initiatorId'> {
  /** Each party's people. The first is its representative, and party A's has started the contract. */
  people: [partyA: number[], partyB: number[]]
  /**
   * A story for `sign` needs 2 or more, because the signature falls two days later: 40 gives a
   * contract begun 960 hours ago and signed 912 hours ago.
   */
  daysAgo: number
  /**
   * The days do not count from the start of the contract. The supervision contract begins 40 days
   * ago, so its first stage at -37 opens three days after that.
   */
  stages?: Plan[]
}

/**
 * Starting the contract and seating its people share one past moment, so nobody joins later than
 * the contract begins. The stages follow once `happened` has returned, since their days are
 * relative to today.
 */
function write(api: Api, { people, daysAgo, stages = [], ...draft }: Story): Contract {
  const contract = happened(24 * daysAgo, () => {
    const started = startContract(api, { ...draft, initiatorId: people[0][0]! })
    // Takes the party first and returns the callback for `forEach`, whose index decides who
    // represents the party. With `[[gu, zhou], [lin]]`, gu and lin become agents and zhou an
    // ordinary member.
    const seat = (party: Party) => (userId: number, index: number) => {
      // Needs the started contract, because the person's enterprise is looked up by the node on
      // his side of it.
      const entId = findOwnEnterprise(api, userId, nodeIdOf(started, party))
      placeMember(api, started, { userId, party, isAgent: index === 0, entId })
    }
    people[0].forEach(seat('PARTY_A'))
    people[1].forEach(seat('PARTY_B'))
    return started
  })
  for (const plan of stages) planStage(api, contract, ...plan)
  return contract
}

/** The parties sign two days after they have begun. */
function sign(api: Api, story: Story): Contract {
  const contract = write(api, story)
  // Signs directly, without opening a confirmation round. Stories that should show such a round
  // use `write` and call `startSigningConfirmation` themselves.
  happened(24 * (story.daysAgo - 2), () => signContract(api, contract))
  return contract
}

/**
 * Stores the comment on the module and then posts it as a card in the contract's group, so that it
 * appears in both places. The user has to be a member of the contract already.
 */
function comment(api: Api, contract: Contract, userId: number, moduleType: ModuleType, content: string) {
  // The contract must have a module of this type, as the result is used without a check.
  const module = modulesOf(api, contract.id).find(({ type }) => type === moduleType)!
  const written = toComment(api, addComment(api, contract, module, findContractMember(api, contract.id, userId)!, content))
  const card = { ...written, moduleName: toModule(contract, module).title }
  postCard(api, { type: MessageType.MSG_CARD_CONTRACT, card, sendId: userId, groupId: contract.groupId })
}

/** Party B asks, and party A's representative gives his answer if there is one. The card shows how it stands then. */
function askToAmend(api: Api, contract: Contract, askerId: number, answer?: 'APPROVED' | 'FAILED') {
  // The request has to exist before party A's entry can be found, and the answer has to be in
  // before the card is built, or the card would show the request as still open.
  const confirmation = askForAmendment(api, contract, findContractMember(api, contract.id, askerId)!)
  const entry = entriesOf(api, confirmation, 'PARTY_A')[0]!
  if (answer) answerEntry(api, entry, answer)
  const card = toAmendCard(contract.id, toVote(api, confirmation))
  // Whoever acted last sends the card: the person of party A's entry if there is an answer,
  // otherwise the asker. On the civil works contract, which gets no answer, that is lin.
  postCard(api, { type: MessageType.MSG_CARD_CONTRACT_AMEND, card, sendId: answer ? entry.userId : askerId, groupId: contract.groupId })
}

/** 启明储能 buys from 恒岳电气. 林嘉树 signs for 恒岳电气, while 王启明 is in the project only for a contract that is still being written. */
function seedProject(api: Api, { storage, units }: Demo['spaces'], { income }: Demo['equity']) {
  const { world } = api
  // All units are added 41 days ago, one day before the oldest contract that uses one, so a new
  // contract older than 40 days needs an earlier number here. The call stands among the arguments
  // of `sign` or `write`, so its own `happened` is over before that of the contract begins.
  const addUnit = (name: string) => happened(24 * 41, () => addNode(api, { spaceId: storage.space.id, parent: storage.node, name, isSigned: false }))
  // `more` is spread last, so it can add terms such as posts and equity shares or replace the ones
  // set here. The storage space's node is party A throughout, and party A pays.
  const about = (unit: Node, name: string, classification: Terms['classification'], amount: number, subject: string, more?: Partial<Terms>) => ({
    type: 'CONT_PRO' as const,
    name,
    partyaId: storage.node.id,
    partybId: unit.id,
    terms: { classification, amount, payer: 'PARTY_A' as const, content: projectText(subject), ...more },
  })

  const supervision = sign(api, {
    ...about(addUnit('施工监理组'), '施工监理委托合同', ['工程服务', '工程监理'], 186_000, '乙方对场地平整与基础施工进行全过程监理。'),
    people: [[zhou], [lin]],
    daysAgo: 40,
    stages: [['施工期监理', -37, -16], ['竣工资料审核', -15, -8]],
  })
  const civilWorks = sign(api, {
    ...about(addUnit('土建施工组'), '土建施工总承包合同', ['工程建设', '土建施工'], 1_280_000, '乙方承建储能舱基础、电缆沟与站内道路。'),
    people: [[gu], [lin]],
    daysAgo: 38,
    stages: [['基础施工', -35, -20], ['电缆沟与道路', -19, -5]],
  })
  // One stage is running and one still lies ahead, whereas the stages of the two contracts above
  // are both over.
  const software = sign(api, {
    ...about(addUnit('能量管理组'), '能量管理系统软件许可合同', ['技术服务', '软件许可'], 420_000, '乙方许可甲方在本电站使用能量管理系统，并负责部署与培训。'),
    people: [[gu], [lin]],
    daysAgo: 30,
    stages: [['部署与联调', -10, 25], ['试运行', 26, 55]],
  })
  // The posts are plain objects inside the contract's terms, so their ids are taken from the world
  // by hand.
  const posts = [
    { userId: gu, name: '项目经理', notes: '统筹进度、质量与成本，每周向各方通报一次。' },
    { userId: zhou, name: '并网验收专员', notes: '对接电网公司，准备并网检测与验收资料。' },
    { userId: lin, name: '电气安装工程师', notes: '负责储能舱电气接线与安装质量自检。' },
  ].map(post => ({ id: world.takeId(), ...post }))
  // Refers to an equity item by id and carries its title along, so `income` must have been seeded
  // before the contracts.
  const equityShares = [{ equityId: income.id, equityName: income.title, proportion: 8, obligationList: ['五年内免费更换衰减超标的电芯', '每季度提交一次电池健康报告'] }]
  // The three stages cover each case of a plan: -9 to -3 is over, -2 to 30 is running, and 31 to
  // 60 has yet to begin.
  const purchase = sign(api, {
    ...about(units.electric, '储能电池采购合同', ['设备采购', '储能设备'], 3_860_000, '甲方向乙方采购磷酸铁锂储能电池舱 4 套，总容量 20 MWh。', { posts, equityShares }),
    people: [[gu, zhou], [lin]],
    daysAgo: 11,
    stages: [['排产与出厂检验', -9, -3], ['到货与安装', -2, 30], ['并网调试', 31, 60]],
  })
  const testing = write(api, {
    ...about(addUnit('并网检测组'), '并网检测技术服务合同', ['技术服务', '检验检测'], 268_000, '乙方完成电站的并网性能检测，并出具检测报告。'),
    people: [[gu], [wang]],
    daysAgo: 4,
    stages: [['现场检测', 20, 35], ['出具报告', 36, 45]],
  })
  const fireSafety = write(api, {
    ...about(addUnit('消防工程组'), '消防系统安装合同', ['工程建设', '消防工程'], 352_000, '乙方安装储能舱的气体灭火与火灾报警系统。'),
    people: [[zhou], [lin]],
    daysAgo: 3,
    stages: [['安装与调试', 10, 40]],
  })

  // The contract is 72 hours old when its confirmation opens. Every entry the round returns is
  // approved at once, with the person's real name from the users table.
  happened(30, () => {
    for (const entry of entriesOf(api, startSigningConfirmation(api, fireSafety))) answerEntry(api, entry, 'APPROVED', world.table('users').get(entry.userId)!.realName)
  })
  // The three requests show three outcomes: this one is approved, the one on the purchase is
  // refused, and the one on the civil works stays unanswered. All three contracts were made by
  // `sign`.
  happened(48, () => askToAmend(api, software, lin, 'APPROVED'))
  happened(26, () => comment(api, purchase, zhou, 'SUBJECT', '乙方的开户行换了，请以最新的营业执照为准。'))
  // A tenth of an hour is six minutes, so gu's reply comes six minutes after zhou's comment.
  happened(25.9, () => comment(api, purchase, gu, 'SUBJECT', '收到#点赞; 查询地址 www.example.com/licence'))
  happened(25, () => askToAmend(api, purchase, lin, 'FAILED'))
  // zhou already represents party A, so gu is invited as an ordinary member.
  happened(20, () => inviteToContract(api, fireSafety, { userId: gu, byId: zhou, party: 'PARTY_A', isAgent: false }))
  happened(1, () => askToAmend(api, civilWorks, lin))
  return { purchase, civilWorks, supervision, software, testing, fireSafety }
}

function seedOrganisations(api: Api, { alliance, shanghai, testing, grids, jiangsu }: Demo['spaces']) {
  const allTools = grant(...toolsOf(SpaceType.ORGANISATION).map(({ toolCode }) => toolCode))
  // The upper organisation is party A, and the contract is named after the lower one. The given
  // terms are spread last, which lets the testing group replace the charter and the full set of
  // tools.
  const between = ({ node: upper }: { node: Node }, { node: lower }: { node: Node }, terms: Partial<Terms>) => ({
    type: 'CONT_ORG' as const,
    name: `${lower.name}共建合约`,
    partyaId: upper.id,
    partybId: lower.id,
    terms: { content: organisationText(upper.name, lower.name), charter: charterText, tools: allTools, ...terms },
  })
  const lasting = (targetName: string, progress = 0) => ({ targetName, timeLimitType: 'UNLIMITED' as const, endDateStr: '', progress })
  // The limit counts from today, like the stages. For the branch, `within(48, …)` ends on the same
  // day as the stage that closes at 48, so change the two together.
  const within = (days: number, targetName: string, progress = 0) => ({ targetName, timeLimitType: 'LIMITED' as const, endDateStr: inDays(days), progress })

  // Signed 140 days ago, before shanghai appears as the upper party in the contracts begun 99 and
  // 5 days ago.
  const branch = sign(api, {
    ...between(alliance, shanghai, { targets: [within(48, '发展会员企业 30 家', 62), lasting('组织技术交流', 40)] }),
    people: [[gu], [zhou]],
    daysAgo: 142,
    stages: [['筹建', -140, -90], ['发展会员', -89, 48]],
  })
  const amended = sign(api, { ...between(alliance, jiangsu, { targets: [within(120, '建成苏南备件共享库', 35)] }), people: [[gu], [wang]], daysAgo: 139 })
  // Falls 1493 hours ago, long after the first signature at 137 days. The functions are called
  // directly instead of through `askToAmend`, because no card is posted for this request.
  happened(24 * 62 + 5, () => {
    const request = askForAmendment(api, amended, findContractMember(api, amended.id, wang)!)
    answerEntry(api, entriesOf(api, request, 'PARTY_A')[0]!, 'APPROVED')
  })
  // Changes the contract record in place, between the approval and the second signature 46 hours
  // after it. Moved below the next line, the new target would not be part of what is signed.
  amended.terms.targets.push(lasting('为苏北会员提供巡检服务', 15))
  happened(24 * 60 + 7, () => signContract(api, amended))
  sign(api, { ...between(shanghai, grids, { targets: [lasting('编写并网技术指南', 20)] }), people: [[gu], [wang]], daysAgo: 99 })
  const testingGroup = write(api, {
    ...between(shanghai, testing, { charter: '', targets: [within(180, '发布储能系统检测团体标准')], tools: grant(ToolCode.ORG_DELIBERATION) }),
    people: [[gu], [wang]],
    daysAgo: 5,
    stages: [['标准立项', 7, 40], ['起草与评审', 41, 180]],
  })
  happened(52, () => postMessage(api, { groupId: testingGroup.groupId, sendId: gu, content: '合约文本我先起草了一版，运行章程请你们来写。' }))
  happened(50, () => comment(api, testingGroup, wang, 'CONTENT', '第三条的通报周期，建议改为每半年一次。'))
  return { branch, amended, testingGroup }
}

function seedPositions(api: Api, { qiming, hengyue, alliance, shanghai }: Demo['spaces'], { rules }: Demo['positions']) {
  // Party A is the space that offers the position. No node is given for party B, which consists of
  // the people who take the position.
  const at = (type: 'CONT_ENT_JOB' | 'CONT_ORG_JOB', { node }: { node: Node }, name: string, terms: Partial<Terms>) => ({ type, name, partyaId: node.id, terms })
  const secretary = sign(api, {
    ...at('CONT_ORG_JOB', shanghai, '分会秘书长岗位合约', {
      tools: grant(ToolCode.ORG_MEMBER_MGMT, ToolCode.ORG_DELIBERATION),
      postRules: [rules.recruiting, rules.allowance],
    }),
    people: [[gu], [zhou]],
    daysAgo: 130,
  })
  const engineer = sign(api, {
    ...at('CONT_ENT_JOB', qiming, '电气工程师岗位合约', { tools: [finance, ...grant(ToolCode.ENTERPRISE_SPACE_MEMBER_MGMT)] }),
    people: [[gu], [zhou]],
    daysAgo: 120,
  })
  const siteManager = write(api, { ...at('CONT_ENT_JOB', qiming, '现场主管岗位合约', { tools: grant(ToolCode.ENTERPRISE_DELIBERATION) }), people: [[gu], [lin]], daysAgo: 2 })
  // 林嘉树 takes this one as an employee of 恒岳电气, so 王启明 signs beside him.
  const trainer = write(api, {
    ...at('CONT_ORG_JOB', shanghai, '培训讲师岗位合约', {
      tools: grant(ToolCode.ORG_DELIBERATION),
      postRules: [rules.teaching],
    }),
    people: [[gu], [lin]],
    daysAgo: 3,
  })
  // No entry is answered here, in contrast to the fire safety contract, so this round is still
  // waiting for its votes.
  happened(6, () => startSigningConfirmation(api, trainer))
  // Party B starts without people. The invitation 22 hours later offers gu that place, as agent
  // because nobody represents the party yet.
  const consultant = write(api, { ...at('CONT_ENT_JOB', hengyue, '储能技术顾问岗位合约', {}), people: [[wang], []], daysAgo: 2 })
  happened(26, () => inviteToContract(api, consultant, { userId: gu, byId: wang, party: 'PARTY_B', isAgent: true }))
  const liaison = sign(api, { ...at('CONT_ORG_JOB', alliance, '会员联络人岗位合约', { postRules: [rules.recruiting] }), people: [[gu], [wang]], daysAgo: 110 })
  const editor = write(api, { ...at('CONT_ORG_JOB', shanghai, '会刊编辑岗位合约', { postRules: [rules.allowance] }), people: [[gu], [zhou]], daysAgo: 8 })
  return { secretary, engineer, siteManager, trainer, consultant, liaison, editor }
}

/** Contracts of every type, in every state that is worth seeing. */
export function seedContracts(api: Api, { spaces, equity, positions }: Demo) {
  seedTextTemplates(api)
  const operation = sign(api, {
    type: 'CONT_INDUSTRY',
    name: '储能产业运营服务合约',
    partyaId: spaces.qiming.node.id,
    partybId: spaces.hengyue.node.id,
    terms: { content: industryText, postRules: [makePricingRule(api, '产业服务费', '乙方成员在产业内取得的岗位报酬，按 3% 计收服务费。')] },
    people: [[gu], [wang]],
    daysAgo: 175,
  })
  // The spreads run from left to right, so organisations are seeded before positions and the
  // project last. The names they return must differ, or a later one replaces an earlier:
  // `testingGroup` and the project's `testing` are kept apart for this reason.
  return { operation, ...seedOrganisations(api, spaces), ...seedPositions(api, spaces, positions), ...seedProject(api, spaces, equity) }
}
