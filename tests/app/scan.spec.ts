import { scanCode } from '../actions'
import { expect, test } from '../world'

test('a picture of the web console\'s code signs the console in, once the network is back', async ({ openAs, context }) => {
  const phone = await openAs('顾明远', 'pages/no-internet/no-internet')
  const scanAgain = phone.getByText('重新扫描').filter({ visible: true })
  await expect(scanAgain).toBeVisible()
  // The start must finish first, because losing the network during it signs the user out.
  await phone.waitForLoadState('networkidle')
  await phone.context().setOffline(true)
  await scanAgain.tap()
  await expect(phone.getByText('重新扫描')).toHaveCount(2)
  await phone.context().setOffline(false)

  const webConsole = await context.newPage()
  await webConsole.goto('/pc/')
  const link = new URL(webConsole.url())
  link.searchParams.set('type', '1')

  await scanAgain.tap()
  await scanCode(phone, Buffer.from('no picture'))
  await expect(phone.getByText('未识别到二维码')).toBeVisible()
  await scanCode(phone, link.href)
  await expect(phone.getByText('登录确认')).toBeVisible()
  await phone.getByRole('button', { name: '登录', exact: true }).tap()
  await expect(webConsole.getByText('已登录：顾明远')).toBeVisible()
  await expect(scanAgain).toBeVisible()
})
