import { categories } from '../../backend/notices/noticeCalls'
import { expect, expectOpened, test } from '../samples/watchedTest'
import { kinds, laterStates } from './kinds'

const cases = [...Object.entries(kinds).map(([code, describe]) => [code, '', describe] as const), ...laterStates]

for (const [code, state, describe] of cases) {
  const name = `${code} ${state}`.trim()

  test(`the notice ${name} tells of its matter and leads to it`, async ({ backend, watchAs }) => {
    const { world } = backend.api
    const { about, details, buttons, taps = buttons.slice(-1), opens, becomes, explains } = describe(backend)
    const fitting = world.table('notices').filter(({ templateType, content }) => templateType === code && content.includes(about))
    const notice = fitting.at(-1)!
    // As the newest, the notice stands at the top of its list.
    notice.createTime = Date.now() + 1

    const reader = world.table('users').get(notice.userId)!.nickName
    const { phone, look } = await watchAs(reader, 'pages/system-message/system-message', `notice.${name}`)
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
  })
}
