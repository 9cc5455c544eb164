import { expect, swipe, test } from './gallery'

test('a date that does not exist never leaves the picker', async ({ openDemo }) => {
  const page = await openDemo('kz-date-picker')
  const wheel = (i: number) => page.locator('.van-picker-column').nth(i)
  const confirm = () => page.getByText('确定').tap()
  const row = page.getByText('合同期限')

  await row.tap()
  await wheel(0).getByText('2027').tap()
  await confirm()
  await expect(page.getByText('2027-02-28').first()).toBeVisible()

  await row.tap()
  await wheel(1).getByText('03').tap()
  await swipe(wheel(2), -600)
  await confirm()
  await expect(page.getByText('2027-03-31').first()).toBeVisible()

  await row.tap()
  await wheel(1).getByText('04').tap()
  await confirm()
  await expect(page.getByText('2027-04-30').first()).toBeVisible()
})
