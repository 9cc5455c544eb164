/*
 * Tests who may see the people of a space and how the member list copes with failed and late
 * pages. The first journey compares a plain member with a governor on the same name card. The
 * second fills an enterprise with extra members through the backend, so that its list needs more
 * than one page, then breaks one page and delays one filter.
 */
import { join } from '../../backend/spaces/memberships'
import { Spaces } from '../../backend/spaces/spaces'
import { expect, test } from '../world'

test('the name card of a project opens its people for governors only', async ({ openAs }) => {
  // Takes each person the same way to the card, so the differences that follow come from the role
  // alone.
  const openCard = async (name: string) => {
    const phone = await openAs(name)
    await phone.getByRole('button', { name: '数字空间', exact: true }).click()
    await phone.getByText('临港储能电站二期建设', { exact: true }).click()
    await phone.getByRole('button', { name: '项目名片' }).click()
    return phone
  }
  const member = await openCard('林嘉树')
  await member.getByRole('button', { name: '成员人数' }).click()
  await expect(member.getByText('抱歉，您不是空间内治理人，无权进行相关操作')).toBeVisible()
  await member.getByRole('button', { name: '知道了' }).click()
  await member.getByRole('button', { name: '项目经理' }).click()
  await expect(member.getByText('抱歉，您暂未参与该合约的签订，无法进行相关操作')).toBeVisible()

  const governor = await openCard('顾明远')
  // Both bubbles stay open until the next tap, even a tap on one of them.
  await governor.getByRole('button', { name: '数据可信保障' }).click()
  await governor.getByRole('button', { name: '数据共享开放' }).click()
  await expect(governor.getByText('分布式存储')).toBeVisible()
  // `force` skips the check that the text itself would receive the click, which fails when
  // something lies over it. The click still lands at that place and must close both bubbles.
  await governor.getByText('分布式存储').click({ force: true })
  await expect(governor.getByText('分布式存储')).toBeHidden()
  await expect(governor.getByText('收益创共赢')).toBeHidden()
  await governor.getByRole('button', { name: '成员人数' }).click()
  await expect(governor.getByText('项目数字空间成员(3)')).toBeVisible()
  await governor.getByRole('button', { name: '返回' }).last().click()
  await governor.getByRole('button', { name: '关联企业' }).click()
  await expect(governor.getByText('项目数字空间关联企业(2)')).toBeVisible()
})

test('a failed page skips nobody, and the last filter wins', async ({ openAs, backend }) => {
  const spaces = new Spaces(backend.api)
  const { id: spaceId } = spaces.spaces.find(({ name }) => name === '启明储能')!
  const node = spaces.nodes.find(row => row.spaceId === spaceId)!
  for (let i = 1; i <= 12; i++) {
    // Copies an existing user under the ids 101 to 112, so the required fields are filled. With
    // the three members already there the list counts 15.
    const { id: userId } = spaces.users.add({ ...spaces.users.get(5)!, id: 100 + i, nickName: `新同事${i}` })
    join(backend.api, { userId, nodeId: node.id })
  }

  const phone = await openAs('顾明远', 'pages/space-member/space-member', { spaceId, spaceType: 2, opeId: node.id })
  await expect(phone.getByText('企业数字空间成员(15)')).toBeVisible()
  const pages = '**/viewPageList'
  // Set after the first page has loaded, so the failure hits the page that scrolling asks for.
  await phone.route(pages, route => route.abort())
  await phone.getByText('新同事7', { exact: true }).scrollIntoViewIfNeeded()
  await phone.mouse.wheel(0, 5000)
  const retry = phone.getByRole('button', { name: '加载失败，点击重试' })
  await expect(retry).toBeVisible()
  await phone.unroute(pages)
  await retry.click()
  // Both people belong to the part that failed. If the failure had moved the page number on, the
  // retry would fetch the page after it and they would be missing.
  for (const i of [8, 12]) await expect(phone.getByText(`新同事${i}`, { exact: true })).toBeAttached()

  // Does nothing until a request is held, and is then replaced by that request's resolver.
  let release = () => {}
  await phone.route(pages, async (route) => {
    if (route.request().postDataJSON().roleKey === 'USER') await new Promise<void>((resolve) => { release = resolve })
    await route.continue()
  })
  // The button carries the name of the current choice, which is why the second call starts from
  // the option that the first one picked.
  const filter = async (from: string, to: string) => {
    await phone.getByRole('button', { name: from }).click()
    await phone.getByRole('menuitem', { name: to }).click()
  }
  await filter('权限筛选', '成员')
  await filter('成员', '治理人')
  await expect(phone.getByText('企业数字空间成员(1)')).toBeVisible()
  // Listens before the release, so that the late answer for the first filter can't slip by.
  const late = phone.waitForResponse(pages)
  release()
  await (await late).finished()
  // Nothing visible marks an answer that is rightly ignored, so the page gets a moment in which a
  // wrong list would appear.
  await phone.waitForTimeout(100)
  await expect(phone.getByText('企业数字空间成员(1)')).toBeVisible()
  await expect(phone.getByText('新同事1', { exact: true })).toBeHidden()
})
