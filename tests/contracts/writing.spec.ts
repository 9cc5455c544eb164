import type { Page, WebSocketRoute } from '@playwright/test'
import type { Backend } from '../../backend/server'
import { setInFront } from '../actions'
import { expect, restart, test } from '../world'
import { moduleOf, openContract, tap, untilPresent } from './steps'

const name = '检测认证专业组共建合约'
const nameField = (phone: Page) => moduleOf(phone, '基本信息').getByRole('textbox')

async function meet(backend: Backend, openAs: (name: string, path: 'pages/chat/chat') => Promise<Page>, prepare?: (gu: Page) => Promise<unknown>) {
  const [gu, wang] = [await openAs('顾明远', 'pages/chat/chat'), await openAs('王启明', 'pages/chat/chat')]
  if (prepare) await prepare(gu).then(() => restart(gu))
  await Promise.all([openContract(gu, name), openContract(wang, name)])
  await untilPresent(backend, backend.demo.contracts.testingGroup.id)
  return [gu, wang] as const
}

test('a field in one person\'s hands is closed for the other, and a comment wipes nothing that is typed', async ({ openAs, backend }) => {
  const [gu, wang] = await meet(backend, openAs)
  await nameField(gu).fill('检测认证共建合约')
  await expect(nameField(wang)).toBeDisabled()
  await expect(moduleOf(wang, '基本信息').getByRole('status')).toContainText('顾明远')
  await tap(wang, '发起确认')
  await expect(wang.getByRole('dialog')).toContainText('以下组件仍处于编辑状态')
  await tap(wang, '我知道了')

  await moduleOf(wang, '基本信息').getByRole('button', { name: '沟通并转发' }).click()
  await wang.getByPlaceholder('请输入沟通并转发的内容').fill('名称短一点好')
  await tap(wang, '发送')
  await expect(moduleOf(gu, '基本信息').getByRole('button', { name: '沟通(1条)' })).toBeVisible()
  await expect(nameField(gu)).toHaveValue('检测认证共建合约')

  await nameField(gu).press('Enter')
  await expect(nameField(wang)).toHaveValue('检测认证共建合约')
  await expect(wang.getByRole('heading', { level: 1 })).toHaveText('检测认证共建合约')
  await nameField(wang).fill('a,b')
  await nameField(wang).blur()
  await expect(wang.getByText('合同名称只能请输入中文、英文、数字及常见标点符号')).toBeVisible()
  await expect(nameField(wang)).toHaveValue('检测认证共建合约')
  await expect(nameField(gu)).toBeEnabled()

  await gu.getByRole('button', { name: '运行章程' }).click()
  await expect(moduleOf(gu, '运行章程')).toBeInViewport()
  await gu.getByRole('tab', { name: '沟通视图' }).click()
  await gu.getByRole('article').filter({ hasText: '名称短一点好' }).getByRole('button', { name: '查看' }).click()
  await expect(moduleOf(gu, '基本信息').getByRole('heading')).toBeInViewport()
})

test('a field that keeps the focus after a tap on an iPhone, or when Android\'s keyboard is closed, is saved and its module free', async ({ openAs, backend }) => {
  const [gu, wang] = await meet(backend, openAs)
  await nameField(gu).fill('去确认')
  await gu.setViewportSize({ width: 390, height: 500 })
  await expect(nameField(wang)).toBeDisabled()
  await gu.setViewportSize({ width: 390, height: 844 })
  await expect(nameField(wang)).toHaveValue('去确认')
  await expect(gu.getByRole('button', { name: '发起确认' })).toBeVisible()

  // A tablet that was turned while he typed is lower than before.
  await nameField(gu).fill('转过平板')
  for (const [width, height] of [[390, 500], [844, 200], [844, 390]] as const) await gu.setViewportSize({ width, height })
  await expect(nameField(wang)).toHaveValue('转过平板')
  await gu.setViewportSize({ width: 390, height: 844 })

  const ways = { 去写章程: moduleOf(gu, '运行章程').getByRole('button', { name: '编辑' }), 去沟通: gu.getByRole('tab', { name: '沟通视图' }) }
  for (const [typed, control] of Object.entries(ways)) {
    await nameField(gu).fill(typed)
    await expect(nameField(wang)).toBeDisabled()
    await control.dispatchEvent('click')
    await expect(nameField(wang)).toBeEnabled()
    await expect(nameField(wang)).toHaveValue(typed)
    if (control === ways.去写章程) await tap(gu, '确定')
  }
})

