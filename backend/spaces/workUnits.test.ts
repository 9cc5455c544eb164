/*
 * Runs one scenario against a live backend: a governor creates, renames and deletes a work unit,
 * an outsider is refused, and units whose signing has begun or ended can't be deleted. Each test
 * gets a server of its own, started before it and closed after it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { createWorkUnit, deleteUnsignedWorkUnit, getUnsignedWorkUnits, renameUnsignedWorkUnit } from '@/api/workUnit'
import { startServer, type Backend } from '../server.ts'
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
  // This name differs from the accepted one below only by its space, so the space is what gets it
  // refused.
  await expect(governor(createWorkUnit, { parentId: storage.node.id, proName: '运维 组' })).rejects.toThrow('proName')
  const unit = at((await governor(createWorkUnit, { parentId: storage.node.id, proName: '运维组' }))!)
  await governor(renameUnsignedWorkUnit, { ...unit, proName: '运维一组' })
  expect(await listNames()).toContain('运维一组')

  await expect(outsider(deleteUnsignedWorkUnit, unit)).rejects.toThrow('工具使用权限')
  // Neither party B is pending any more, and each state has its own refusal: signing under way
  // here, signing completed on the next line.
  await expect(governor(deleteUnsignedWorkUnit, at(testing.partybId!))).rejects.toThrow('正在签约中')
  await expect(governor(deleteUnsignedWorkUnit, at(purchase.partybId!))).rejects.toThrow('已完成签约')
  await governor(deleteUnsignedWorkUnit, unit)
  expect(await listNames()).not.toContain('运维一组')
})
