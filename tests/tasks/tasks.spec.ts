import type { Locator, Page } from '@playwright/test'
import { judgeStage, startStageAcceptance } from '../../backend/tasks/stages'
import { judgeTask, setProgress, setStaff, startAcceptance } from '../../backend/tasks/tasks'
import { CheckStatus, getStage } from '../../src/api/stage'
import { formatDate } from '../../src/common/date'
import { chooseFiles, setInFront } from '../actions'
import { untilPresent } from '../contracts/steps'
import { expect, restart, test } from '../world'

const today = formatDate(Date.now())
const button = (within: Page | Locator, name: string | RegExp) => within.getByRole('button', { name, exact: true }).last()
const sheet = (phone: Page, title: string) => phone.getByRole('dialog').filter({ has: phone.getByRole('heading', { name: title }) })
const text = (phone: Page, words: string) => phone.getByText(words).filter({ visible: true }).first()

async function chooseInMenu(phone: Page, stageName: string, entry: string) {
  await button(phone.getByRole('region', { name: stageName }), '阶段操作').tap()
  await phone.getByRole('menuitem', { name: entry, exact: true }).tap()
}

async function tick(phone: Page, title: string, name: string) {
  await sheet(phone, title).getByRole('checkbox', { name }).tap()
  await button(sheet(phone, title), '确定').tap()
}

async function finish(phone: Page) {
  await button(phone, /^设置完成度/).tap()
  const bar = phone.locator('.van-slider').filter({ visible: true })
  // Near the end the thumb would take the tap, so it is moved away first.
  await bar.tap({ position: { x: 60, y: 2 } })
  await bar.tap({ position: { x: (await bar.boundingBox())!.width - 0.5, y: 2 } })
  await expect(text(phone, '提交后任务状态将转为：已完成')).toBeVisible()
  await button(phone, '确定').tap()
  await expect(button(phone, /^设置完成度/)).toHaveText('100%')
}

async function pass(phone: Page) {
  await phone.getByRole('radio', { name: '通过', exact: true }).tap()
  await button(phone, '提交').tap()
  await expect(text(phone, '通过状态请打分')).toBeVisible()
  await phone.getByRole('radiogroup', { name: '专业性' }).getByRole('radio').nth(3).tap()
  await button(phone, '提交').tap()
}

test('a task is created, carried out, sent back and accepted', async ({ backend, openAs }) => {
  test.slow()
  const board = { id: backend.demo.contracts.purchase.id, contName: '采购', isSignSucessed: 1, partyB: 1 }
  const name = '完成50%&A'
  const lin = await openAs('林嘉树', 'pages/contract-tasks/tasks-list', board)
  await lin.getByRole('tab', { name: '并网调试' }).tap()
  await chooseInMenu(lin, '并网调试', '新建任务')
  await lin.getByPlaceholder('请输入任务名称').fill(name)
  await expect(button(lin, '创建')).toBeDisabled()
  await lin.getByPlaceholder('请输入任务描述').fill('核对保护定值')
  await text(lin, '执行人').tap()
  await tick(lin, '设置任务执行人', '林嘉树')
  await lin.getByText('验收人', { exact: true }).tap()
  await tick(lin, '设置验收成员', '顾明远')
  await expect(text(lin, '无需设置')).toBeVisible()
  await button(lin, '创建').tap()

  await lin.getByRole('button', { name }).tap()
  await chooseFiles([button(lin, '上传附件'), button(lin, '相册')])
  await expect(lin.getByRole('region', { name: '附件' })).toContainText('site-plan.png')
  await finish(lin)

  const gu = await openAs('顾明远', 'pages/backlog/backlog', { spaceId: backend.demo.spaces.storage.space.id })
  await gu.locator('article', { hasText: name }).getByRole('button', { name: '前往任务' }).tap()
  await button(gu, '验收').tap()
  await button(gu, '确认').tap()
  await expect(text(gu, '任务验收')).toBeVisible()
  await gu.goBack()
  await expect(text(gu, '验收中')).toBeVisible()
  await button(gu, '验收').tap()
  await gu.getByRole('radio', { name: '驳回' }).tap()
  await gu.getByPlaceholder('请输入验收评语（必填）').fill('定值单缺签字')
  await button(gu, '提交').tap()
  await expect(button(gu, /^设置完成度/)).toHaveText('99%')

  await button(lin, '返回').tap()
  await lin.getByRole('button', { name }).tap()
  await expect(text(lin, '定值单缺签字')).toBeVisible()
  await finish(lin)

  await restart(gu)
  await button(gu, '验收').tap()
  await button(gu, '确认').tap()
  await pass(gu)
  await expect(gu.getByRole('region', { name: '验收记录' })).toContainText('验收通过')
})

