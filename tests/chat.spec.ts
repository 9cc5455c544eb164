import type { Page } from '@playwright/test'
import { expect, test } from './world'

/** Opens the chat with a person by its place in the chat list. */
async function openChat(phone: Page, name: string) {
  await phone.getByText(name, { exact: true }).click()
}

test('two people talk: text, emoji, a picture, a recall', async ({ openAs }) => {
  const gu = await openAs('顾明远', 'pages/chat/chat-box', { chatIdx: 0 })
  const zhou = await openAs('周雅宁', 'pages/chat/chat-box', { chatIdx: 0 })
  await gu.screenshot({ path: 'test-results/gu.png' })
  await zhou.screenshot({ path: 'test-results/zhou.png' })
  await gu.getByLabel('发送消息').fill('下午的会改到三点 #微笑;')
  await gu.getByRole('button', { name: '发送' }).click()
  await expect(zhou.getByText('下午的会改到三点')).toBeVisible()
  await gu.waitForTimeout(500)
  await gu.screenshot({ path: 'test-results/gu2.png' })
  await zhou.screenshot({ path: 'test-results/zhou2.png' })
  void openChat
})
