import type { Page } from '@playwright/test'
import { moduleOf, tap } from '../contracts/steps'
import { placeOf } from '../finding'
import { expect, test } from '../world'

const openTool = (phone: Page, name: string) => phone.getByRole('button', { name: new RegExp(`^${name}`) }).click()

test('a governor creates a work unit, renames it and starts its contract, after which it can\'t be deleted', async ({ openAs, backend }) => {
  const gu = await openAs('顾明远', 'pages/tool-list/tool-list', placeOf(backend.demo.spaces.storage))
  const tapUnit = (name: string, button: string) => gu.getByRole('region', { name }).getByRole('button', { name: button }).click()
  await openTool(gu, '签约建组')
  await tap(gu, '创建新的工作单元')
  await gu.getByPlaceholder('请输入工作单元名称').fill('运维组')
  await tap(gu, '创建新的工作单元')

  await tapUnit('运维组', '设置')
  await tap(gu, '更改工作单元名称')
  await gu.getByPlaceholder('请输入工作单元名称').fill('运维 一组')
  await tap(gu, '确定')
  await expect(gu.getByText('仅限10位中英文或数字')).toBeVisible()
  await gu.getByPlaceholder('请输入工作单元名称').fill('运维一组')
  await tap(gu, '确定')
  await expect(gu.getByRole('dialog')).toHaveCount(0)

  await tapUnit('运维一组', '去签约')
  await tap(gu, '确定')
  await expect(gu.getByRole('tab', { name: '合同视图' })).toBeVisible()
  await gu.goBack()
  await tapUnit('运维一组', '设置')
  await tap(gu, '删除此工作单元')
  await expect(gu.getByText('该工作单元合同正在签约中，不可删除')).toBeVisible()
})

test('an enterprise\'s tools set its ratio, start a position, and lead to a contract\'s history and channel', async ({ openAs, backend }) => {
  const wang = await openAs('王启明', 'pages/tool-list/tool-list', placeOf(backend.demo.spaces.hengyue))
  await openTool(wang, '岗位规则')
  await wang.getByLabel('员工').fill('05')
  await expect(wang.getByLabel('员工')).toHaveValue('')
  await wang.getByLabel('员工').fill('0')
  await wang.getByLabel('企业').fill('100')
  await tap(wang, '提交')
  await expect(wang.getByText('提交成功')).toBeVisible()
  await openTool(wang, '企业岗位')
  await tap(wang, '新增岗位合约')
  await tap(wang, '确认')
  await expect(wang.getByRole('tab', { name: '合同视图' })).toBeVisible()

  const gu = await openAs('顾明远', 'pages/tool-list/tool-list', placeOf(backend.demo.spaces.qiming))
  await openTool(gu, '合同管理')
  await gu.getByRole('button', { name: '储能电池采购合同' }).click()
  await tap(gu, '查看历史版本')
  await gu.getByRole('button', { name: '最新' }).click()
  await expect(moduleOf(gu, '合同总额')).toContainText('¥3,860,000.00')
  await expect(gu.getByRole('button', { name: '沟通', exact: true })).toBeHidden()
  await tap(gu, '返回')
  await expect(gu.getByRole('heading', { name: '历史版本' })).toBeVisible()
  await tap(gu, '返回')
  await tap(gu, '沟通')
  await expect(gu.getByRole('tab', { name: '合同视图' })).toBeVisible()
})
