import { contractNamePattern, type EquityDistribution, type PostRule } from '@/api/contractModule'
import { SpaceType } from '@/api/space'
import type { Span } from '@/api/stage'
import { isOver } from '@/api/task'
import { renameGroup } from '../chats/groups.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { StandInButton, StandInItem } from '../core/standIns.ts'
import { equityItemsOf } from '../equity/equity.ts'
import { sendNotice } from '../notices/notices.ts'
import { isAuthenticated, Spaces } from '../spaces/spaces.ts'
import { amend, isMarkedDeleted, markDeleted, unmarkDeleted, wasNeverSigned } from '../tasks/marks.ts'
import { addStage, removeStage, stagesOf } from '../tasks/stages.ts'
import { addContractTask } from '../tasks/tasks.ts'
import { makePricingRule } from './attachment.ts'
import { membersOf, spaceIdOf } from './contracts.ts'
import { placeMember } from './members.ts'
import type { Contract, Post } from './records.ts'
import { tellChanged } from './rooms.ts'
import { projectText } from './seedTexts.ts'
import { startContract } from './startContract.ts'
import { toModuleUser } from './subject.ts'

/** The stand-in for the web console, in which alone a project contract is written and an industry contract is started. */

/** A list is typed as lines whose cells are parted by "|". */
const toLines = (rows: unknown[][]) => rows.map(cells => cells.join(' | ')).join('\n')
const fromLines = (text: string) => text.split('\n').filter(line => line.trim()).map(line => line.split('|').map(cell => cell.trim()))

function mustBe(isRight: unknown, refusal: string): asserts isRight {
  if (!isRight) throw new Refusal(refusal)
}

/** A button that changes the draft. The phones that show it load it again. */
const editing = (api: Api, contract: Contract, button: StandInButton): StandInButton => ({
  ...button,
  press(values) {
    button.press(values)
    tellChanged(api, contract.id)
  },
})

const listButton = (label: string, columns: string, rows: unknown[][], save: (rows: string[][]) => void): StandInButton =>
  ({ label, fields: { lines: { label: `每行一项：${columns}`, value: toLines(rows), isLong: true } }, press: ({ lines }) => save(fromLines(lines!)) })

/* A project contract */

const payers = { PARTY_A: '甲方', PARTY_B: '乙方' }

function mainButton(api: Api, contract: Contract): StandInButton {
  const { name, terms } = contract
  const [level1, level2] = terms.classification ?? ['技术服务', '技术咨询']
  return {
    label: '保存合同内容',
    fields: {
      name: { label: '合同名称', value: name },
      level1: { label: '一级分类', value: level1 },
      level2: { label: '二级分类', value: level2 },
      content: { label: '合同正文（HTML）', value: terms.content || projectText(`乙方承担「${name}」的全部工作。`), isLong: true },
      amount: { label: '合同金额（元）', value: String(terms.amount || 100_000) },
      payer: { label: '付款方', value: payers[terms.payer ?? 'PARTY_A'], options: Object.values(payers) },
    },
    press({ name = '', level1, level2, content = '', amount, payer }) {
      const money = read.money.safeParse(amount)
      mustBe(contractNamePattern.test(name), '合同名称限20字以内的中英文、数字及常见标点符号')
      mustBe(level1 && level2, '请填写合同分类')
      mustBe(money.success, '合同金额最多两位小数')
      contract.terms = { ...terms, classification: [level1, level2], content, amount: money.data, payer: payer === payers.PARTY_B ? 'PARTY_B' : 'PARTY_A' }
      if (name !== contract.name) renameGroup(api, contract.groupId, name)
      contract.name = name
    },
  }
}

function postsButton(api: Api, { id, terms }: Contract): StandInButton {
  const people = membersOf(api, id).map(({ userId }) => toModuleUser(api, userId))
  function toPost([name, notes = '', holderName]: string[]): Post {
    const holder = people.find(({ nickName }) => nickName === holderName)
    mustBe(name, '请填写岗位名称')
    mustBe(holder || !holderName, `${holderName}不是该合同的成员`)
    return { id: terms.posts.find(post => post.name === name)?.id ?? api.world.takeId(), name, notes, userId: holder?.id }
  }
  const rows = terms.posts.map(({ name, notes, userId }) => [name, notes, userId ? toModuleUser(api, userId).nickName : ''])
  return listButton('保存岗位', '岗位 | 说明 | 担任人（可不填）', rows, (typed) => { terms.posts = typed.map(toPost) })
}

function toSpan(firstDay = '', lastDay = '') {
  const isPeriod = [firstDay, lastDay].every(day => day.length === 10 && read.time.safeParse(day).success) && firstDay <= lastDay
  return isPeriod && { startTime: `${firstDay} 09:00`, endTime: `${lastDay} 18:00` }
}
const daysOf = ({ startTime, endTime }: Span) => [startTime?.slice(0, 10), endTime?.slice(0, 10)]

/** Stages are told apart by their names. Those of a signed version are only marked, until the amendment is signed too. */
function saveStages(api: Api, contract: Contract, typed: string[][]) {
  const wanted = typed.map(([stageName, firstDay, lastDay]) => {
    const span = toSpan(firstDay, lastDay)
    mustBe(stageName && span, '每个阶段需要名称与起止日期，如：到货 | 2026-07-01 | 2026-07-31')
    return { stageName, ...span }
  })
  const present = stagesOf(api, contract.id)
  for (const stage of present.filter(row => !isOver(row))) {
    const kept = wanted.find(({ stageName }) => stageName === stage.stageName)
    if (kept) {
      unmarkDeleted(stage)
      amend(stage, kept)
    }
    else if (wasNeverSigned(stage)) removeStage(api, stage)
    else markDeleted(stage)
  }
  for (const stage of wanted) if (!present.some(({ stageName }) => stageName === stage.stageName)) addStage(api, contract, stage)
}

