import type { Page } from '@playwright/test'
import type { Backend } from '../../backend/server'
import { moduleOf, tap, untilPresent } from '../contracts/steps'
import { expect, test } from '../world'

const view = 'pages/contract-view/contract-view'

/** 顾明远 and another member open a contract, and hear of each other's changes from then on. */
async function meet(openAs: (name: string, path: typeof view, query: object) => Promise<Page>, backend: Backend, id: number, other: string) {
  const phones = [await openAs('顾明远', view, { id }), await openAs(other, view, { id })] as const
  await untilPresent(backend, id)
  return phones
}

const target = (phone: Page, title: string) => moduleOf(phone, '组织目标').getByRole('group', { name: title })

test('two people edit the targets, and a deletion meets the target that was meant', async ({ openAs, backend }) => {
  const [gu, wang] = await meet(openAs, backend, backend.demo.contracts.testingGroup.id, '王启明')

  await tap(gu, '添加目标')
  await target(gu, '目标2').getByRole('textbox').fill('建成联合实验室')
  await expect(wang.getByRole('button', { name: '添加目标' })).toBeDisabled()
  await target(gu, '目标2').getByRole('button', { name: '限时' }).click()
  await tap(gu, '请选择日期')
  await tap(gu, '确定')
  await expect(target(wang, '目标2').getByRole('button', { name: /\d{4}-\d\d-\d\d/ })).toBeEnabled()
  await expect(target(wang, '目标2').getByRole('textbox')).toHaveValue('建成联合实验室')

  await tap(gu, '添加目标')
  await target(wang, '目标2').getByRole('button', { name: '删除目标' }).click()
  await expect(target(wang, '目标3')).toBeVisible()
  await target(gu, '目标1').getByRole('button', { name: '删除目标' }).click()
  await tap(gu, '确认')
  await expect(target(wang, '目标3')).toBeHidden()
  // The change can show a moment before its writer has given the module back.
  await expect(wang.getByRole('button', { name: '添加目标' })).toBeEnabled()
  await tap(wang, '确认')
  await expect(target(gu, '目标2')).toBeHidden()
  await expect(target(gu, '目标1').getByRole('textbox')).toHaveValue('')

  const toolOf = (phone: Page, name: string) => phone.getByRole('switch', { name })
  await toolOf(gu, '成员管理').click()
  await expect(gu.getByText('当前工具为必选工具，无法进行操作')).toBeVisible()
  await toolOf(gu, '岗位规则').click()
  // The page scrolls for the next switch, and a tap at the same place would count as the second of a double tap.
  await toolOf(gu, '内容管理').dispatchEvent('click')
  await expect(toolOf(wang, '内容管理')).toBeChecked()
  await expect(toolOf(wang, '岗位规则')).toBeChecked()
  await gu.route('**/modify/tool*', route => route.fulfill({ json: { code: 5000, message: '保存失败' } }))
  await toolOf(gu, '内容管理').dispatchEvent('click')
  await expect(gu.getByText('保存失败')).toBeVisible()
  await expect(toolOf(gu, '内容管理')).toBeChecked()
})

test('rules are added from the organisation\'s base, and their module is deleted for both parties', async ({ openAs, backend }) => {
  const [gu, zhou] = await meet(openAs, backend, backend.demo.contracts.editor.id, '周雅宁')
  const rulesOf = (phone: Page) => moduleOf(phone, '计价规则').getByRole('heading', { level: 3 })

  await tap(gu, '添加计价规则')
  await tap(gu, '线索推荐奖励')
  await gu.getByRole('tab', { name: '组织岗位' }).click()
  await tap(gu, '课时费')
  await tap(gu, '确定添加')
  await expect(rulesOf(zhou)).toHaveText(['岗位津贴', '线索推荐奖励', '课时费'])

  await tap(zhou, '删除线索推荐奖励')
  await tap(zhou, '确认')
  await expect(rulesOf(gu)).toHaveText(['岗位津贴', '课时费'])
  await tap(gu, '删除组件')
  await tap(gu, '确认')
  await expect(rulesOf(zhou)).toHaveCount(0)
  await expect(zhou.getByRole('button', { name: '删除组件' })).toBeHidden()
  await expect(zhou.getByRole('button', { name: '添加计价规则' })).toBeEnabled()
})
