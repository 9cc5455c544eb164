import type { Page } from '@playwright/test'
import { raiseTodo } from '../../backend/notices/todos'
import type { Backend } from '../../backend/server'
import { applyToJoin } from '../../backend/spaces/joining'
import { foundSpace } from '../../backend/spaces/structure'
import { AccessRule, SpaceType } from '../../src/api/space'
import { DAY, formatDate } from '../../src/common/date'
import { expect, test } from '../world'

/** A space of the test's own, so that the demo world's to-dos don't count. One to-do is due on each of the given days from now. */
function arrange({ api, demo }: Backend, days: number[]) {
  const userId = demo.users.gu.id
  const { space, node } = foundSpace(api, { userId, kind: SpaceType.PROJECT, name: '待办试验', accessRule: AccessRule.ANY_GOVERNOR })
  for (const day of days) {
    const matter = { businessGroup: api.world.takeId(), title: '成员投票', content: `第${day}天的事项`, expTime: Date.now() + day * DAY }
    raiseTodo(api, { code: 'TPBYCJK', userIds: [userId], spaceId: space.id, ...matter })
  }
  return { spaceId: space.id, nodeId: node.id }
}

async function drag(phone: Page, from: { x: number, y: number }, by: { x: number, y: number }) {
  const client = await phone.context().newCDPSession(phone)
  const pointAt = (share: number) => [{ x: from.x + by.x * share, y: from.y + by.y * share }]
  await client.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: pointAt(0) })
  for (const share of [0.2, 0.4, 0.6, 0.8, 1]) await client.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: pointAt(share) })
  // The finger rests before it lets go: after a fling the browser would spend the next tap on stopping it.
  await phone.waitForTimeout(150)
  await client.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: pointAt(1.01) })
  await client.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('the list grows at both ends, keeps what is being read in view, and finds back to today', async ({ backend, openAs }) => {
  const twelve = Array.from({ length: 12 }, (_, i) => i + 1)
  const { spaceId } = arrange(backend, [...twelve, ...twelve.map(day => -day)])
  const phone = await openAs('顾明远', 'pages/backlog/backlog', { spaceId })
  // The next days load by themselves, and are still on their way when the earlier ones are asked for.
  let release = () => {}
  const released = new Promise<void>((resolve) => { release = resolve })
  await phone.route('**/todoTaskPage*', async (route) => {
    if ((route.request().postDataJSON() as { current: number }).current === 2) await released
    await route.continue()
  })
  await phone.reload()
  const today = phone.getByText('- 今日无待办 -')
  await expect(phone.getByText('第1天的事项')).toBeVisible()
  // A tap waits until the new page takes touches. On a card, that waiting could scroll the list, and the drag would not pull it.
  await phone.getByRole('tab', { name: '列表' }).tap()

  await drag(phone, { x: 195, y: 350 }, { x: 0, y: 200 })
  release()
  await expect(phone.getByText('第-1天的事项')).toBeAttached()
  await expect(today).toBeInViewport()
  await expect(phone.getByText('第1天的事项')).toBeInViewport()

  await phone.mouse.move(195, 500)
  await expect(async () => {
    await phone.mouse.wheel(0, 2000)
    await expect(phone.getByText('- 已加载全部待办 -')).toBeInViewport({ timeout: 300 })
  }).toPass()
  await expect(phone.getByText('第12天的事项')).toBeInViewport()
  await phone.getByLabel('回到今天').tap()
  await expect(today).toBeInViewport()

  await phone.getByText('12个「已超时」待办仍可处理').tap()
  await expect(phone.getByText('已逾期待办(12)')).toBeVisible()
  await expect(phone.getByText('第-12天的事项')).toBeVisible()
})

test('an application is answered on its card, and its dot leaves the calendar', async ({ backend, openAs }) => {
  const { spaceId, nodeId } = arrange(backend, [7])
  applyToJoin(backend.api, backend.demo.users.zhao.id, nodeId)
  const phone = await openAs('顾明远', 'pages/backlog/backlog', { spaceId })
  await phone.getByRole('tab', { name: '日历' }).tap()
  const dayIn = (days: number) => phone.locator(':not([inert])>button').and(phone.getByLabel(formatDate(Date.now() + days * DAY)))
  await expect(dayIn(0).getByLabel('有待办')).toBeVisible()

  await phone.getByRole('button', { name: '同意' }).tap()
  await expect(phone.getByText('已同意')).toBeVisible()
  await expect(dayIn(0).getByLabel('有待办')).toHaveCount(0)

  await drag(phone, { x: 300, y: (await dayIn(0).boundingBox())!.y + 20 }, { x: -200, y: 0 })
  await expect(dayIn(7).getByLabel('有待办')).toBeVisible()
  await dayIn(7).tap()
  await expect(phone.getByText('第7天的事项')).toBeVisible()
})
