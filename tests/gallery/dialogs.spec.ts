import type { Page } from '@playwright/test'
import { expect, swipe, test } from './gallery'

const panel = (page: Page) => page.getByRole('dialog')
/** The element on top is the last one in the document. */
const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).last().tap()

test('a dialog asks, and only its buttons answer', async ({ openDemo }) => {
  const page = await openDemo('kz-dialog')
  const logged: string[] = []
  page.on('console', message => logged.push(message.text()))

  await tap(page, '移除数字空间')
  await page.touchscreen.tap(20, 20)
  await expect(page.getByText('请先选择')).toBeVisible()
  await expect(panel(page)).toBeVisible()

  const { x, y } = (await page.getByText('确定移除').boundingBox())!
  await page.touchscreen.tap(x + 9, y + 9)
  await page.touchscreen.tap(x + 9, y + 9)
  await expect(page.getByText('已移除')).toBeVisible()
  await expect(panel(page)).toBeHidden()
  expect(logged.filter(text => text.includes('firstBtn'))).toHaveLength(1)
})

test('a dialog stays while its request runs or its field is refused', async ({ openDemo, page }) => {
  await page.clock.install()
  await openDemo('kz-dialog')
  await tap(page, '解散频道')
  const dissolve = panel(page).getByRole('button', { name: '解散' })
  await dissolve.tap({ trial: true })
  // The demo's request is a short timer.
  await page.clock.pauseAt(Date.now() + 60_000)
  await dissolve.tap()
  await expect(dissolve).toBeDisabled()
  await page.clock.resume()
  await expect(page.getByText('已解散储能频道')).toBeVisible()
  await expect(panel(page)).toBeHidden()

  await tap(page, '修改空间名称')
  await tap(page, '确定')
  await expect(page.getByRole('status')).toHaveText('请输入空间名称')
  await page.getByPlaceholder('请输入空间名称').fill('临港')
  await tap(page, '确定')
  await expect(page.getByText('已改名为临港')).toBeVisible()
  await expect(page.getByPlaceholder('请输入空间名称')).toBeHidden()
})

test('a dialog in a row lies over the whole page, and its taps are not the row\'s', async ({ openDemo }) => {
  const page = await openDemo('kz-dialog')
  await tap(page, '退出')
  await expect(page.getByText('再想想')).toBeInViewport({ ratio: 1 })
  await tap(page, '再想想')
  await expect(panel(page)).toBeHidden()
  await expect(page.getByText('打开频道')).toBeHidden()

  await tap(page, '退出')
  await page.evaluate(() => { location.hash = '#/kz-popup' })
  await expect(page.getByText('选择工作单元')).toBeVisible()
  await expect(panel(page)).toHaveCount(0)
})

test('a sheet tells how it was closed', async ({ openDemo }) => {
  const page = await openDemo('kz-popup')
  const trigger = page.getByRole('button', { name: '选择工作单元' })
  await tap(page, '查看成员')
  await page.getByRole('button', { name: '更多' }).tap()
  await expect(page.getByRole('status')).toHaveText('搜索成员')
  await trigger.tap()
  await page.getByRole('button', { name: '关闭' }).tap()
  await expect(page.getByRole('status')).toHaveText('已返回')
  await trigger.tap()
  await page.touchscreen.tap(200, 20)
  await expect(page.getByRole('status')).toHaveText('已关闭')

  await tap(page, '写留言')
  await page.touchscreen.tap(200, 20)
  await tap(page, '取消')
  await expect(page.getByText('取消')).toBeHidden()
})

test('a long list opens at what is chosen in it', async ({ openDemo }) => {
  const page = await openDemo('kz-popup')
  await tap(page, '选择工作单元')
  await expect(page.getByRole('radio', { name: '第16标段施工组' })).toBeInViewport({ ratio: 1 })
  await expect(page.getByRole('radio', { name: '电气安装组' })).not.toBeInViewport()
})

test('a sheet scrolls, and the page below stays where it is', async ({ openDemo }) => {
  const page = await openDemo('kz-popup')
  await tap(page, '查看成员')
  const first = page.getByText('成员1', { exact: true })
  await expect(first).toBeInViewport()
  await swipe(page.getByText(/^上海启明/), -200)
  await swipe(page.getByText('成员8', { exact: true }), -300)
  await expect(first).not.toBeInViewport()
  expect(await page.locator('.page').evaluate(element => element.scrollTop)).toBe(0)
})

