import { decideRequest, askToJoin } from '../../backend/circles/joining'
import { reviewJoinRequest, ReviewState } from '../../src/api/circleMember'
import { cardOf } from '../finding'
import { expect, test } from '../world'

test('a double tap leads one page on and one page back', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  /** The second tap comes as soon as the next page is painted, which takes a slow phone a while. */
  const tapTwice = async (name: string) => {
    const button = phone.getByRole('button', { name }).last()
    // Waits until the page has slid into its place.
    await button.click({ trial: true })
    const box = (await button.boundingBox())!
    await phone.evaluate(async ([x, y]) => {
      const find = () => document.elementFromPoint(x, y) as HTMLElement
      const page = find().closest('.page')
      find().click()
      while (find().closest('.page') === page) await new Promise(requestAnimationFrame)
      for (const end = performance.now() + 400; performance.now() < end;);
      await new Promise(requestAnimationFrame)
      find().click()
    }, [box.x + box.width / 2, box.y + box.height / 2] as const)
  }
  await phone.getByRole('button', { name: '消息', exact: true }).click()
  await expect(phone.getByText('储能项目周会')).toBeVisible()
  await tapTwice('通讯录')
  await expect(phone.getByText('新的好友')).toBeVisible()
  await phone.waitForTimeout(500)
  await expect(phone).toHaveURL(/address-book\/address-book/)
  await tapTwice('返回')
  await expect(phone.getByText('储能项目周会')).toBeVisible()
  await phone.waitForTimeout(500)
  await expect(phone).toHaveURL(/chat\/chat$/)
})

test('a late answer leads nobody away from the page that they have gone to since', async ({ openAs }) => {
  const phone = await openAs('顾明远', 'pages/address-book/address-book')
  let answer = () => {}
  await phone.route('**/getUserByPhone**', async (route) => {
    await new Promise<void>((resolve) => { answer = resolve })
    await route.continue()
  })
  await phone.getByRole('button', { name: '添加好友' }).click()
  await phone.getByPlaceholder('请输入手机号').fill('13800000005')
  await phone.getByRole('button', { name: '搜索' }).click()
  await expect(phone.getByRole('progressbar', { name: '请稍候' })).toBeVisible()
  await phone.getByRole('button', { name: '返回' }).last().click()
  await phone.getByText('我的好友').click()
  const answered = phone.waitForResponse('**/getUserByPhone**')
  answer()
  await (await answered).finished()
  await phone.waitForTimeout(300)
  await expect(phone).toHaveURL(/address-book\/friend-list/)
})

test('what another manager has decided loses its buttons once the back end has refused them', async ({ openAs, backend: { api, demo } }) => {
  const circle = demo.circles.builders
  const request = askToJoin(api, circle, demo.users.zhao.id)
  const phone = await openAs('顾明远', 'pages/circle/operations/circle-review', { circleId: circle.id })
  await cardOf(phone, '陈思雨').getByRole('button', { name: '同意' }).click()
  await expect(cardOf(phone, '陈思雨').getByText('已同意')).toBeVisible()
  // A decision before the tap could take the buttons away first.
  await phone.route(`**${reviewJoinRequest.address}*`, (route) => {
    decideRequest(api, circle, request, ReviewState.REJECTED)
    return route.continue()
  })
  await cardOf(phone, '赵一航').getByRole('button', { name: '同意' }).click()
  await expect(cardOf(phone, '赵一航').getByText('已拒绝')).toBeVisible()
  await expect(cardOf(phone, '赵一航').getByRole('button', { name: '同意' })).toBeHidden()
})

test('a post whose author has gone back before the answer appears on the page below', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远', 'pages/circle/circle-home/index', { id: backend.demo.circles.builders.id })
  let answer = () => {}
  await phone.route('**/post/createPost?*', async (route) => {
    await new Promise<void>((resolve) => { answer = resolve })
    await route.continue()
  })
  await phone.getByRole('button', { name: '发布帖子' }).click()
  await phone.getByPlaceholder('请输入标题').fill('周末观摩')
  await phone.getByPlaceholder('点击此处说点什么...').fill('九点集合')
  await phone.getByRole('button', { name: '发布', exact: true }).click()
  await expect(phone.getByRole('progressbar', { name: '请稍候' })).toBeVisible()
  await phone.getByRole('button', { name: '返回' }).last().click()
  await expect(phone.getByRole('button', { name: '发布帖子' })).toBeVisible()
  await phone.waitForTimeout(500)
  answer()
  await expect(phone.getByRole('article').filter({ hasText: '周末观摩' })).toBeVisible()
})
