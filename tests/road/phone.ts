import type { Locator, Page } from '@playwright/test'
import type { PagePath } from '../../src/pages'
import { expect } from '../world'

/** Finding things and ways on a phone. Sheets and dialogs come last on their page, so the last match is the one on top. */

export const button = (within: Page | Locator, name: string | RegExp): Locator => within.getByRole('button', { name, exact: true }).last()
export const shown = (phone: Page, text: string | RegExp): Locator => phone.getByText(text).filter({ visible: true }).last()
export const field = (phone: Page, name: string): Locator => phone.getByRole('textbox', { name }).last()
export const card = (phone: Page, words: string | RegExp): Locator => phone.getByRole('article').filter({ hasText: words }).first()
export const dialog = (phone: Page, words: string): Locator => phone.getByRole('dialog').filter({ hasText: words }).last()
/** A chat message of the user's own that is neither on its way nor marked as failed. */
export const delivered = (phone: Page, words: string): Locator =>
  phone.getByRole('article').filter({ hasText: words, hasNot: phone.getByLabel(/^(发送中|重新发送)$/) }).last()

export async function tap(within: Page | Locator, ...names: (string | RegExp)[]): Promise<void> {
  for (const name of names) await button(within, name).tap()
}

/** Waits for a button that counts the seconds for reading down before it takes its name. The phone's clock is put forward meanwhile. */
export async function finishReading(phone: Page, name: string): Promise<void> {
  const countdown = button(phone, /\(\ds\)$/)
  await expect(countdown.or(button(phone, name)).first()).toBeVisible()
  for (let second = 0; second < 5; second++) await phone.clock.fastForward(1000)
  await expect(button(phone, name)).toBeVisible()
}

/** A toast is gone after a moment, which a busy machine could miss. So the phone itself watches for it. */
export async function expectToast(phone: Page, text: string, cause: () => Promise<unknown>): Promise<void> {
  // An earlier toast must not pass for this one.
  if (await shown(phone, text).isVisible()) await phone.clock.fastForward(1500)
  await expect(shown(phone, text)).toBeHidden()
  const watch = await phone.evaluateHandle((wanted) => {
    const state = { isSeen: false }
    const observer = new MutationObserver(() => {
      state.isSeen = [...document.querySelectorAll('[role=status]')].some(({ textContent }) => textContent === wanted)
      if (state.isSeen) observer.disconnect()
    })
    observer.observe(document.body, { subtree: true, childList: true, characterData: true })
    return state
  }, text)
  await cause()
  await expect.poll(() => watch.evaluate(({ isSeen }) => isSeen), { message: `the toast ${text}`, intervals: [20] }).toBe(true)
}

/** Taps the back arrow until the page of the given path is on top. */
export async function backTo(phone: Page, path: PagePath): Promise<void> {
  while (!phone.url().includes(`#/${path}`)) {
    const left = phone.url()
    await tap(phone, /^返回(首页)?$/)
    await expect(phone).not.toHaveURL(left)
  }
}

/** Goes from wherever the phone is to the categories of its notices. */
export async function watchNotices(phone: Page): Promise<void> {
  await backTo(phone, 'pages/home/index')
  await tap(phone, '消息', '系统通知')
}

/** On a phone that shows the categories, waits for the notice of that title to arrive and opens its category. */
export const openNotices = (phone: Page, title: string): Promise<void> => tap(phone, new RegExp(`${title}$`))

/** Opens a notice's category, and taps the last button of its card. */
export async function followNotice(phone: Page, title: string, words: string): Promise<void> {
  await openNotices(phone, title)
  await tap(card(phone, words).filter({ hasText: title }), /./)
}

export async function chooseIdentity(phone: Page, enterprise: string): Promise<void> {
  await phone.getByRole('radio').getByText(enterprise, { exact: true }).tap()
  await tap(phone, '确定使用该身份')
}

export async function findByPhone(phone: Page, phoneNo: string): Promise<void> {
  await tap(phone, '通过手机号查找')
  await field(phone, '请输入手机号').fill(phoneNo)
  await tap(phone, '搜索', '添加')
}
