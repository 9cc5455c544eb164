/** Every kind of code that the app draws, scanned by a stranger and followed as a link. */
import type { Page } from '@playwright/test'
import type { Demo } from '../../backend/demo/index'
import { signIn } from '../../backend/demo/users'
import type { Backend } from '../../backend/server'
import { callAs } from '../../backend/testing'
import { getSpaceContent } from '../../src/api/space'
import { ReplyCode } from '../../src/common/replyCodes'
import type { PagePath } from '../../src/pages'
import { photographCode, readQrCode, scanCode, signInByPassword } from '../actions'
import { findFaults } from '../samples/screen'
import { WatchedPhone } from '../samples/watchedPhone'
import { addressOf, expect, test } from '../world'

interface Matter {
  /** The page on which 顾明远 finds the code. Unless `opens` names another, the code leads to the same page. */
  path: PagePath
  query?: object
  /** The id of the space in which he works. */
  space?: number
  /** The buttons that bring the code up. */
  taps?: string[]
  opens?: PagePath
  shows: string
}

const button = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true })

const cardOf = ({ space, node }: Demo['spaces']['storage'], opeId = node.id): Matter =>
  ({ path: 'pages/qrcode-page/qrcode-page', query: { isFrom: 1, opeId }, space: space.id, shows: '加入空间' })
const shared = (path: PagePath, query: object, shows: string, taps = ['分享']): Matter => ({ path, query, taps, shows })

const matters = {
  'a project': ({ spaces }) => cardOf(spaces.storage),
  'a work unit': ({ spaces }) => cardOf(spaces.storage, spaces.units.electric.id),
  'an organisation': ({ spaces }) => cardOf(spaces.alliance),
  'an enterprise': ({ spaces }) => cardOf(spaces.qiming),
  'a circle': ({ circles }) => shared('pages/circle/circle-home/index', { id: circles.builders.id }, '入圈须知'),
  'a project lead': ({ industry: { village } }) => shared('pages/leilan/pro-list/improve-pro-info-detail', { id: village.id }, village.projectName),
  'a trading opportunity': ({ business: { opportunities } }) =>
    shared('pages/leilan/trading-opportunities/opportunities-details', { id: opportunities.cabinets.id }, '工商业储能柜年度采购'),
  'an economy entity': ({ business: { entities: { storage: { id, spaceId, status } } } }) =>
    shared('pages/leilan/economy/economyDetail', { id, spaceId, status }, '临港储能示范园', ['更多', '分享']),
  'a person': () => ({ path: 'pages/did-business-card/did-person-card', opens: 'pages/common/kz-user-info', shows: '顾明远' }),
} satisfies Record<string, (demo: Demo) => Matter>

async function showCode(owner: Page, backend: Backend, { path, query, space, taps = [] }: Matter): Promise<Buffer> {
  if (space) {
    const content = await (await callAs(backend, '顾明远'))(getSpaceContent, { spaceId: space })
    await owner.evaluate(text => localStorage.setItem('current-space-data', text), JSON.stringify(content))
  }
  await owner.goto(addressOf(path, query))
  for (const name of taps) await button(owner, name).or(owner.getByRole('menuitem', { name })).tap()
  return photographCode(owner)
}

/** A person's code is no link, so the card offers one to copy. */
async function copyLink(owner: Page): Promise<string> {
  await owner.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await button(owner, '复制链接').tap()
  await expect(owner.getByText('复制成功')).toBeVisible()
  return owner.evaluate(() => navigator.clipboard.readText())
}

/** Leaves a login on a phone whose app doesn't run yet. */
async function keepLogin(phone: Page, backend: Backend, name: string) {
  await phone.addInitScript((login) => { localStorage.loginInfo ??= login }, JSON.stringify(await signIn(backend, name)))
}

/** The matter's page stands without a fault, and its back arrow leads home. */
async function visit(phone: Page, { path, opens = path, shows }: Matter) {
  await expect(phone).toHaveURL(({ hash }) => hash.startsWith(`#/${opens}?`))
  const top = phone.locator('.page').last()
  await expect(top.getByText(shows).first()).toBeVisible()
  await expect.poll(() => findFaults(phone, false)).toEqual([])
  await top.getByRole('button', { name: '返回' }).tap()
  await expect(phone).toHaveURL(/#\/pages\/home\/index$/)
}

for (const [name, find] of Object.entries(matters)) {
  test(`the code and the link of ${name} open it for a stranger`, async ({ backend, openAs, page }) => {
    const matter: Matter = find(backend.demo)
    const owner = await openAs('顾明远', 'pages/no-content/no-content')
    const code = await showCode(owner, backend, matter)

    const stranger = await openAs('赵一航')
    const watched = [new WatchedPhone(stranger)]
    await button(stranger, '扫一扫').tap()
    await button(stranger, '继续').tap()
    await scanCode(stranger, code)
    await visit(stranger, matter)

    // The link starts the app on a phone that has stored nothing of the matter.
    const link = matter.opens ? await copyLink(owner) : await readQrCode(code)
    watched.push(new WatchedPhone(page))
    await keepLogin(page, backend, '赵一航')
    await page.goto(link)
    await visit(page, matter)

    // A call that crosses the token refresh of a start is refused, and the app repeats it.
    const faults = watched.flatMap(({ errors, refusals }) => [...errors, ...refusals])
    expect(faults.filter(fault => !fault.includes(`refused: ${ReplyCode.LOGIN_REFUSED} `))).toEqual([])
  })
}

for (const name of ['a project', 'a person'] as const) {
  test(`the link of ${name} waits for the sign-in, and is followed only once`, async ({ backend, openAs, page }) => {
    const matter: Matter = matters[name](backend.demo)
    const owner = await openAs('顾明远', 'pages/no-content/no-content')
    const code = await showCode(owner, backend, matter)
    await page.addInitScript(() => localStorage.setItem('isNoFirstLogin', 'true'))
    await page.goto(matter.opens ? await copyLink(owner) : await readQrCode(code))
    await signInByPassword(page, backend.demo.users.zhao.phoneNo)
    await visit(page, matter)

    await page.reload()
    await expect(button(page, '智能制造')).toBeVisible()
  })
}

test('a link to a page that is not meant for sharing opens the home page', async ({ launchAs }) => {
  const phone = await launchAs('顾明远', 'woyuan://pages/scan-login/scan-login?authCode=pages/qrcode-page/qrcode-page&timestamp=1')
  await expect(button(phone, '智能制造')).toBeVisible()
})

test('a scan to join takes no card of a person', async ({ openAs }) => {
  const code = await photographCode(await openAs('林嘉树', 'pages/did-business-card/did-business-card'))
  const phone = await openAs('顾明远')
  await button(phone, '数字空间').tap()
  await button(phone, '创建或加入空间').tap()
  await phone.getByText('扫一扫加入').tap()
  await scanCode(phone, code)
  await expect(phone.getByText('您当前扫描的二维码非空间名片')).toBeVisible()
})
