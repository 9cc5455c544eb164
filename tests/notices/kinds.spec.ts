import type { Page } from '@playwright/test'
import { categories } from '../../backend/notices/noticeCalls'
import { signIn } from '../../backend/users/seed'
import { findFaults } from '../samples/screen'
import { WatchedPhone } from '../samples/watchedPhone'
import { expect, newPhone, test } from '../world'
import { kinds, laterStates, type Case } from './kinds'

async function expectOpened(phone: Page, { path, query = {}, shows, spaceId }: NonNullable<Case['opens']>) {
  await expect(phone).toHaveURL(({ hash }) => hash.split('?')[0] === `#/${path}`)
  const given = Object.fromEntries(new URLSearchParams(phone.url().split('?')[1]))
  expect(given).toMatchObject(Object.fromEntries(Object.entries(query).map(([name, value]) => [name, String(value)])))
  await expect(phone.locator('.page:visible').last()).toContainText(shows)
  if (spaceId) await expect.poll(() => phone.evaluate(() => localStorage.getItem('current-space-data'))).toMatch(new RegExp(`\\bid\\W+${spaceId}`))
}

const cases = [...Object.entries(kinds).map(([code, describe]) => [code, '', describe] as const), ...laterStates]

for (const [code, state, describe] of cases) {
  const name = `${code} ${state}`.trim()

  test(`the notice ${name} tells of its matter and leads to it`, async ({ backend, browser }) => {
    const { world } = backend.api
    const { about, details, buttons, taps = buttons.slice(-1), opens, becomes, explains } = describe(backend)
    const fitting = world.table('notices').filter(({ templateType, content }) => templateType === code && content.includes(about))
    const notice = fitting.at(-1)!
    // As the newest, the notice stands at the top of its list.
    notice.createTime = Date.now() + 1

    const watched = new WatchedPhone(await newPhone(browser, backend.url, await signIn(backend, world.table('users').get(notice.userId)!.nickName)))
    const phone = watched.page
    async function look(picture: string) {
      await watched.settle()
      await expect.poll(() => findFaults(phone, false), 'faults on the screen').toEqual([])
      await phone.screenshot({ path: `screenshots/notice.${name.replaceAll(' ', '-')}~${picture}.png`, animations: 'disabled' })
    }

    try {
      await watched.start()
      await watched.open({ path: 'pages/system-message/system-message' }, {})
      await phone.getByRole('button', { name: categories.find(({ pageCode }) => pageCode === notice.category)!.title }).tap()
      const card = phone.getByRole('article').first()
      await expect(card).toContainText(notice.content)
      if (details) await expect(card).toContainText(details)
      await expect(card.getByRole('button')).toHaveText(buttons)
      await look('card')

      for (const text of taps) {
        const button = { name: text, exact: true }
        await card.getByRole('button', button).or(phone.getByRole('dialog').getByRole('button', button)).tap()
      }
      if (becomes) await expect(card.getByRole('button')).toHaveText(becomes)
      if (explains) await expect(phone.getByRole('dialog').filter({ hasText: explains })).toBeVisible()
      if (opens) await expectOpened(phone, opens)
      if (taps.length) await look('tapped')
      expect([...watched.errors, ...watched.refusals], 'errors and refused calls').toEqual([])
    }
    finally {
      await phone.context().close()
    }
  })
}
