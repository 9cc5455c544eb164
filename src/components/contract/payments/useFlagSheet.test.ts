import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, effectScope, nextTick, shallowRef } from 'vue'
import { createPageRecord, pageKey, pageStack } from '@/platform/navigation'
import { contractStore } from '@/store/contractStore'
import { useFlagSheet } from './useFlagSheet'

function openPageWithSheet() {
  const page = createPageRecord('pages/chat/chat-box', {}, {})
  pageStack.push(page)
  const sheet = { open: vi.fn(), close: vi.fn() }
  const setUp = () => effectScope().run(() => useFlagSheet('showContractApplicationPopup', shallowRef(sheet)))
  createApp({}).provide(pageKey, page).runWithContext(setUp)
  return sheet
}

test('of two pages of one contract, only the upper one opens its sheet', async () => {
  onTestFinished(() => { pageStack.length = 0 })
  const [covered, upper] = [openPageWithSheet(), openPageWithSheet()]
  contractStore.showContractApplicationPopup = true
  await nextTick()
  expect([covered.open.mock.calls.length, upper.open.mock.calls.length]).toEqual([0, 1])
})
