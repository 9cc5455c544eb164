import { expect, test } from '../world'

test('the security password opens the credentials', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await phone.getByRole('button', { name: '个人信息' }).click()
  const enter = async (password: string) => {
    await phone.getByRole('button', { name: '数字凭证' }).click()
    await phone.getByLabel('请输入安全密码').fill(password)
    await phone.getByRole('button', { name: '安全进入' }).click()
  }
  await enter('abc12')
  await expect(phone.getByText('请输入数字字母或组合方式安全密码')).toBeVisible()
  await enter('wrong123')
  await expect(phone.getByText('安全密码错误，请重新输入')).toBeVisible()
  await enter('woyuan123')
  // Only the right password leaves the popup.
  await expect(phone.getByText('资产管理')).toBeHidden()
})

test('someone without a space is invited to create one', async ({ openAs }) => {
  const phone = await openAs('赵一航')
  await phone.getByRole('button', { name: '数字空间', exact: true }).click()
  await expect(phone.getByText('创建您的数字空间')).toBeVisible()
  await expect(phone.getByText('创建项目数字空间')).toBeVisible()
})

test('an update is offered once, a forced one until it is done', async ({ openAs }) => {
  const phone = await openAs('周雅宁', 'pages/home/encyclopedia')
  const returnHome = async (type: number) => {
    await phone.route('**/lastVersion', route => route.fulfill({
      json: { code: 1000, message: '', data: { isUpdate: true, type, url: 'https://example.com/app', description: `说明${type}` } },
    }))
    const answer = phone.waitForResponse('**/lastVersion')
    await phone.getByRole('button', { name: '返回' }).click()
    await answer
  }
  const leaveHome = () => phone.getByRole('button', { name: '沃垣百科' }).click()

  await returnHome(0)
  await phone.getByRole('button', { name: '取消操作' }).click()
  await leaveHome()
  await returnHome(0)
  await leaveHome()
  await returnHome(1)
  await expect(phone.getByText('说明1')).toBeVisible()
  await expect(phone.getByRole('button', { name: '取消操作' })).toBeHidden()
})
