import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { createPageRecord, hideTopPage, pageKey, pageStack, showTopPage } from '@/platform/navigation'
import { onResubmission } from './onResubmission'

test('a reviewer who has gone elsewhere sees the new submission when he is back', async () => {
  const page = createPageRecord('pages/chat/chat', {}, {})
  pageStack.push(page)
  const [round, show] = [ref(1), vi.fn()]
  mount({ setup: () => onResubmission(() => round.value, show), template: '<i />' }, { global: { provide: { [pageKey as symbol]: page } } })
  showTopPage()
  hideTopPage()
  round.value = 2
  await nextTick()
  expect(show).not.toHaveBeenCalled()
  showTopPage()
  expect(show).toHaveBeenCalledOnce()
})
