import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { createPageRecord, goBack, pageKey, pageStack, showPage } from '@/platform/navigation'
import { contractStore } from '@/store/contractStore'
import { useOpenContract } from './useOpenContract'

function openPageOf(contractId: number) {
  const page = createPageRecord('pages/contract-view/contract-view', {}, {})
  pageStack.push(page)
  createApp({ setup: () => void useOpenContract(contractId), render: () => null }).provide(pageKey, page).mount(document.createElement('div'))
  showPage(page)
}

test('a contract is opened again after another one, and is closed only with its last page', () => {
  const load = vi.spyOn(contractStore, 'openContract').mockImplementation(async (id) => {
    contractStore.$patch({ openId: String(id), contractObj: { id: Number(id) } })
  })
  pageStack.push(createPageRecord('pages/home/index', {}, {}))
  for (const contractId of [1, 1, 2]) openPageOf(contractId)

  const openAfterEachStepBack = [1, 2, 3].map(() => {
    goBack()
    return contractStore.openId
  })
  expect(openAfterEachStepBack).toEqual(['1', '1', ''])
  expect(load.mock.calls.flat()).toEqual([1, 2, 1])
})
