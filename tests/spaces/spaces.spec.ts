/*
 * Follows spaces from the list through creation, signing and joining to the structure of an
 * organisation. Small helpers open the list and press long on an entry, and the journeys disturb
 * the app with held answers, refused calls and double clicks. The expected results come partly
 * from the pages and partly from the backend, which is asked through the app's own API function or
 * read from its tables. Joining takes two phones, and the steps of one wait for what the other has
 * done.
 */
import { readFile } from 'node:fs/promises'
import type { Locator, Page } from '@playwright/test'
import { callAs } from '../../backend/testing'
import { findSpaces, SpaceType } from '../../src/api/space'
import { scanCode } from '../actions'
import { expect, restart, test } from '../world'

/**
 * A refusal travels in the body: the response itself has status 200, and `code` tells the app that
 * the call failed.
 */
const refusal = { json: { code: 5000, message: '服务繁忙', data: null } }

/**
 * Presses long by raw touch events, as a tap would end at once. The finger stays down until the
 * menu is visible, so no fixed waiting time is needed. A CDP session exists in Chromium browsers
 * only.
 */
async function hold(target: Locator) {
  const { x, y } = (await target.boundingBox())!
  const client = await target.page().context().newCDPSession(target.page())
  // The box has to exist, so the target must be on the page. The point lies 20 and 10 pixels
  // inside its corner: a box at (12, 100) is touched at (32, 110).
  await client.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 20, y: y + 10 }] })
  await expect(target.page().getByRole('menu')).toBeVisible()
  await client.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

async function openSpaces(phone: Page) {
  await phone.getByRole('button', { name: '数字空间', exact: true }).click()
  // The locator is evaluated anew at each use, so it follows the list through changes of tab,
  // loading and removal.
  return phone.getByRole('article')
}

test('the list shows the last chosen kind, and hiding a space costs no other one', async ({ openAs, backend }) => {
  const gu = await callAs(backend, '顾明远')
  // Takes the expected number from the backend, so the test doesn't depend on how many projects
  // the demo data holds.
  const { totalCount } = await gu(findSpaces, { spaceType: SpaceType.PROJECT, current: 1 })
  const phone = await openAs('顾明远')
  let release = () => {}
  await phone.route('**/pageIndex', async (route) => {
    // Holds the list of enterprises, the tab that is tapped first and left again. Other kinds pass
    // straight through.
    if (route.request().postDataJSON().spaceType === '2') await new Promise<void>((resolve) => { release = resolve })
    await route.continue()
  })
  const spaces = await openSpaces(phone)
  await phone.getByRole('tab', { name: '企业' }).click()
  await phone.getByRole('tab', { name: '项目' }).click()
  // The first page holds ten projects. Their arrival shows that the newer list is in place before
  // the older answer is released.
  await expect(spaces).toHaveCount(10)
  const late = phone.waitForResponse('**/pageIndex')
  release()
  await (await late).finished()
  await expect(phone.getByText('启明储能', { exact: true })).toBeHidden()

  await hold(spaces.nth(1))
  await phone.getByRole('menuitem', { name: '移除空间' }).click()
  await phone.getByRole('button', { name: '确定移除' }).click()
  await expect(phone.getByText('操作成功！')).toBeVisible()
  // Scrolls again and again, as each turn may load another page. The short limit on the inner
  // check keeps a turn brief while the end isn't reached.
  await expect(async () => {
    await spaces.last().scrollIntoViewIfNeeded()
    await expect(phone.getByText('没有更多了')).toBeVisible({ timeout: 100 })
  }).toPass()
  // Removing one of ten loaded projects moves the eleventh up to tenth place. A second page that
  // simply began at the eleventh would miss it, and the count would then fall short by two instead
  // of one.
  await expect(spaces).toHaveCount(totalCount - 1)
})

