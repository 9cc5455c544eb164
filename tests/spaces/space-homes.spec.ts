/*
 * Tests the homes of spaces where timing, connection or membership gets in the way. Routes hold
 * back or abort calls at chosen moments, and the backend's tables and functions change memberships
 * behind the app's back. The checks then look at what the page shows, and in one case at the
 * current space in the browser's storage, which tabs of one context share.
 */
import type { Page } from '@playwright/test'
import { join } from '../../backend/spaces/memberships'
import { changeRole } from '../../backend/votes/roleChanges'
import { GovernanceModel } from '../../src/api/space'
import { RoleChangeType } from '../../src/api/vote'
import { expect, restart, test } from '../world'

/**
 * Expects the list of spaces to be open. The exact match keeps out longer texts that contain the
 * same name.
 */
async function enter(phone: Page, kind: string, spaceName: string) {
  await phone.getByRole('tab', { name: kind }).click()
  await phone.getByText(spaceName, { exact: true }).click()
}

/** Holds back the matching answers until the test releases them. */
async function hold(phone: Page, path: string, isHeld: (body: { stageSts?: string }) => boolean = () => true) {
  // Holds one resolver for each request that is stopped. The request itself waits here and reaches
  // the backend only after its release.
  const waiting: (() => void)[] = []
  await phone.route(path, async (route) => {
    if (isHeld(route.request().postDataJSON())) await new Promise<void>((resolve) => { waiting.push(resolve) })
    await route.continue()
  })
  return async () => {
    // Waits until the request has really arrived, and fails if more than one is held, as it would
    // then be unclear which one to let go.
    await expect.poll(() => waiting.length).toBe(1)
    // Listens before the request is let go, since a quick answer could otherwise be missed.
    // `finished` then waits for the whole body.
    const answered = phone.waitForResponse(path)
    waiting.pop()!()
    await (await answered).finished()
  }
}

test('who is only signing a contract can talk about it and nothing else', async ({ openAs }) => {
  const phone = await openAs('王启明')
  await phone.getByRole('button', { name: '数字空间', exact: true }).click()
  await enter(phone, '项目', '临港储能电站二期建设')
  await expect(phone.getByText('功能仅向正式成员开放')).toBeVisible()
  // A signer sees the same buttons as a member, but this one must answer with a message, while the
  // contract further down opens.
  await phone.getByRole('button', { name: '治理人' }).click()
  await expect(phone.getByText('您正在签约，作为临时成员该功能暂不可用')).toBeVisible()
  await phone.getByRole('button', { name: '并网检测技术服务合同' }).click()
  await expect(phone.getByText('合同视图')).toBeVisible()
})

test('an answer that comes late changes neither the space nor the list that is shown', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远')
  const { id } = backend.api.world.table('spaces').find(({ name }) => name === '临港储能电站二期建设')!
  // The id in the path limits the hold to the project, so the enterprise opened later gets its
  // answer at once.
  const releaseSpace = await hold(phone, `**/digital-space/content/${id}`)
  await phone.getByRole('button', { name: '数字空间', exact: true }).click()
  await enter(phone, '项目', '临港储能电站二期建设')
  // Leaves the project while its answer is still held, which makes that answer late for the
  // enterprise opened next.
  await phone.getByRole('button', { name: '返回' }).click()

  await enter(phone, '企业', '启明储能')
  await releaseSpace()
  // The stored value is JSON within a JSON string, hence the two parses.
  const readCurrent = () => phone.evaluate(() => JSON.parse(JSON.parse(localStorage.getItem('current-space-data')!)).spaceName)
  expect(await readCurrent()).toBe('启明储能')

  // Holds just the list of the first tab, so the second tab is filled before the older answer
  // arrives. If the page took whichever answer came last, the purchase contract would show up
  // under the wrong tab.
  const releaseList = await hold(phone, '**/contract/listWithStage', ({ stageSts }) => stageSts === 'EXECUTION')
  await phone.getByRole('tab', { name: '执行' }).click()
  await phone.getByRole('tab', { name: '完成' }).click()
  await expect(phone.getByRole('button', { name: '储能电池采购合同' })).toBeHidden()
  await releaseList()
  await expect(phone.getByRole('button', { name: '施工监理委托合同' })).toBeVisible()
  await expect(phone.getByRole('button', { name: '储能电池采购合同' })).toBeHidden()
})

test('a home without a connection needs one retry, and whoever is removed from the project leaves it', async ({ openAs, backend: { api, demo } }) => {
  const membership = join(api, { userId: demo.users.zhao.id, nodeId: demo.spaces.storage.node.id })
  const phone = await openAs('赵一航')
  await phone.getByRole('button', { name: '数字空间', exact: true }).click()
  // Covers both calls the home depends on, the space and its contracts. Failing both must still
  // leave a single retry, which then brings back both parts.
  const calls = /digital-space\/content|listWithStage/
  await phone.route(calls, route => route.abort())
  await enter(phone, '项目', '临港储能电站二期建设')
  // The check for visibility fails if two matching buttons are visible, so it also proves that
  // there is one retry for the page.
  const retry = phone.getByRole('button', { name: '重新加载' }).filter({ visible: true })
  await expect(retry).toBeVisible()
  await phone.unroute(calls)
  await retry.click()
  await expect(phone.getByRole('button', { name: '空间规则' })).toBeVisible()
  await expect(phone.getByRole('tab', { name: '执行' })).toBeVisible()
  await expect(retry).toHaveCount(0)

  // Set before the removal, so that one governor's decision is enough. The phone isn't touched
  // afterwards: the app has to leave the project by itself.
  demo.spaces.storage.space.governanceModel = GovernanceModel.GOVERNOR_DECIDES
  changeRole(api, membership, RoleChangeType.REMOVE, demo.users.gu.id)
  await expect(phone).toHaveURL(/pages\/home\/index/)
})

test('two tabs work in two spaces, each in its own also after a reload and on the way back', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await phone.getByRole('button', { name: '数字空间', exact: true }).click()
  await enter(phone, '企业', '启明储能')
  await phone.getByRole('button', { name: '工具', exact: true }).click()
  const finance = phone.getByRole('button', { name: '财务管理' })
  await expect(finance).toBeVisible()

  // A page of the same context shares the local storage with the first tab, so entering a project
  // here could overwrite the space that the first tab works in.
  const secondTab = await phone.context().newPage()
  await secondTab.goto('/#/pages/home/index')
  await enter(secondTab, '项目', '临港储能电站二期建设')
  await expect(secondTab.getByRole('button', { name: '空间规则' })).toBeVisible()

  // The first tab goes on after the second has changed spaces, and must still open the finance
  // page of its own enterprise.
  await finance.click()
  const enterprise = phone.getByRole('heading', { name: '上海启明储能科技有限公司' })
  await expect(enterprise).toBeVisible()
  await restart(phone)
  await expect(enterprise).toBeVisible()
  await phone.getByRole('button', { name: '返回' }).click()
  await enter(phone, '项目', '临港储能电站二期建设')
  await expect(phone.getByRole('button', { name: '空间规则' })).toBeVisible()
})
