/*
 * Makes the buttons for drafting a project contract: main text and amount, posts, stages, tasks
 * and equity shares. A maker reads the contract when the form is built; its press parses the typed
 * text, refuses bad input through `mustBe` and only then writes to the contract or its stages. The
 * list forms go through `listButton`, which hands over rows of text cells, so each turns a row
 * into a record of its own. A task needs a stage that was saved before.
 */
import { contractNamePattern, type EquityDistribution } from '@/api/contractModule'
import type { Span } from '@/api/stage'
import { isOver } from '@/api/task'
import { renameGroup } from '../chats/groups.ts'
import { membersOf, spaceIdOf } from '../contracts/contracts.ts'
import type { Contract, Post } from '../contracts/records.ts'
import { toModuleUser } from '../contracts/subject.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { StandInButton } from '../core/standIns.ts'
import { equityItemsOf } from '../equity/equity.ts'
import { projectText } from '../signing/sampleTexts.ts'
import { amend, isMarkedDeleted, markDeleted, unmarkDeleted, wasNeverSigned } from '../tasks/marks.ts'
import { addStage, removeStage, stagesOf } from '../tasks/stages.ts'
import { addContractTask } from '../tasks/tasks.ts'
import { listButton, mustBe } from './buttons.ts'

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
      // The checks all come before the first write, so a refused form leaves the contract as it
      // was.
      const money = read.money.safeParse(amount)
      mustBe(contractNamePattern.test(name), '合同名称限20字以内的中英文、数字及常见标点符号')
      mustBe(level1 && level2, '请填写合同分类')
      mustBe(money.success, '合同金额最多两位小数')
      // Spreading `terms` carries over what this form does not show, such as posts and equity
      // shares. Any payer other than the label of party B counts as party A.
      contract.terms = { ...terms, classification: [level1, level2], content, amount: money.data, payer: payer === payers.PARTY_B ? 'PARTY_B' : 'PARTY_A' }
      // Must run before the next line, which overwrites the old name that this comparison needs.
      // The chat group is renamed only if the name really changed.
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
    // An empty cell leaves the post vacant, but a name that matches no member is refused, so a
    // typing error does not pass for a vacancy.
    mustBe(holder || !holderName, `${holderName}不是该合同的成员`)
    // A post is recognised by its name and keeps its id when its notes or holder change; under a
    // new name it counts as a new post and takes a new id.
    return { id: terms.posts.find(post => post.name === name)?.id ?? api.world.takeId(), name, notes, userId: holder?.id }
  }
  const rows = terms.posts.map(({ name, notes, userId }) => [name, notes, userId ? toModuleUser(api, userId).nickName : ''])
  return listButton('保存岗位', '岗位 | 说明 | 担任人（可不填）', rows, (typed) => { terms.posts = typed.map(toPost) })
}

function toSpan(firstDay = '', lastDay = '') {
  // The length test admits bare days without a time. Days written year first sort as text in the
  // order of time, so `<=` is enough, and 2026-07-01 to 2026-07-01 is a valid period from 09:00 to
  // 18:00.
  const isPeriod = [firstDay, lastDay].every(day => day.length === 10 && read.time.safeParse(day).success) && firstDay <= lastDay
  return isPeriod && { startTime: `${firstDay} 09:00`, endTime: `${lastDay} 18:00` }
}
const daysOf = ({ startTime, endTime }: Span) => [startTime?.slice(0, 10), endTime?.slice(0, 10)]

/** Stages are told apart by their names. Those of a signed version are only marked, until the amendment is signed too. */
function saveStages(api: Api, contract: Contract, typed: string[][]) {
  // Every row is checked before a stage is touched, so one bad row leaves all stages unchanged.
  const wanted = typed.map(([stageName, firstDay, lastDay]) => {
    const span = toSpan(firstDay, lastDay)
    mustBe(stageName && span, '每个阶段需要名称与起止日期，如：到货 | 2026-07-01 | 2026-07-31')
    return { stageName, ...span }
  })
  const present = stagesOf(api, contract.id)
  // Stages that are over are left alone, whether their line was edited or removed.
  for (const stage of present.filter(row => !isOver(row))) {
    const kept = wanted.find(({ stageName }) => stageName === stage.stageName)
    if (kept) {
      // Typing the name of a stage that was marked for deletion brings it back.
      unmarkDeleted(stage)
      amend(stage, kept)
    }
    else if (wasNeverSigned(stage)) removeStage(api, stage)
    else markDeleted(stage)
  }
  // Compared with all present stages, including those that are over or marked, so their names do
  // not create a second stage. Renaming 到货 to 到货验收 thus drops or marks the old stage above and
  // adds a new one here.
  for (const stage of wanted) if (!present.some(({ stageName }) => stageName === stage.stageName)) addStage(api, contract, stage)
}

/**
 * Marked stages are not listed, so saving the list as shown leaves them marked.
 */
const standingStagesOf = (api: Api, { id }: Contract) => stagesOf(api, id).filter(stage => !isMarkedDeleted(stage))

function stagesButton(api: Api, contract: Contract): StandInButton {
  const rows = standingStagesOf(api, contract).map(stage => [stage.stageName, ...daysOf(stage)])
  return listButton('保存阶段', '阶段 | 开始日期 | 结束日期', rows, typed => saveStages(api, contract, typed))
}

/** The task takes the time of its stage. */
function taskButton(api: Api, contract: Contract): StandInButton {
  // A stage that is over takes no new tasks, so it is not offered.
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
  // The first two cells are fixed and the rest become obligations: 收益 | 30 | 出资 | 验收 gives a
  // proportion of 30 and two obligations. The name must match an equity item in the space of party
  // A, whose id is stored with the share.
  function toShare([equityName, percent, ...obligationList]: string[]): EquityDistribution {
    const item = items.find(({ title }) => title === equityName)
    const proportion = read.number(0, 100).safeParse(percent)
    mustBe(item, `项目中没有权益项「${equityName}」`)
    mustBe(proportion.success, '分配比例须在0到100之间')
    return { equityId: item.id, equityName: item.title, proportion: proportion.data, obligationList }
  }
  const rows = terms.equityShares.map(({ equityName, proportion, obligationList }) => [equityName, proportion, ...obligationList])
  // The column hint names the items that can be typed, or asks to create some first if there are
  // none.
  const columns = `权益项（${items.map(({ title }) => title).join('、') || '请先在项目中创建'}） | 比例 | 责任 | 责任…`
  return listButton('保存权益分配', columns, rows, (typed) => { terms.equityShares = typed.map(toShare) })
}

export const projectButtons = [mainButton, postsButton, stagesButton, taskButton, equityButton]