test('a project is created once, in the chosen capacity, and opens', async ({ openAs, backend }) => {
  const phone = await openAs('赵一航')
  await openSpaces(phone)
  await phone.getByRole('button', { name: '创建项目数字空间' }).click()
  const name = phone.getByPlaceholder('请输入项目数字空间名称')
  // The space between the words breaks the rule for names, so the hint must appear. The next name
  // differs by that character alone.
  await name.fill('崇明 风电')
  await expect(phone.getByText('20个字符以内的中文、英文或数字')).toBeVisible()
  await name.fill('崇明风电')
  await phone.getByRole('button', { name: '选择' }).click()
  await phone.getByText('新能源').click()
  await phone.getByRole('button', { name: '确定' }).click()
  await phone.getByRole('button', { name: '创建', exact: true }).click()
  // Chooses the capacity in which he founds the project. The name may also stand elsewhere on the
  // page, so the last match is taken.
  await phone.getByText('赵一航', { exact: true }).last().click()
  await phone.getByText('我已阅读并同意').click()
  // The double click sends two quick taps, and the check on the table below allows one new space
  // in spite of them.
  await phone.getByRole('button', { name: '确定使用该身份' }).dblclick()

  // Stricter than being visible: the message has to lie within the part of the page that is on the
  // screen.
  await expect(phone.getByText('创建成功')).toBeInViewport()
  await expect(phone.getByRole('heading', { name: '崇明风电' })).toBeVisible()
  const created = backend.api.world.table('spaces').filter(space => space.name === '崇明风电')
  expect(created).toHaveLength(1)
  const members = backend.api.world.table('memberships').filter(({ spaceId }) => spaceId === created[0]!.id)
  // `toMatchObject` also compares the length of the array, so the founder must be the single
  // member, with the role of manager.
  expect(members).toMatchObject([{ userId: 6, role: 'MANAGER', isInternal: 1 }])

  await phone.getByRole('button', { name: '关闭' }).click()
  await phone.getByRole('button', { name: '签约建组' }).click()
  await expect(phone.getByRole('button', { name: '创建新的工作单元' })).toBeVisible()
})

test('a lower organisation is created, named anew and led into its signing', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await openSpaces(phone)
  await phone.getByRole('tab', { name: '组织' }).click()
  await phone.getByText('上海分会').click()
  await phone.getByRole('button', { name: '创建下级组织' }).click()
  await phone.getByRole('button', { name: '创建新的下级组织' }).click()
  await phone.getByPlaceholder('请输入下级组织数字空间名称').fill('储能-安全组')
  await phone.getByRole('button', { name: '创建', exact: true }).click()

  // One unfinished organisation was there before, and the new one makes two. The steps after this
  // use the last match to reach the new one.
  await expect(phone.getByText('存在 2 个未完成创建的下级组织')).toBeVisible()
  await phone.getByRole('button', { name: '设置' }).last().click()
  await phone.getByRole('button', { name: '更改下级组织数字空间名称' }).click()
  await phone.getByPlaceholder('请输入下级组织数字空间名称').fill('储能安全组')
  await phone.getByRole('button', { name: '确定' }).click()
  await expect(phone.getByRole('heading', { name: '储能安全组' })).toBeVisible()
  await phone.getByRole('button', { name: '去签约' }).last().click()
  // Another double click on a step that creates something; it must still lead to the one contract
  // view.
  await phone.getByRole('button', { name: '确定' }).dblclick()
  await expect(phone.getByText('合同视图')).toBeVisible()

  await phone.getByRole('button', { name: '返回' }).click()
  await phone.getByRole('button', { name: '设置' }).last().click()
  await phone.getByRole('button', { name: '删除此工作组' }).click()
  // The signing has begun, so the deletion must be refused and the entry must still be listed at
  // the end as being signed.
  await expect(phone.getByText('该组织合约正在签约中，不可删除')).toBeVisible()
  await phone.getByRole('button', { name: '确定' }).click()
  await phone.getByRole('button', { name: '返回' }).click()
  await expect(phone.getByRole('button', { name: '储能安全组 在签' })).toBeVisible()
})

