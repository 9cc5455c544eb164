import type { Page } from '@playwright/test'
import { between, planned } from '../../backend/demo/stagePlans'
import type { Backend } from '../../backend/server'
import { amend, markDeleted } from '../../backend/tasks/marks'
import { judgeStage, stagesOf, startStageAcceptance } from '../../backend/tasks/stages'
import { addContractTask, mainTasksOf } from '../../backend/tasks/tasks'
import { CheckStatus } from '../../src/api/stage'
import { TaskLevel, TaskType } from '../../src/api/task'
import { testPage } from '../samples'

type Demo = Backend['demo']

const ofTask = ({ id }: { id: number }) => ({ taskId: id, businessType: 1 } as const)
const tap = (...names: string[]) => async (phone: Page) => {
  for (const name of names) {
    const controls = phone.getByRole('button', { name }).or(phone.getByRole('menuitem', { name })).or(phone.getByRole('radio', { name }))
    await controls.and(phone.locator(':not([inert] *)')).last().click()
  }
}
const turnTo = (phone: Page, name: string) => phone.getByRole('tab', { name }).click()

testPage('pages/task/pro/task-edit/task-edit', ({ demo }) => ({ query: ofTask(demo.tasks.hoisting), shows: '预约吊车进场' }))
testPage('pages/task/pro/task-edit/task-edit', 'overdue', ({ demo }) => ({ query: ofTask(demo.tasks.sampling), shows: /逾期\d天/ }))
testPage('pages/task/pro/task-edit/task-edit', 'time', ({ demo }) => ({ query: ofTask(demo.tasks.patrol), act: tap('任务时间'), shows: '任务开始当日时间' }))
testPage('pages/task/pro/task-edit/task-edit', 'progress', ({ demo }) => ({ query: ofTask(demo.tasks.patrol), act: tap('设置完成度'), shows: '请设置任务的完成度' }))
testPage('pages/task/pro/task-edit/task-edit', 'executors', ({ demo }) => ({ query: ofTask(demo.tasks.patrol), act: tap('执行人'), shows: '设置任务执行人(1/2)' }))
testPage('pages/task/pro/task-edit/task-edit', 'kinds', ({ demo }) => ({ query: ofTask(demo.tasks.hoisting), act: tap('合约任务'), shows: '组内任务：' }))

testPage('pages/task/pro/task-acceptance/task-details', ({ demo }) => ({ query: ofTask(demo.tasks.inspection), shows: '缺少第二批次的内阻记录' }))
testPage('pages/task/pro/task-acceptance/task-details', 'amended', ({ demo }) => ({ query: { ...ofTask(demo.tasks.amendment.added), isReEdit: 1 }, shows: '正在改约中' }))

testPage('pages/task/pro/task-acceptance/task-acceptance', ({ demo }) => ({ query: ofTask(demo.tasks.inspection), act: tap('驳回'), shows: '修改完成度：' }))
testPage('pages/task/pro/task-acceptance/stage-acceptance', ({ demo }) => ({ query: { stageId: demo.tasks.delivery.id }, act: tap('通过'), shows: '工作态度：' }))

testPage('pages/task/pro/add-task/add-task', ({ demo }) => ({ query: { stageId: demo.tasks.delivery.id, taskType: TaskType.GROUP }, shows: '组内任务' }))
testPage('pages/task/pro/add-task/add-task', 'sub-task', ({ demo: { tasks: { delivery, inspection } } }) =>
  ({ query: { stageId: delivery.id, taskType: TaskType.GROUP, parentTaskId: inspection.id }, shows: '父级任务' }))
testPage('pages/task/pro/task-edit-contract/task-edit-contract', ({ demo }) => ({ query: ofTask(demo.tasks.amendment.changed), shows: '较高' }))
testPage('pages/task/pro/task-details-contract/task-details-contract', ({ demo }) => ({ query: ofTask(demo.tasks.hoisting), shows: '吊装就位' }))