test('two people choose executors at the same time, and neither takes out whom the other has chosen', async ({ backend, openAs }) => {
  const { hoisting } = backend.demo.tasks
  setStaff(backend.api, hoisting, { executorIds: [] })
  const names = ['顾明远', '林嘉树']
  const phones = await Promise.all(names.map(name => openAs(name, 'pages/task/pro/task-edit/task-edit', { taskId: hoisting.id, businessType: 1 })))
  for (const phone of phones) await text(phone, '执行人').tap()
  await tick(phones[0]!, '设置任务执行人', names[0]!)
  await expect(sheet(phones[0]!, '设置任务执行人')).toBeHidden()

  // The change arrives, but not its answer.
  await phones[1]!.route('**/stage-task-user/changeByGroup', async (route) => {
    await route.fetch()
    await route.abort()
  }, { times: 1 })
  await tick(phones[1]!, '设置任务执行人', names[1]!)
  await expect(text(phones[1]!, '网络异常')).toBeVisible()
  await button(sheet(phones[1]!, '设置任务执行人'), '确定').tap()
  await expect(sheet(phones[1]!, '设置任务执行人')).toBeHidden()
  expect(hoisting.executorIds).toEqual([backend.demo.users.gu.id, backend.demo.users.lin.id])
})

test('the way back from a sub-task leads over its parent', async ({ backend, openAs }) => {
  const phone = await openAs('顾明远', 'pages/task/pro/task-edit/task-edit', { taskId: backend.demo.tasks.hoisting.id, businessType: 1 })
  await button(phone, '预约吊车进场').tap()
  await expect(text(phone, '父级任务: 电池舱吊装与接线')).toBeVisible()
  await button(phone, '返回').tap()
  await expect(button(phone, '直流侧接线')).toBeVisible()
})

test('the other party’s contract view follows a new stage, its times and its task', async ({ backend, openAs }) => {
  const query = { id: backend.demo.contracts.testingGroup.id }
  const gu = await openAs('顾明远', 'pages/contract-view/contract-view', query)
  const wang = await openAs('王启明', 'pages/contract-view/contract-view', query)
  await untilPresent(backend, query.id)
  await chooseInMenu(wang, '标准立项', '在此后插入新阶段')
  await wang.getByPlaceholder('请输入合约阶段名称').fill('前期调研')
  await button(wang, '设置验收人').tap()
  await tick(wang, '设置验收成员', '顾明远')
  await button(sheet(wang, '添加合约阶段'), '确定').tap()

  await wang.getByRole('tab', { name: '前期调研' }).tap()
  await button(wang, '设置时间').tap()
  await button(sheet(wang, '设置阶段时间'), '确定').tap()
  await expect(text(wang, '请将时间填写完整')).toBeVisible()
  await button(wang, today).tap()
  await button(sheet(wang, '设置阶段时间'), '确定').tap()
  await expect(gu.getByLabel('前期调研').first()).toContainText(today.replaceAll('-', '.'))

  await button(wang.getByRole('region', { name: '前期调研' }), '添加任务').tap()
  await wang.getByPlaceholder('请输入任务名称').fill('走访厂商')
  await button(wang, '创建').tap()
  await button(wang, '走访厂商').tap()
  await wang.getByPlaceholder('请输入任务名称').fill('走访三家厂商')
  await button(wang, '提交').tap()
  await expect(gu.getByLabel('前期调研').first()).toContainText('走访三家厂商')
})

test('party B sees a stage pass while party A accepts it', async ({ backend, openAs }) => {
  const query = { id: backend.demo.contracts.purchase.id }
  const lin = await openAs('林嘉树', 'pages/contract-view/contract-view', query)
  const gu = await openAs('顾明远', 'pages/contract-view/contract-view', query)
  await untilPresent(backend, query.id)
  await gu.getByRole('tab', { name: '到货与安装' }).tap()
  await button(gu.getByRole('region', { name: '到货与安装' }), '验收').tap()
  await button(gu, '验收阶段').tap()
  await pass(gu)
  for (const phone of [gu, lin]) await expect(phone.getByLabel('到货与安装').first()).toContainText('验收通过')
})

