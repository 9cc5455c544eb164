import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WorkerManager } from './workjs'

beforeEach(() => {
  vi.stubGlobal('Worker', class { terminate = vi.fn() })
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('a second worker of a name stops the first and begins a new record', () => {
  const manager = new WorkerManager()
  const first = manager.createWorker('calculator', '/a')
  manager.createWorker('calculator', '/a')
  expect(first.terminate).toHaveBeenCalled()
  expect(manager.getAllWorkersStatus()).toEqual([expect.not.objectContaining({ terminatedAt: expect.anything() })])

  manager.terminateAllWorkers()
  expect(manager.getWorkerStatus('calculator')).toMatchObject({ exists: false, status: 'terminated' })
  expect(() => manager.postMessage('calculator', 1)).toThrow('Worker "calculator" 不存在')
})

test('a failed worker leaves the table with its message on record', () => {
  const manager = new WorkerManager()
  manager.createWorker('calculator', '/a').onerror!({ message: 'broken' } as ErrorEvent)
  expect(manager.getWorkerStatus('calculator')).toMatchObject({ exists: false, status: 'error', error: 'broken' })
  expect(() => manager.createWorker('other', 5 as never)).toThrow('创建 Worker 失败: Invalid script type')
})
