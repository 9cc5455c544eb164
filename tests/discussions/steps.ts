import { expect, type Page } from '@playwright/test'

/** Opens a demo talk from the chat list, and then the consulting chat at the same place in the list, as its publisher. */
export async function openConsultingChat(phone: Page): Promise<void> {
  await phone.getByText('冷链园区项目咨询-陈思雨').first().click()
  await phone.waitForURL(/chat-box-biz/)
  await phone.evaluate(() => { location.hash = `${location.hash.replace('chat-box-biz', 'chat-box-consulting')}&proInvateType=1` })
  // The address is new at once, but the page comes later, in place of the two that are open.
  await expect(phone.locator('.page')).toHaveCount(1)
}
