import type { Page } from '@playwright/test'
import { MessageType } from '../../src/api/message'
import { button, shown } from '../finding'
import { addressOf, expect, restart, test, untilStarted } from '../world'

/** An iPhone's swipe from the edge does in the app what Android's back key does. */
const swipeBack = (phone: Page) => phone.evaluate(() => {
  const send = (type: string, clientX: number) => {
    const finger = { clientX, clientY: 400 }
    document.body.dispatchEvent(Object.assign(new Event(type, { bubbles: true }), { touches: [finger], changedTouches: [finger] }))
  }
  send('touchstart', 4)
  send('touchend', 200)
})

const keys = { 'the key of the browser': (phone: Page) => phone.goBack(), 'the key of the phone': swipeBack }

for (const [name, goBack] of Object.entries(keys)) {
  test(`${name} closes what lies over a page, newest first, and keeps a comment that is half written`, async ({ backend: { demo }, openAs }) => {
    const { circles: { builders, posts } } = demo
    const phone = await openAs('顾明远')
    await untilStarted(phone, () => phone.goto(`/?system=ios${addressOf('pages/circle/circle-home/index', { id: builders.id }).slice(1)}`))
    await shown(phone, posts.review.title).tap()
    await button(phone, /^全部评论/).tap()
    const comments = button(phone, '关闭')
    const field = phone.getByRole('textbox', { name: '平等表达' })

    await button(phone, '平等表达，友善交流').last().tap()
    await field.fill('检查表第三')
    await goBack(phone)
    await expect(field).toBeHidden()
    await expect(comments).toBeVisible()

    await button(phone, '平等表达，友善交流').last().tap()
    await expect(field).toHaveText('检查表第三')
    await goBack(phone)
    await expect(field).toBeHidden()
    await goBack(phone)
    await expect(comments).toBeHidden()
    await expect(phone).toHaveURL(/circle-home\/detail/)
    await goBack(phone)
    await expect(phone).toHaveURL(/circle-home\/index/)
  })
}

test('a page that opens over an open menu is left first, and the menu after it', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await button(phone, '数字空间').tap()
  const choice = shown(phone, '扫一扫加入')
  await button(phone, '创建或加入空间').tap()
  await expect(choice).toBeVisible()
  for (let taps = 0; taps < 2; taps++) {
    await phone.evaluate(detail => dispatchEvent(new CustomEvent('notificationclick', { detail })), { payload: { type: MessageType.SYSTEM_MESSAGE } })
    await expect(phone).toHaveURL(/system-message/)
    await shown(phone, '邀请消息').tap()
    await expect(phone).toHaveURL(/message-item/)
  }
  await expect(phone.locator('.page')).toHaveCount(3)
  await phone.goBack()
  await expect(phone).toHaveURL(/system-message/)
  await phone.goBack()
  await expect(choice).toBeVisible()
  await phone.goBack()
  await expect(choice).toBeHidden()
  await expect(phone).toHaveURL(/home\/index/)
})

test('after a reload the key of the browser opens the pages before it', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  // WebKit skips the entries of a page that nobody has touched.
  await button(phone, '数字空间').tap()
  await phone.evaluate(detail => dispatchEvent(new CustomEvent('notificationclick', { detail })), { payload: { type: MessageType.SYSTEM_MESSAGE } })
  await shown(phone, '邀请消息').tap()
  await expect(phone).toHaveURL(/message-item/)
  await restart(phone)
  await phone.goBack()
  await expect(shown(phone, '邀请消息')).toBeVisible()
  await expect(phone).toHaveURL(/system-message/)
  await phone.goBack()
  await expect(button(phone, '智能制造')).toBeVisible()
})

test('visits to a project leave no page alive', async ({ backend: { demo }, openAs }) => {
  const phone = await openAs('顾明远')
  await button(phone, '数字空间').tap()
  for (let visit = 0; visit < 3; visit++) {
    await shown(phone, demo.spaces.storage.space.name).tap()
    await expect(button(phone, '空间规则')).toBeVisible()
    await button(phone, '返回').tap()
    await expect(phone.locator('.page')).toHaveCount(1)
  }
})

test('the key of the browser asks before it leaves a form, and the next time cancels', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  // WebKit skips the entries of a page that nobody has touched.
  await button(phone, '数字空间').tap()
  await phone.goto(addressOf('pages/leilan/pro-list/improve-pro-info-edit'))
  await expect(shown(phone, '发布项目')).toBeVisible()
  const question = shown(phone, '信息尚未发布，确认离开吗？')
  await phone.goBack()
  await expect(question).toBeVisible()
  // A key that is pressed before the browser's history has followed the pages counts for nothing.
  await expect(async () => {
    await phone.goBack()
    await expect(question).toBeHidden({ timeout: 1000 })
  }).toPass()
  await phone.goBack()
  await expect(question).toBeVisible()
  await button(phone, '确定').last().tap()
  await expect(button(phone, '智能制造')).toBeVisible()
})