test('a menu hangs on its trigger and closes beside it', async ({ openDemo }) => {
  const page = await openDemo('kz-popup-menu')
  await tap(page, '全部')
  await tap(page, '我参与的')
  await expect(panel(page)).toBeHidden()
  await tap(page, '我参与的')
  await page.touchscreen.tap(60, 50)
  await expect(panel(page)).toBeHidden()
  await expect(page.getByText('打开合约')).toBeHidden()

  await tap(page, '查看更多')
  await tap(page, '改约(默)')
  await expect(page.getByRole('status')).toHaveText('改约')

  await page.getByRole('button', { name: '更多操作' }).tap()
  await expect(page.getByText('删除')).toBeInViewport({ ratio: 1 })
})

test.describe('on a desk', () => {
  test.use({ viewport: { width: 1280, height: 800 }, isMobile: false, hasTouch: false })

  test('menus stand in the column of the page', async ({ openDemo }) => {
    let page = await openDemo('kz-popup-menu')
    await page.getByText('全部').click()
    await expect(page.getByText('我参与的')).toBeInViewport({ ratio: 1 })
    page = await openDemo('kz-dropdown-menu')
    await page.locator('.ph-info').click()
    await expect(page.getByText('合作说明')).toBeInViewport({ ratio: 1 })
  })
})

test('a permission is explained until the person agrees', async ({ openDemo }) => {
  let page = await openDemo('kz-permission')
  await tap(page, '扫一扫')
  await expect(page.getByText('用于实现扫描二维码功能')).toBeVisible()
  await tap(page, '不允许')
  await expect(panel(page)).toBeHidden()
  await expect(page.getByText('打开摄像头')).toBeHidden()

  await page.goto('/gallery/index.html?system=ios#/kz-permission')
  await tap(page, '扫一扫')
  await expect(page.getByText('请允许"沃垣汇APP"访问摄像头和相册？')).toBeVisible()
  await expect(page.getByText(/用于实现|不允许/)).toHaveCount(0)
  await tap(page, '继续')
  await expect(page.getByText('打开摄像头')).toBeVisible()

  page = await openDemo('kz-permission')
  await tap(page, '扫一扫')
  await expect(page.getByText('打开摄像头')).toBeVisible()
  await expect(panel(page)).toHaveCount(0)
})

test('a question over every page takes one answer', async ({ openDemo }) => {
  const page = await openDemo('feedback-layer')
  await tap(page, '询问')
  const { x, y } = (await page.getByText('确定').boundingBox())!
  await page.touchscreen.tap(x + 9, y + 9)
  await page.touchscreen.tap(x + 9, y + 9)
  await expect(page.getByRole('status')).toHaveText('已确定')

  await tap(page, '选择照片')
  await tap(page, '从相册选择')
  await expect(page.getByRole('status')).toHaveText('从相册选择')
  await tap(page, '选择照片')
  await page.touchscreen.tap(200, 20)
  await expect(page.getByRole('status')).toHaveText('未选择')
})

test('a switch tells its new state', async ({ openDemo }) => {
  const page = await openDemo('bar-group')
  const toggle = page.getByRole('switch', { name: '消息免打扰' })
  await toggle.tap()
  await expect(page.getByText('免打扰：开')).toBeVisible()
  await toggle.tap()
  await expect(page.getByText('免打扰：关')).toBeVisible()
  await tap(page, '账号与安全')
  await expect(page.getByRole('status')).toHaveText('账号与安全')
})

const popups = {
  'kz-dialog': ['移除数字空间', '修改空间名称', '阅读协议'],
  'kz-popup': ['选择工作单元', '查看成员', '写留言'],
  'kz-digitalvoucher-dialog': ['一个凭证', '四个凭证'],
}

for (const [width, height] of [[320, 568], [820, 1180]] as const) {
  test(`every popup has room on a screen of ${width} px`, async ({ openDemo }) => {
    for (const [demo, triggers] of Object.entries(popups)) {
      for (const trigger of triggers) {
        // Going through the gallery's list resets the demo.
        await openDemo('')
        const page = await openDemo(demo)
        await page.setViewportSize({ width, height })
        await tap(page, trigger)
        for (const button of await panel(page).getByRole('button').all()) await expect(button, trigger).toBeInViewport({ ratio: 1 })
        expect(await panel(page).evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth), trigger).toBe(0)
      }
    }
  })
}
