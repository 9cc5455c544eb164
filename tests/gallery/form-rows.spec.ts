import type { Page } from '@playwright/test'
import { expect, test } from './gallery'

const pixel = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==', 'base64')

async function fillRequiredRows(page: Page) {
  await page.getByLabel('付款金额（元）').fill('3864.50')
  await page.getByText('付款账户', { exact: true }).tap()
  await page.getByText('项目专户').tap()
}

test('the first faulty row comes into view, its message follows the value, and the same rows are the view', async ({ openDemo }) => {
  const page = await openDemo('kz-form', '顾明远')
  await page.getByLabel('付款金额（元）').press('Enter')
  await expect(page.getByRole('alert')).toHaveCount(0)
  await page.getByText('上传附件').scrollIntoViewIfNeeded()
  await page.getByText('提交审批').tap()
  await expect(page.getByRole('alert')).toHaveText(['请输入付款金额', '请选择付款账户'])
  await expect(page.getByText('请输入付款金额')).toBeInViewport()
  await page.getByLabel('付款金额（元）').fill('1.234')
  await expect(page.getByRole('alert').first()).toHaveText('最多两位小数')

  await fillRequiredRows(page)
  await page.getByText('付款日期').tap()
  await page.getByText('确定').tap()
  await page.getByText('收货地区').tap()
  for (const place of ['江苏省', '苏州市', '姑苏区']) await page.getByRole('listitem').getByText(place).tap()
  await page.getByText('提交审批').tap()
  await expect(page.locator('form')).toContainText(/3864\.50.*项目专户.*\d{4}-\d\d-\d\d.*江苏省苏州市姑苏区/)
  await expect(page.locator('form').locator('input, textarea')).toHaveCount(0)
})

test('sending waits for a picture, and stops at one that failed', async ({ openDemo }) => {
  const page = await openDemo('kz-form', '顾明远')
  let refuse = () => {}
  await page.route('**/im/image/upload', async (route) => {
    await new Promise<void>((resolve) => { refuse = resolve })
    await route.fulfill({ json: { code: 5000, message: '存储繁忙' } })
  }, { times: 1 })
  await fillRequiredRows(page)
  await page.getByLabel('上传发票').tap()
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('相册').tap()])
  await chooser.setFiles({ name: 'invoice.png', mimeType: 'image/png', buffer: pixel })
  await page.getByText('提交审批').tap()
  await expect(page.getByRole('button', { name: '提交审批' })).toBeDisabled()
  refuse()
  await expect(page.getByText('图片上传失败，请重试或删除')).toBeVisible()

  await page.getByText('点击重试').tap()
  await page.getByText('提交审批').tap()
  await expect(page.getByText('修改')).toBeVisible()
  await expect(page.getByLabel('查看发票')).toHaveCount(2)
})

test('a long text makes its row grow', async ({ openDemo }) => {
  const remark = (await openDemo('kz-form')).getByLabel('付款说明')
  await remark.fill('到货验收合格。\n'.repeat(8))
  expect(await remark.evaluate(field => field.scrollHeight - field.clientHeight)).toBeLessThanOrEqual(1)
})
