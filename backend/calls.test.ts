// @vitest-environment happy-dom
import { afterAll, expect, test } from 'vitest'
import { declaredCalls } from '@/common/call'
import { startServer } from './server.ts'

import.meta.glob(['../src/api/**/*.ts', '!**/*.test.ts'], { eager: true })

const backend = await startServer({ port: 0 })
afterAll(backend.close)

test('the back end answers every call that the app declares', () => {
  expect(declaredCalls.filter(call => !backend.api.answered.has(call)).map(({ method, address }) => `${method} ${address}`)).toEqual([])
})