test('a task group is founded and staffed, and a filter without a match doesn’t hide its stages for good', async ({ backend, openAs }) => {
  const { storage, units } = backend.demo.spaces
  const phone = await openAs('顾明远')
  const stored = { 'current-space-data': { id: storage.space.id }, 'current-pro-unit': { id: units.electric.id, spaceId: storage.space.id } }
  await phone.evaluate((records) => {
    for (const [key, record] of Object.entries(records)) localStorage.setItem(key, JSON.stringify(record))
    location.hash = '/pages/tools/task-group/group-list'
  }, stored)
  await button(phone, '创建内部任务组').tap()
  await phone.getByPlaceholder('请输入', { exact: true }).fill('图纸组')
  await button(phone, '提交').tap()
  await phone.getByRole('button', { name: '图纸组' }).tap()

  await button(phone, '修改名称').tap()
  await phone.getByPlaceholder('请输入', { exact: true }).last().fill('图纸整理组')
  await button(phone, '提交').tap()
  await expect(phone.getByRole('heading', { level: 1 })).toHaveText('图纸整理组')

  await phone.getByRole('button', { name: '更多' }).tap()
  await button(phone, '添加成员').tap()
  await tick(phone, '添加成员', '林嘉树')
  await button(phone, '移除林嘉树').tap()
  await button(phone, '确认移除').tap()
  await expect(text(phone, '删除成功')).toBeVisible()
  await button(phone, '返回').tap()

  await button(phone, '添加阶段').tap()
  await phone.getByPlaceholder('请输入阶段名称').fill('收集图纸')
  // As on an iPhone, where a tap on a button leaves the focus in the field.
  await button(phone, '点击设置阶段起止时间').dispatchEvent('click')
  await expect(phone.getByPlaceholder('请输入阶段名称')).not.toBeFocused()
  await button(phone, today).tap()
  await button(sheet(phone, '设置任务时间'), '确定').tap()
  await button(phone, '设置验收人').tap()
  await tick(phone, '设置阶段验收人', '顾明远')
  await button(sheet(phone, '添加阶段'), '确定').tap()

  await phone.getByRole('button', { name: '我的任务' }).tap()
  await expect(text(phone, '暂无阶段任务')).toBeVisible()
  await button(phone, '全部任务').tap()
  await chooseInMenu(phone, '收集图纸', '删除阶段')
  await button(phone, '确定删除').tap()
  await expect(text(phone, '暂未创建任何内部阶段任务')).toBeVisible()
})

test('a stage that is still being saved never lends its content to the next one', async ({ backend: { api, demo }, openAs }) => {
  const { storage, units } = demo.spaces
  const phone = await openAs('顾明远')
  await phone.evaluate((records) => {
    for (const [key, record] of Object.entries(records)) localStorage.setItem(key, JSON.stringify(record))
    location.hash = '/pages/tools/task-group/group-list'
  }, { 'current-space-data': { id: storage.space.id }, 'current-pro-unit': { id: units.electric.id, spaceId: storage.space.id } })
  await phone.getByRole('button', { name: '安全巡检组' }).tap()

  let answer!: () => void
  const isDue = new Promise<void>((resolve) => { answer = resolve })
  await phone.route(`**${getStage.address.replace(':id', '*')}*`, async (route) => {
    await isDue
    await route.continue()
  })
  await chooseInMenu(phone, '开工前准备', '编辑阶段')
  await phone.getByPlaceholder('请输入阶段名称').fill('安全交底')
  await button(sheet(phone, '编辑阶段'), '确定').tap()
  await phone.goBack()
  await phone.getByRole('tab', { name: '施工期巡检' }).tap()
  await chooseInMenu(phone, '施工期巡检', '编辑阶段')
  answer()

  const namesOf = () => api.world.table('stages').filter(({ nodeId }) => nodeId === demo.tasks.patrols.nodeId).map(({ stageName }) => stageName)
  await expect.poll(namesOf).toEqual(['安全交底', '施工期巡检'])
})

test('a task’s time is set on the wheels, a failed upload is no success, and a file and the task are deleted', async ({ backend, openAs }) => {
  const { patrol } = backend.demo.tasks
  const phone = await openAs('顾明远', 'pages/task/pro/task-edit/task-edit', { taskId: patrol.id, businessType: 1 })
  const nextYear = Number(patrol.startTime!.slice(0, 4)) + 1
  const day = `${nextYear}-${patrol.startTime!.slice(5, 7)}-15`
  await phone.getByRole('button', { name: '任务时间' }).tap()
  await phone.getByRole('button', { name: /^\d{4}年\d+月$/ }).tap()
  await button(sheet(phone, '选择时间'), String(nextYear)).tap()
  await button(sheet(phone, '选择时间'), '确定').tap()
  await button(phone, day).tap()
  await phone.getByRole('button', { name: '任务结束当日时间' }).tap()
  await sheet(phone, '选择时分').getByRole('button', { name: '19', exact: true }).first().tap()
  await button(sheet(phone, '选择时分'), '确定').tap()
  await button(sheet(phone, '设置任务时间'), '确定').tap()
  await expect(text(phone, `${day} 09:00 - ${day} 19:00`)).toBeVisible()

  await phone.route('**/task/file/upload/**', route => route.fulfill({ json: { code: 5000, message: '服务繁忙' } }), { times: 1 })
  await chooseFiles([button(phone, '上传附件'), button(phone, '相册')])
  await expect(text(phone, '服务繁忙')).toBeVisible()
  await chooseFiles(button(phone, '相册'))
  await button(phone, '附件操作').tap()
  await phone.getByRole('menuitem', { name: '删除' }).tap()
  await button(phone, '删除').tap()
  await expect(text(phone, '暂无任何附件')).toBeVisible()

  await button(phone, '删除任务').tap()
  await button(phone, '删除').tap()
  await expect(phone).not.toHaveURL(/task-edit/)
  expect(backend.api.world.table('tasks').get(patrol.id)).toBeUndefined()
})

