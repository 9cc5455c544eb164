import type { Page } from '@playwright/test'
import { expect, swipe, test } from './gallery'

test.describe('refresh list', () => {
  const row = (page: Page, number: number) => page.getByText(`储能电池采购合同 ${number}`, { exact: true })
  const scrollDown = async (page: Page) => {
    for (let i = 0; i < 4; i++) await swipe(page.locator('.page'), -400)
  }

  test('loads page after page to the end, and a pull starts anew', async ({ openDemo }) => {
    const page = await openDemo('kz-refresh-list')
    await expect(row(page, 10)).toBeAttached()
    await expect(row(page, 11)).not.toBeAttached()
    await scrollDown(page)
    await expect(row(page, 20)).toBeAttached()
    await scrollDown(page)
    await expect(row(page, 23)).toBeAttached()
    await expect(page.getByText('没有更多了')).toBeVisible()

    await page.getByRole('button', { name: '再次显示' }).tap()
    await expect(row(page, 1)).toBeInViewport()
    await swipe(page.locator('.page'), 300)
    await expect(page.getByText('加载中...').first()).toBeInViewport()
    await expect(row(page, 11)).not.toBeAttached()
    await expect(page.getByText('加载中...').first()).not.toBeInViewport()
  })

  test('shows the rows that arrive while it stands at its end', async ({ page }) => {
    await page.goto('/gallery/index.html?rows=36#/kz-refresh-list')
    await row(page, 10).waitFor()
    for (const last of [20, 30, 36]) {
      await scrollDown(page)
      await expect(row(page, last)).toBeAttached()
    }
  })

  test('recovers from failures', async ({ page }) => {
    await page.goto('/gallery/index.html?offline#/kz-refresh-list')
    const network = page.getByRole('button', { name: '网络' })
    await page.getByRole('button', { name: '重新加载' }).waitFor()
    await network.tap()
    await page.getByRole('button', { name: '重新加载' }).tap()
    await expect(row(page, 10)).toBeAttached()

    await network.tap()
    await scrollDown(page)
    const again = page.getByRole('button', { name: '加载失败，点击重试' })
    await again.waitFor()
    await network.tap()
    await again.tap()
    await expect(row(page, 20)).toBeAttached()
  })

  test('fills a high screen, and says when there is nothing', async ({ openDemo }) => {
    const page = await openDemo('kz-refresh-list')
    await row(page, 10).waitFor()
    await page.setViewportSize({ width: 390, height: 1800 })
    await expect(row(page, 20)).toBeAttached()
    await page.reload()
    await expect(row(page, 20)).toBeAttached()
    await page.goto('/gallery/index.html?rows=0#/kz-refresh-list')
    await expect(page.getByText('暂无合同，签约后会显示在这里')).toBeVisible()
    // A pull to refresh also starts on the blank part of the screen.
    await swipe(page.locator('.page'), 300)
    await expect(page.getByText('加载中...')).toBeInViewport()
  })

  test('waits until the page tells it', async ({ openDemo }) => {
    const page = await openDemo('kz-refresh-list-told')
    const list = page.getByText('第 1 条', { exact: true }).locator('xpath=ancestor::*[contains(@class, "card")]')
    const loading = list.getByText('加载中...')
    await swipe(list, 200)
    await expect(loading).toBeInViewport()
    await page.waitForTimeout(500)
    await expect(loading).toBeInViewport()
    await page.getByText('刷新完成').tap()
    await expect(loading).not.toBeInViewport()

    const toEnd = async () => {
      for (let i = 0; i < 6; i++) await swipe(list, -200)
    }
    await toEnd()
    await expect(loading).toBeInViewport()
    await expect(page.getByText('到底 1 次，向下')).toBeVisible()
    await swipe(list, 200)
    await toEnd()
    await expect(page.getByText('到底 2 次，向下')).toBeVisible()
    await page.getByText('加载完成').tap()
    await expect(page.getByText('第 30 条')).toBeAttached()
    await expect(page.getByText('第 31 条')).not.toBeAttached()
  })
})

