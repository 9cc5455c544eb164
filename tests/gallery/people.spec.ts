import { expect, test } from './gallery'

test('the badge on an avatar removes its person', async ({ openDemo }) => {
  const avatars = await openDemo('head-image')
  await avatars.getByRole('button', { name: '删除' }).nth(1).tap()
  await expect(avatars.getByText('林嘉树')).toHaveCount(0)
  await expect(avatars.getByText('周雅宁')).toHaveCount(1)

  const members = await openDemo('kz-member-head')
  await members.getByRole('button', { name: '删除' }).first().tap()
  await expect(members.getByText('林嘉树')).toHaveCount(0)
  await expect(members.getByText('周雅宁')).toHaveCount(1)

  const parties = await openDemo('party-avatar')
  await parties.getByRole('button', { name: '删除' }).first().tap()
  await expect(parties.getByText('删除 2')).toBeVisible()
})

test('a group of avatars is one thing to tap', async ({ openDemo }) => {
  for (const demo of ['combin-avatar', 'kz-profile-head']) {
    const page = await openDemo(demo)
    await page.getByRole('img', { name: '周雅宁' }).last().tap()
    await expect(page.getByText('成员')).toBeVisible()
  }
})

test('the icon of a DID copies it whole', async ({ openDemo, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const page = await openDemo('kz-did')
  const did = page.getByText('did:wy:org:')
  await did.tap()
  await expect(page.getByText('DID已复制到剪贴板')).toHaveCount(0)
  await page.getByRole('button', { name: '复制' }).last().tap()
  await expect(page.getByText('DID已复制到剪贴板')).toBeVisible()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(await did.textContent())
})

test('what people type stays text; its links open outside', async ({ openDemo, context }) => {
  await context.route('https://example.com/**', route => route.fulfill({ body: 'outside' }))
  const page = await openDemo('message-text')
  await expect(page.getByText('<b>没有标记</b>')).toBeVisible()
  await expect(page.getByRole('img', { name: '#开心;' })).toHaveAttribute('src', '/static/emoji/2.gif')
  const outside = context.waitForEvent('page')
  await page.getByRole('link', { name: 'https://example.com', exact: true }).tap()
  await expect(await outside).toHaveURL('https://example.com/')
})

test('a stored document keeps its form and does nothing', async ({ openDemo, context }) => {
  await context.route('https://example.com/**', route => route.fulfill({ body: 'outside' }))
  const page = await openDemo('kz-html')
  await expect(page.getByRole('heading', { name: '储能电池采购合同' })).toHaveCSS('text-align', 'center')
  await expect(page.getByRole('columnheader', { name: '期次' })).toHaveCSS('text-align', 'center')
  const amount = page.getByRole('cell', { name: '386,400,000.00' })
  await expect(amount).toHaveCSS('border-top-width', '1px')
  expect((await amount.boundingBox())!.height, 'an amount stays on one line, and a name beside it on two').toBeLessThan(70)
  await expect(page.locator('script, [onerror], [href^=javascript]').and(page.locator('main *'))).toHaveCount(0)
  await expect(page).toHaveTitle('组件')

  const document = (await page.locator('main section').boundingBox())!
  const stamp = (await page.getByText('（盖章处）').boundingBox())!
  expect(stamp.y + stamp.height).toBeLessThan(document.y + document.height)

  const outside = context.waitForEvent('page')
  await page.getByText('布置图').tap()
  await expect(await outside).toHaveURL('https://example.com/plan')
})