async function showStages(phone: Page) {
  await phone.getByRole('region', { name: '阶段任务' }).evaluate(module => module.scrollIntoView())
}
testPage('pages/contract-view/contract-view', 'stages', ({ demo }) => ({ query: { id: demo.contracts.testingGroup.id }, act: showStages, shows: '征集参编单位' }))
testPage('pages/contract-view/contract-view', 'stage acceptance', ({ demo }) => ({
  query: { id: demo.contracts.purchase.id },
  async act(phone) {
    await turnTo(phone, '到货与安装')
    await phone.getByRole('region', { name: '到货与安装' }).getByRole('button', { name: '验收', exact: true }).click()
  },
  shows: '该任务暂无验收记录',
}))

testPage('pages/contract-view/contract-view', 'amended stages', ({ api, demo }) => {
  const { branch } = demo.contracts
  branch.sts = 'EDITING'
  const [, growth] = stagesOf(api, branch.id)
  amend(growth!, between(-89, 60))
  markDeleted(mainTasksOf(api, growth!.id)[0]!)
  addContractTask(api, growth!, planned('走访重点企业', TaskLevel.URGENT, 3, 40, ''))
  return { query: { id: branch.id }, act: phone => turnTo(phone, '发展会员'), shows: '撤销删除' }
})

const overview = ({ spaces: { storage } }: Demo) => ({ spaceId: storage.space.id, rootOpeId: storage.node.id })
const fromOverview = (demo: Demo) => ({ space: demo.spaces.storage.space.id, from: { path: 'pages/contract-tasks/contract-list', query: overview(demo) } as const })
testPage('pages/contract-tasks/contract-list', ({ demo }) => ({ query: overview(demo), shows: '储能电池采购合同' }))
testPage('pages/contract-tasks/contract-list', 'groups', ({ demo }) => ({ query: overview(demo), act: phone => turnTo(phone, '内部任务'), shows: '安全巡检组' }))
testPage('pages/contract-tasks/tasks-list', ({ demo }) => ({
  ...fromOverview(demo),
  async act(phone) {
    await tap('储能电池采购合同')(phone)
    await turnTo(phone, '到货与安装')
  },
  shows: '子任务2',
}))
testPage('pages/contract-tasks/tasks-list', 'group', ({ demo }) => ({
  ...fromOverview(demo),
  async act(phone) {
    await turnTo(phone, '内部任务')
    await tap('安全巡检组', '阶段操作', '验收详情')(phone)
  },
  shows: '符合验收标准',
}))

function inUnit({ spaces: { storage, units } }: Demo) {
  return { space: storage.space.id, stored: { 'current-pro-unit': { id: units.electric.id, spaceId: storage.space.id } } }
}
const fromGroups = (demo: Demo) => ({ ...inUnit(demo), from: { path: 'pages/tools/task-group/group-list' } as const })
testPage('pages/tools/task-group/group-list', ({ demo }) => ({ ...inUnit(demo), shows: '竣工图整理组' }))
testPage('pages/tools/task-group/stage-list', ({ demo }) => ({ ...fromGroups(demo), act: tap('安全巡检组', '阶段操作'), shows: '在此后插入新阶段' }))
testPage('pages/tools/task-group/stage-list', 'first stage', ({ demo }) => ({ ...fromGroups(demo), act: tap('竣工图整理组', '添加阶段'), shows: '设置验收人' }))
testPage('pages/tools/task-group/member-list', ({ demo }) => ({ ...fromGroups(demo), act: tap('安全巡检组', '更多'), shows: '共计2人' }))
testPage('pages/tools/task-group/acceptance', ({ demo }) => ({ query: { stageId: demo.tasks.patrols.id }, act: tap('驳回'), shows: '修改阶段结束时间' }))
testPage('pages/tools/task-group/acceptance', 'passed', ({ api, demo: { tasks: { patrols }, users: { gu } } }) => {
  startStageAcceptance(patrols, gu.id)
  judgeStage(api, patrols, gu.id, { checkStatus: CheckStatus.PASSED, checkRemark: '', score: 5, attitude: 5, satisfaction: 5 })
  return { query: { stageId: patrols.id }, shows: '请等待其他验收人' }
})
