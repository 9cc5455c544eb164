import type { Backend } from '../../backend/server'
import { placeOf } from '../finding'
import { testPage } from '../samples'

/** Wider than a phone, and without a place to break. */
const longWord = 'RenewableEnergyEquipmentManufacturingCorporation'
const named = {
  users: ['nickName', 'realName'],
  groups: ['name'],
  spaces: ['name'],
  nodes: ['name'],
  contracts: ['name'],
  stages: ['stageName'],
  tasks: ['taskName'],
  payOrders: ['title'],
} as const

/** The demo world with long names. The samples share one, so the first of them changes it for all. */
function withLongNames({ api, demo }: Pick<Backend, 'api' | 'demo'>) {
  if (demo.spaces.storage.space.name.endsWith(longWord)) return demo
  for (const [table, fields] of Object.entries(named)) {
    for (const row of api.world.table(table as keyof typeof named).all() as object[] as Record<string, string>[]) {
      for (const field of fields) row[field] += longWord
    }
  }
  return demo
}

testPage('pages/home/index', 'long names', (world) => {
  withLongNames(world)
  return { act: phone => phone.getByRole('button', { name: '数字空间' }).tap() }
})
testPage('pages/chat/chat', 'long names', (world) => {
  withLongNames(world)
  return {}
})
testPage('pages/chat/chat-box', 'long names', (world) => {
  withLongNames(world)
  return { from: { path: 'pages/chat/chat' }, act: phone => phone.locator('article', { hasText: '储能电池采购合同' }).tap(), shows: '改约申请被拒绝' }
})
testPage('pages/space-details/space-details', 'long names', world => ({ space: withLongNames(world).spaces.storage.space.id }))
testPage('pages/space-member/space-member', 'long names', world => ({ query: placeOf(withLongNames(world).spaces.storage) }))
testPage('pages/tools/corporate-member-management/home-page', 'long names', world => ({ space: withLongNames(world).spaces.qiming.space.id }))
testPage('pages/contract-view/contract-view', 'long names', world => ({ query: { id: withLongNames(world).contracts.purchase.id } }))
testPage('pages/contract-tasks/contract-list', 'long names', (world) => {
  const { space, node } = withLongNames(world).spaces.storage
  return { query: { spaceId: space.id, rootOpeId: node.id } }
})
testPage('pages/task/pro/task-edit/task-edit', 'long names', world => ({ query: { taskId: withLongNames(world).tasks.hoisting.id, businessType: 1 } }))
testPage('pages/pay/payment-slip/payment-slip', 'long names', world => ({ space: withLongNames(world).spaces.qiming.space.id }))
testPage('pages/pay/order-details/order-details', 'long names', world => ({ query: { id: withLongNames(world).payments.inApproval.id, type: 2 } }))