test('the text page keeps its text after a failure, and gives its lock back on every way out', async ({ openAs, backend }) => {
  const [gu, wang] = await meet(backend, openAs)
  const edit = (phone: Page) => moduleOf(phone, '运行章程').getByRole('button', { name: '编辑' })
  await edit(gu).click()
  await expect(edit(wang)).toBeHidden()
  await expect(gu.getByPlaceholder('请输入内容')).toBeVisible()
  await setInFront(gu, false)
  await expect(edit(wang)).toBeVisible()
  await setInFront(gu, true)
  await expect(edit(wang)).toBeHidden()
  await gu.goBack()

  await edit(wang).click()
  await expect(wang.getByPlaceholder('请输入内容')).toBeVisible()
  await restart(wang)
  await wang.getByPlaceholder('请输入内容').fill('第一条 <b>公开</b>')
  await expect(edit(gu)).toBeHidden()
  await wang.route('**/modify/charter', route => route.fulfill({ json: { code: 5000, message: '保存失败' } }), { times: 1 })
  await tap(wang, '确定')
  await expect(wang.getByText('保存失败')).toBeVisible()
  await expect(wang.getByPlaceholder('请输入内容')).toHaveValue('第一条 <b>公开</b>')
  await tap(wang, '确定')
  await expect(moduleOf(gu, '运行章程')).toContainText('第一条 <b>公开</b>')
  await wang.close()

  await moduleOf(gu, '运行章程').getByRole('button', { name: '模板' }).click()
  await tap(gu, '使用模版')
  await expect(gu.getByText('请选择模版')).toBeVisible()
  await gu.getByText('区域分会章程').click()
  await gu.getByRole('button', { name: '使用模版' }).dblclick()
  await expect(moduleOf(gu, '运行章程')).toContainText('分会在上级组织授权的地域')
})

/** A phone's connection to the others, which a test can cut. */
function cable() {
  let isCut = false
  let sockets: WebSocketRoute[] = []
  const plugIn = (phone: Page) => phone.routeWebSocket(/zanth-socket/, (socket) => {
    if (isCut) void socket.close()
    else sockets = [socket, socket.connectToServer()]
  })
  async function cut() {
    isCut = true
    for (const socket of sockets) await socket.close()
  }
  const mend = () => { isCut = false }
  return { plugIn, cut, mend }
}

test('a cut connection frees the lock, and the phone catches up when it is back', async ({ openAs, backend }) => {
  const { plugIn, cut, mend } = cable()
  const [gu, wang] = await meet(backend, openAs, plugIn)
  await nameField(gu).fill('尚未写完')
  await expect(nameField(wang)).toBeDisabled()

  await cut()
  await expect(nameField(wang)).toBeEnabled()
  await moduleOf(wang, '运行章程').getByRole('button', { name: '编辑' }).click()
  await wang.getByPlaceholder('请输入内容').fill('断线时写的章程')
  await tap(wang, '确定')
  await expect(moduleOf(wang, '运行章程')).toContainText('断线时写的章程')

  mend()
  await expect(moduleOf(gu, '运行章程')).toContainText('断线时写的章程', { timeout: 25_000 })
  await expect(nameField(gu)).toHaveValue('尚未写完')
  await expect(nameField(wang)).toBeDisabled()
})

test('what the other party saved while one\'s connection was down is neither overwritten unseen nor mixed up', async ({ openAs, backend }) => {
  const { plugIn, cut } = cable()
  const [gu, wang] = await meet(backend, openAs, plugIn)
  const target = (phone: Page, place: number) => moduleOf(phone, '组织目标').getByRole('group', { name: `目标${place}` })
  for (const place of [2, 3]) {
    await tap(gu, '添加目标')
    await target(gu, place).getByRole('textbox').fill(`第${place}项`)
  }
  await gu.getByRole('textbox').last().blur()
  await expect(target(wang, 3).getByRole('textbox')).toHaveValue('第3项')

  await target(gu, 2).getByRole('textbox').fill('第2项，已改')
  await expect(target(wang, 1).getByRole('textbox')).toBeDisabled()
  await cut()
  await expect(target(wang, 1).getByRole('textbox')).toBeEnabled()
  await target(wang, 1).getByRole('button', { name: '删除目标' }).click()
  await tap(wang, '确认')
  await expect(target(wang, 3)).toBeHidden()
  // The screen shows the deletion before the back end has it.
  const { terms } = backend.api.world.table('contracts').get(backend.demo.contracts.testingGroup.id)!
  await expect.poll(() => terms.targets.length).toBe(2)
  await target(gu, 2).getByRole('textbox').press('Enter')
  await expect(target(gu, 1).getByRole('textbox')).toHaveValue('第2项，已改')
  await expect(target(gu, 2).getByRole('textbox')).toHaveValue('第3项')

  await moduleOf(gu, '运行章程').getByRole('button', { name: '编辑' }).click()
  await gu.getByPlaceholder('请输入内容').fill('甲方的章程')
  await moduleOf(wang, '运行章程').getByRole('button', { name: '编辑' }).click()
  await wang.getByPlaceholder('请输入内容').fill(`乙方的章程${'\n待定'.repeat(50)}`)
  await tap(wang, '确定')
  await expect(moduleOf(wang, '运行章程')).toContainText('乙方的章程')
  await tap(gu, '确定')
  await expect(gu.getByRole('dialog')).toContainText('「运行章程」刚刚被他人修改为：乙方的章程')
  // Even a text of many lines leaves the choices on the screen.
  await expect(gu.getByRole('button', { name: '保存我的内容' })).toBeInViewport({ ratio: 1 })
  await tap(gu, '保存我的内容')
  await expect(moduleOf(gu, '运行章程')).toContainText('甲方的章程')
})
