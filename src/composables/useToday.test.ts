import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { createPageRecord, pageKey, pageStack, showTopPage } from '@/platform/navigation'
import { usePostTimeText } from './useToday'

test('what was written today reads 昨天 when the app is opened again the next day', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-07-12T20:00+08:00') })
  const page = createPageRecord('pages/chat/chat', {}, {})
  pageStack.push(page)
  const row = mount({ setup: () => ({ text: usePostTimeText() }), template: '{{ text("2026-07-12 10:24:00") }}' }, { global: { provide: { [pageKey as symbol]: page } } })
  expect(row.text()).toBe('10:24')
  vi.setSystemTime(new Date('2026-07-13T08:00+08:00'))
  showTopPage()
  await vi.waitFor(() => expect(row.text()).toBe('昨天'))
})
