import { expect, type Page } from '@playwright/test'

/** Opens a chat from the list, which draws further rows only as it is scrolled. */
export async function tapChat(phone: Page, text: string) {
  const row = phone.locator('article', { has: phone.getByText(text) }).first()
  await expect(async () => {
    if (!await row.count()) await phone.locator('article').last().scrollIntoViewIfNeeded()
    expect(await row.count()).toBe(1)
  }).toPass()
  await row.tap()
  await phone.waitForURL(/targetId=/)
}
