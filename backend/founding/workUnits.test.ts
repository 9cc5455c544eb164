import { afterEach, beforeEach, expect, test } from 'vitest'
import { createWorkUnit, deleteUnsignedWorkUnit, getUnsignedWorkUnits, renameUnsignedWorkUnit } from '@/api/workUnit'
import { startServer, type Backend } from '../server.ts'
import { startContract } from '../signing/startContract.ts'
import { addNode, renameNode } from '../spaces/structure.ts'
import { callAs } from '../testing.ts'

let backend: Backend
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

test('the governor above a pending unit names and deletes it, until its signing has begun', async () => {
  const { spaces: { storage }, contracts: { testing, purchase } } = backend.demo
  const [governor, outsider] = [await callAs(backend, '顾明远'), await callAs(backend, '赵一航')]
  const at = (opeId: number) => ({ spaceId: storage.space.id, opeId })
  const listNames = async () => (await governor(getUnsignedWorkUnits, at(storage.node.id)))!.map(({ proName }) => proName)

  await expect(outsider(createWorkUnit, { parentId: storage.node.id, proName: '运维组' })).rejects.toThrow('工具使用权限')
  await expect(governor(createWorkUnit, { parentId: storage.node.id, proName: '运维 组' })).rejects.toThrow('proName')
  const unit = at((await governor(createWorkUnit, { parentId: storage.node.id, proName: '运维组' }))!)
  await governor(renameUnsignedWorkUnit, { ...unit, proName: '运维一组' })
  expect(await listNames()).toContain('运维一组')

  await expect(outsider(deleteUnsignedWorkUnit, unit)).rejects.toThrow('工具使用权限')
  await expect(governor(deleteUnsignedWorkUnit, at(testing.partybId!))).rejects.toThrow('正在签约中')
  await expect(governor(deleteUnsignedWorkUnit, at(purchase.partybId!))).rejects.toThrow('已完成签约')
  await governor(deleteUnsignedWorkUnit, unit)
  expect(await listNames()).not.toContain('运维一组')
})

test.each(['CONT_ORG', 'CONT_PRO'] as const)('an unsigned contract follows the name of its lower node, which stays during a confirmation: %s', (type) => {
  const { api, demo: { users: { gu }, spaces: { storage, alliance } } } = backend
  const { node: parent } = type === 'CONT_PRO' ? storage : alliance
  const node = addNode(api, { spaceId: parent.spaceId, parent, name: '筹备组', isSigned: false })
  const contract = startContract(api, { type, name: node.name, initiatorId: gu.id, partyaId: parent.id, partybId: node.id })
  renameNode(api, node, '运维组')
  expect(contract.name).toBe('运维组')
  contract.sts = 'CONFIRMING'
  expect(() => renameNode(api, node, '检修组')).toThrow('正在确认或签署')
  contract.sts = 'EDITING'
  contract.name = '运维服务合同'
  renameNode(api, node, '检修组')
  expect([node.name, contract.name]).toEqual(['检修组', '运维服务合同'])
})
