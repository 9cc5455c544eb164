/*
 * Mounts the contract panel with a single group whose search resolves with undefined instead of an
 * array, and expects the empty text.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import type { StageContract } from '@/api/contract'
import type { SpaceContent } from '@/api/space'
import ContractPanel from './contract-panel.vue'

test('a space without contracts says so also if the back end leaves out the empty list', async () => {
  const groups = [{ name: '合约', stages: [], find: async () => undefined as unknown as StageContract[] }]
  const panel = mount(ContractPanel, { props: { groups, space: { id: 7 } as SpaceContent, emptyText: '暂无合约' } })
  // The search is asynchronous, so its result must have settled and rendered before the text is
  // read.
  await flushPromises()
  expect(panel.text()).toContain('暂无合约')
})