const standingStagesOf = (api: Api, { id }: Contract) => stagesOf(api, id).filter(stage => !isMarkedDeleted(stage))

function stagesButton(api: Api, contract: Contract): StandInButton {
  const rows = standingStagesOf(api, contract).map(stage => [stage.stageName, ...daysOf(stage)])
  return listButton('保存阶段', '阶段 | 开始日期 | 结束日期', rows, typed => saveStages(api, contract, typed))
}

/** The task takes the time of its stage. */
function taskButton(api: Api, contract: Contract): StandInButton {
  const stages = standingStagesOf(api, contract).filter(stage => !isOver(stage))
  return {
    label: '添加合约任务',
    fields: { stageName: { label: '阶段', options: stages.map(({ stageName }) => stageName) }, taskName: { label: '任务名称' }, description: { label: '任务描述' } },
    press({ stageName, taskName = '', description = '' }) {
      const stage = stages.find(row => row.stageName === stageName)
      mustBe(stage, '请先保存阶段')
      mustBe(read.words(50).safeParse(taskName).success && description.length <= 1000, '任务名称须为1到50字，描述不超过1000字')
      addContractTask(api, stage, { taskName, description, startTime: stage.startTime, endTime: stage.endTime })
    },
  }
}

function equityButton(api: Api, contract: Contract): StandInButton {
  const { terms } = contract
  const items = equityItemsOf(api, spaceIdOf(api, contract, 'PARTY_A'))
  function toShare([equityName, percent, ...obligationList]: string[]): EquityDistribution {
    const item = items.find(({ title }) => title === equityName)
    const proportion = read.number(0, 100).safeParse(percent)
    mustBe(item, `项目中没有权益项「${equityName}」`)
    mustBe(proportion.success, '分配比例须在0到100之间')
    return { equityId: item.id, equityName: item.title, proportion: proportion.data, obligationList }
  }
  const rows = terms.equityShares.map(({ equityName, proportion, obligationList }) => [equityName, proportion, ...obligationList])
  const columns = `权益项（${items.map(({ title }) => title).join('、') || '请先在项目中创建'}） | 比例 | 责任 | 责任…`
  return listButton('保存权益分配', columns, rows, (typed) => { terms.equityShares = typed.map(toShare) })
}

/* An industry contract */

function attachmentButton(api: Api, { terms }: Contract): StandInButton {
  function toRule([ruleTitle, ruleContent]: string[]): PostRule {
    mustBe(ruleTitle && ruleContent, '每条规则需要名称与内容')
    return makePricingRule(api, ruleTitle, ruleContent)
  }
  const rows = terms.postRules?.map(({ ruleTitle, ruleContent }) => [ruleTitle, ruleContent]) ?? []
  return listButton('保存附件', '计价规则 | 内容', rows, (typed) => { terms.postRules = typed.map(toRule) })
}

/** The authorised persons of the two enterprises represent them. */
function industryStart(api: Api): StandInItem {
  const spaces = new Spaces(api)
  const enterprises = spaces.spaces.filter(space => space.kind === SpaceType.ENTERPRISE && isAuthenticated(space))
    .map(({ id, authPersonId }) => ({ node: spaces.mainNodeOf(id), userId: authPersonId! }))
  const industries = api.world.table('industries').all()
  const options = enterprises.map(({ node }) => node.name)

  function start(values: Record<string, string>) {
    const [operator, customer] = [values.operator, values.customer].map(name => enterprises.find(({ node }) => node.name === name))
    const industry = industries.find(({ name }) => name === values.industry)
    mustBe(operator && customer && industry && operator.userId !== customer.userId, '请选择产业和两家授权人不同的认证企业')
    const parties = { partyaId: operator.node.id, partybId: customer.node.id }
    const contract = startContract(api, { type: 'CONT_INDUSTRY', name: `${industry.name}运营合约`, initiatorId: operator.userId, industryId: industry.id, ...parties })
    placeMember(api, contract, { userId: customer.userId, party: 'PARTY_B', isAgent: true, entId: customer.node.id })
    const notice = { title: '产业运营合约', content: `「${contract.name}」已发起，请前往频道拟定`, contentData: { contractId: contract.id, contType: contract.type } }
    for (const { userId } of [operator, customer]) sendNotice(api, { ...notice, userId, category: 'YQXX', templateType: 'HYQYGS' })
  }

  const fields = {
    industry: { label: '产业', options: industries.map(({ name }) => name) },
    operator: { label: '甲方（运营方）', options },
    customer: { label: '乙方', options, value: options[1] },
  }
  return { id: 'new', title: '新的产业运营合约', buttons: [{ label: '发起', fields, press: start }] }
}

export function webConsole(api: Api): void {
  function toItem(contract: Contract): StandInItem {
    const makers = contract.type === 'CONT_PRO' ? [mainButton, postsButton, stagesButton, taskButton, equityButton] : [attachmentButton]
    return { id: contract.id, title: contract.name, lines: [contract.contNo], buttons: makers.map(make => editing(api, contract, make(api, contract))) }
  }
  const isWrittenHere = ({ sts, type }: Contract) => sts === 'EDITING' && (type === 'CONT_PRO' || type === 'CONT_INDUSTRY')
  api.standIns.add('网页端合约编辑', () => [...api.world.table('contracts').filter(isWrittenHere).reverse().map(toItem), industryStart(api)])
}
