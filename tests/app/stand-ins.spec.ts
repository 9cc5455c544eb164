import { playOnDevPage } from '../actions'
import { expect, test } from '../world'

test('the page /dev/ hands what was typed and chosen to the item whose button was pressed', async ({ page, backend }) => {
  const pressed: object[] = []
  const fields = { reason: { label: '原因' }, result: { label: '结果', options: ['通过', '驳回'] } }
  backend.api.standIns.add('测试方', () => ['甲事项', '乙事项'].map((title, id) => ({
    id,
    title,
    buttons: [{ label: '提交', fields, press: values => void pressed.push({ title, ...values }) }],
  })))

  await playOnDevPage(page, '测试方', '乙事项', '提交', { 原因: '材料不全', 结果: '驳回' })
  expect(pressed).toEqual([{ title: '乙事项', reason: '材料不全', result: '驳回' }])
})

test('the page /dev/ shows what has come meanwhile, and keeps what is being typed and what was unfolded', async ({ page, backend }) => {
  const titles = ['甲事项']
  const buttons = [{ label: '提交', fields: { reason: { label: '原因' } }, press: () => {} }]
  for (const party of ['测试方', '另一方']) backend.api.standIns.add(party, () => titles.map((title, id) => ({ id, title, buttons })))
  await page.goto('/dev/')
  await page.getByText('测试方（1）').click()
  await page.getByText('另一方（1）').click()
  await page.getByLabel('原因').last().fill('材料不全')

  titles.push('乙事项')
  await expect(page.getByRole('heading', { name: '乙事项' })).toHaveCount(1)
  await expect(page.getByLabel('原因').last()).toHaveValue('材料不全')
  await page.reload()
  await expect(page.getByRole('heading', { name: '乙事项' })).toHaveCount(2)
})
