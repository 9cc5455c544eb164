import { afterEach, beforeEach, expect, test } from 'vitest'
import { createEquityItem, deleteEquityItem, getEquityAllocations, getEquityItems, MAX_EQUITY_ITEMS } from '@/api/equity'
import { startServer, type Backend } from '../server.ts'
import { callAs } from '../testing.ts'

let backend: Backend
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

test('shares come from signed contracts, are closed to outsiders, and keep their item from being deleted', async () => {
  const { income: { id, spaceId }, naming } = backend.demo.equity
  const [governor, unitGovernor, outsider] = [await callAs(backend, '顾明远'), await callAs(backend, '周雅宁'), await callAs(backend, '赵一航')]
  expect(await unitGovernor(getEquityAllocations, { equityId: id, spaceId })).toMatchObject([{ contractName: '储能电池采购合同', entName: '苏州恒岳电气有限公司' }])
  await expect(outsider(getEquityAllocations, { equityId: id, spaceId })).rejects.toThrow('不在该数字空间')
  await expect(governor(deleteEquityItem, { id })).rejects.toThrow('已添加权益方')
  await expect(unitGovernor(deleteEquityItem, { id: naming.id })).rejects.toThrow('仅向治理人开放')
  await governor(deleteEquityItem, { id: naming.id })
  expect(await governor(getEquityItems, { spaceId })).not.toContainEqual(naming)
})

test('a project holds twenty items with plain titles', async () => {
  const { space, node } = backend.demo.settings.solar
  const governor = await callAs(backend, '顾明远')
  const create = (title: string) => governor(createEquityItem, { spaceId: space.id, opeId: node.id, spaceType: space.kind, title })
  await expect(create('收益!')).rejects.toThrow('title')
  for (let count = 0; count < MAX_EQUITY_ITEMS; count++) await create(`R&D ${count}`)
  await expect(create('再一个')).rejects.toThrow('最多可添加20个')
})
