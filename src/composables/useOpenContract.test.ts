import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import '@/common/request'
import { createPageRecord, goBack, pageKey, pageStack, showPage } from '@/platform/navigation'
import { contractStore } from '@/store/contractStore'
import { useOpenContract } from './useOpenContract'

function openPageOf(contractId: number) {
  const page = createPageRecord('pages/contract-view/contract-view', {}, {})
  pageStack.push(page)
  let opened!: ReturnType<typeof useOpenContract>
  createApp({ setup: () => { opened = useOpenContract(contractId) }, render: () => null }).provide(pageKey, page).mount(document.createElement('div'))
  showPage(page)
  return opened
}

test.each([
  ['that the back end doesn\'t know is told as gone', { code: 1000, data: null }, { record: null, failed: false }],
  ['that the user may not see tells him so', { code: 5000, message: '您无权查看该合约' }, { failed: true, failedText: '您无权查看该合约' }],
])('a contract %s', async (_, answer, shown) => {
  vi.stubGlobal('fetch', async () => Response.json(answer))
  const { frame } = openPageOf(8)
  await vi.waitFor(() => expect(frame.value).toMatchObject(shown))
  contractStore.closeContract()
  pageStack.splice(0)
  vi.unstubAllGlobals()
})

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