test('a task whose completion the back end leaves out is not accepted before it is done', async ({ backend: { demo: { tasks: { patrol } } }, openAs }) => {
  Reflect.deleteProperty(patrol, 'progress')
  const phone = await openAs('林嘉树', 'pages/task/pro/task-edit/task-edit', { taskId: patrol.id, businessType: 1 })
  await button(phone, '验收').tap()
  await expect(text(phone, '任务未完成，无法验收')).toBeVisible()
})

test('a rejection gives a task a new end', async ({ backend: { api, demo }, openAs }) => {
  const { patrol } = demo.tasks
  setProgress(api, patrol, demo.users.gu.id, 100)
  startAcceptance(patrol, demo.users.lin.id)
  const phone = await openAs('林嘉树', 'pages/task/pro/task-acceptance/task-acceptance', { taskId: patrol.id, businessType: 1 })
  await phone.getByRole('radio', { name: '驳回' }).tap()
  await button(phone, '修改任务结束时间').tap()
  await button(sheet(phone, '设置任务截止时间'), '确定').tap()
  await phone.getByPlaceholder('请输入验收评语（必填）').fill('请今天补测接地电阻')
  await button(phone, '提交').tap()
  await expect(phone.getByRole('button', { name: '任务时间' })).toContainText(`${today} 18:00`)
})

test('a verdict doesn’t count for a submission that its writer hasn’t seen, and his words stay', async ({ backend: { api, demo }, openAs }) => {
  const { tasks: { hoisting }, users: { gu, lin } } = demo
  const submit = () => {
    setProgress(api, hoisting, lin.id, 100)
    startAcceptance(hoisting, gu.id)
  }
  submit()
  const phone = await openAs('林嘉树', 'pages/task/pro/task-acceptance/task-acceptance', { taskId: hoisting.id, businessType: 1 })
  const remark = phone.getByPlaceholder('请输入验收评语（必填）')
  await phone.getByRole('radio', { name: '不通过' }).tap()
  await remark.fill('接地照片缺失')

  judgeTask(api, hoisting, gu.id, { checkStatus: CheckStatus.REJECTED, checkRemark: '请补拍接地照片', score: 0, attitude: 0, satisfaction: 0 })
  submit()
  await button(phone, '提交').tap()
  await expect(text(phone, '内容已有更新，请查看后再处理')).toBeVisible()
  await expect(text(phone, '请补拍接地照片')).toBeVisible()
  expect(hoisting.checkStatus).toBe(CheckStatus.CHECKING)

  await button(phone, '验收').tap()
  await expect(remark).toHaveValue('接地照片缺失')
  await button(phone, '提交').tap()
  await expect(text(phone, '验收不通过')).toBeVisible()
  expect(hoisting.checkStatus).toBe(CheckStatus.FAILED)
})

test('a checker who waits for the others is asked again once the acceptance has begun anew', async ({ backend: { api, demo }, openAs }) => {
  const { tasks: { patrols }, users: { gu, lin } } = demo
  const judgement = { checkRemark: '请整改', score: 5, attitude: 5, satisfaction: 5 }
  judgeStage(api, patrols, gu.id, { ...judgement, checkStatus: CheckStatus.PASSED })
  const phone = await openAs('顾明远', 'pages/tools/task-group/acceptance', { stageId: patrols.id })
  await expect(text(phone, '请等待其他验收人')).toBeVisible()

  await setInFront(phone, false)
  judgeStage(api, patrols, lin.id, { ...judgement, checkStatus: CheckStatus.REJECTED })
  startStageAcceptance(patrols, lin.id)
  await setInFront(phone, true)
  await expect(phone.getByRole('radio', { name: '通过', exact: true })).toBeVisible()
})