test('a button takes a tap once and for itself', async ({ openDemo }) => {
  const page = await openDemo('kz-button')
  await page.getByText('同意并签署').first().tap()
  await page.getByText('同意并签署').last().tap({ force: true })
  await page.getByText('提交中...').tap({ force: true })
  await page.getByText('拒绝').tap()
  await expect(page.getByText('按钮 2 次，整行 0 次')).toBeVisible()
  await page.getByText('林嘉树的邀请').tap()
  await expect(page.getByText('按钮 2 次，整行 1 次')).toBeVisible()

  const foot = await openDemo('kz-fixed-bottom')
  await foot.getByText('提交', { exact: true }).tap()
  await foot.getByText('提交审批').tap()
  await expect(foot.getByText('已提交 2 次')).toBeVisible()
})

test('the top bar hands its taps to the page', async ({ openDemo }) => {
  const page = await openDemo('nav-bar')
  for (const name of ['返回', '搜索', '添加']) {
    await page.locator('header').nth(1).getByRole('button', { name }).tap()
    await expect(page.getByRole('status')).toHaveText(name)
  }
  await page.getByText('忘记密码').first().tap()
  await expect(page.getByRole('status')).toHaveText('忘记密码')
})

test('a search joins the history once, at its top', async ({ openDemo }) => {
  const page = await openDemo('kz-search-bar')
  const field = page.getByPlaceholder('请输入关键词搜索')
  await field.fill('   ')
  await page.getByRole('button', { name: '搜索' }).tap()
  await expect(page.getByRole('listitem')).toHaveText(['储能', '并网检测'])
  await page.getByRole('button', { name: '交易机会' }).tap()
  await page.getByRole('menuitem', { name: '项目' }).tap()
  await field.fill('并网检测')
  await field.press('Enter')
  await expect(page.getByRole('listitem')).toHaveText(['并网检测', '储能'])
  await expect(page.getByRole('status')).toHaveText('并网检测 2')
  for (let i = 1; i <= 9; i++) {
    await field.fill(`合同 ${i}`)
    await page.getByRole('button', { name: '搜索' }).tap()
  }
  await expect(page.getByRole('listitem')).toHaveCount(10)
  await expect(page.getByRole('listitem').last()).toHaveText('并网检测')
})

test('tabs and menus choose', async ({ openDemo }) => {
  const tabs = await openDemo('kz-tab')
  await tabs.getByRole('tab', { name: '设备租赁（12）' }).tap()
  await expect(tabs.getByRole('status')).toHaveText('设备租赁')

  const menu = await openDemo('kz-dropdown-menu')
  await menu.getByRole('button', { name: '加入时间' }).tap()
  await menu.getByRole('menuitem', { name: '从晚到早' }).tap()
  await expect(menu.getByRole('button', { name: '从晚到早' })).toBeVisible()

  const filter = await openDemo('kz-dropdown-menuyn')
  await filter.getByRole('button', { name: '全部' }).tap()
  await expect(filter.getByRole('status')).toHaveText('已打开')
  await filter.touchscreen.tap(200, 700)
  await expect(filter.getByRole('status')).toHaveText('已关闭')
})

test('the filter bar sorts, lists and links', async ({ openDemo }) => {
  const page = await openDemo('kz-dropdown-cascader')
  const told = page.getByRole('status')
  for (const order of ['asc', 'desc', '无', 'asc']) {
    await page.getByText('金额', { exact: true }).tap()
    await expect(told).toHaveText(`金额 ${order} number`)
  }
  await page.getByText('地区', { exact: true }).tap()
  await page.getByRole('button', { name: '云南省' }).tap()
  await expect(told).toHaveText('云南省 53 object')
  await page.getByText('类型', { exact: true }).tap()
  await page.getByRole('button', { name: '服务' }).tap()
  await page.getByRole('button', { name: '工程监理' }).tap()
  await expect(told).toHaveText('类型 2,22')
  // An open panel closes first.
  await page.getByText('我的', { exact: true }).tap()
  await expect(told).toHaveText('我的 无 number')
  await expect(page.getByRole('button', { name: '工程监理' })).toBeHidden()
})

test('clocks and interludes end by themselves', async ({ openDemo }) => {
  const clock = await openDemo('kz-count-down')
  await clock.getByRole('button', { name: '发起评分' }).tap()
  await expect(clock.getByText('评分已结束')).toBeVisible()

  const interlude = await openDemo('kz-jump-animate')
  await interlude.getByRole('button', { name: '进入空间' }).tap()
  await expect(interlude.getByRole('heading', { name: '正在' })).toBeVisible()
  await expect(interlude.getByText('已完成')).toBeVisible()
  await expect(interlude.getByRole('heading', { name: '正在' })).toBeHidden()
})