test('a saved card is scanned on another phone and admits after a governor agrees', async ({ openAs }) => {
  const governor = await openAs('周雅宁')
  await openSpaces(governor)
  await governor.getByText('临港储能电站二期建设').click()
  await governor.getByRole('button', { name: '空间名片' }).click()
  await governor.getByText('并网验收组').click()

  const codes = '**/digital-space-qr-code/create'
  // Refuses the first code and lets later ones through, which leaves the card without a code for
  // the next steps.
  await governor.route(codes, route => route.fulfill(refusal), { times: 1 })
  await governor.getByRole('button', { name: '确定' }).click()
  await expect(governor.getByText('服务繁忙')).toBeVisible()
  // Without a code there is no link to copy, so this must give a message.
  await governor.getByRole('button', { name: '复制链接' }).click()
  await expect(governor.getByText('空间二维码暂未生成')).toBeVisible()

  // Goes back and opens the card afresh, as the second attempt runs through the choice of the
  // group again.
  await governor.getByRole('button', { name: '返回' }).click()
  await governor.getByRole('button', { name: '空间名片' }).click()
  await governor.getByText('并网验收组').click()
  await governor.getByRole('button', { name: '确定' }).click()
  await expect(governor.getByAltText('二维码')).toBeVisible()
  // Waits for the download before the click that starts it, since an event fired in between would
  // be lost.
  const download = governor.waitForEvent('download')
  await governor.getByRole('button', { name: '存为图片' }).click()
  // Keeps the bytes of the saved picture, so the guest scans exactly what the governor's phone
  // produced.
  const card = await readFile(await (await download).path())

  const guest = await openAs('赵一航')
  await guest.getByRole('button', { name: '扫一扫' }).click()
  await guest.getByRole('button', { name: '继续' }).click()
  await scanCode(guest, card)
  await guest.getByRole('button', { name: '加入空间' }).click()
  await expect(guest.getByText('以真实身份参与协作')).toBeVisible()
  await guest.getByRole('button', { name: '同意并加入' }).click()
  await guest.getByText('赵一航', { exact: true }).click()
  await guest.getByRole('button', { name: '同意协议' }).click()
  await guest.getByRole('button', { name: '确定使用该身份' }).click()
  // Joining ends in an application at first. The guest becomes a member when the governor agrees
  // on the other phone.
  await expect(guest.getByText('您的加入申请已提交')).toBeVisible()

  await governor.goto('/#/pages/system-message/system-message')
  await governor.getByText('待办审批').click()
  await governor.getByRole('button', { name: '同意' }).click()
  await expect(governor.getByText('已同意')).toBeVisible()

  // The guest is a member now, so the card asks nothing more.
  await restart(guest)
  await expect(guest.getByRole('heading', { name: '临港储能电站二期建设' })).toBeVisible()
  // The same button that led through the identity and the agreement before must now open the
  // project directly.
  await guest.getByRole('button', { name: '加入空间' }).click()
  await expect(guest.getByRole('button', { name: '项目架构' })).toBeVisible()
})

test('an organisation that couldn\'t be loaded can be tapped again', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await openSpaces(phone)
  await phone.getByRole('tab', { name: '组织' }).click()
  await phone.getByText('华东储能产业联盟').click()
  await phone.getByRole('button', { name: '组织架构' }).click()
  await expect(phone.getByText('生态组织架构')).toBeVisible()
  const part = phone.getByRole('button', { name: '上海分会' })
  await expect(part).toBeVisible()
  // Refuses one call for the tree, so the first tap fails and the second tap on the same entry can
  // succeed. An entry that stayed locked after the failure would stop the test at the second tap.
  await phone.route('**/getTreeByOrgIdWithBreadcrumb/*', route => route.fulfill(refusal), { times: 1 })
  await part.click()
  await expect(phone.getByText('服务繁忙')).toBeVisible()
  await part.click()
  // Looks within the main area, so a match elsewhere on the page doesn't count.
  await expect(phone.getByRole('main').getByText('检测认证专业组')).toBeVisible()
  // The path above the tree leads back up, and the children of the branch must disappear with it.
  await phone.getByRole('listitem').getByText('华东储能产业联盟').click()
  await expect(phone.getByRole('main').getByText('检测认证专业组')).toBeHidden()

  // Leaving the organisation returns to the list of organisations.
  await phone.getByRole('button', { name: '返回' }).click()
  await phone.getByRole('button', { name: '返回' }).click()
  // The list must come back on the tab it was left on.
  await expect(phone.getByRole('tab', { name: '组织' })).toHaveAttribute('aria-selected', 'true')
})
