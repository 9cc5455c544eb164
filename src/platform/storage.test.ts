import type { PreferencesPlugin } from '@capacitor/preferences'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getStorage, keepPerTab, keepRecordsIn, readStored, removeStorage, removeStored, setStorage, writeStored } from './storage'

beforeEach(() => localStorage.clear())
afterEach(() => vi.unstubAllGlobals())

test.each([0, '0', '', null, true, 1.5, { a: [1, '1'] }])('gives %j back with its type', (value) => {
  writeStored('key', value)
  expect(readStored('key')).toStrictEqual(value)
})

test('an absent or unreadable record is the empty text', () => {
  localStorage.setItem('broken', '{')
  writeStored('gone', 1)
  writeStored('gone', undefined)
  expect([readStored('never'), readStored('broken'), readStored('gone')]).toEqual(['', '', ''])
})

test('a phone gives back what it has cleared, and nothing that the app has removed', async () => {
  const kept = new Map<string, string>()
  const preferences = {
    keys: async () => ({ keys: [...kept.keys()] }),
    get: async ({ key }: { key: string }) => ({ value: kept.get(key) ?? null }),
    set: async ({ key, value }: { key: string, value: string }) => void kept.set(key, value),
    remove: async ({ key }: { key: string }) => void kept.delete(key),
  } as PreferencesPlugin
  await keepRecordsIn(preferences)
  writeStored('tab', 0)
  writeStored('login', { id: 1 })
  removeStored('login')

  localStorage.clear()
  await keepRecordsIn(preferences)
  expect([readStored('tab'), readStored('login')]).toStrictEqual([0, ''])
})

test('a tab keeps its own value, and a new one begins with the last of any', () => {
  keepPerTab('HFDebugger')
  setStorage('HFDebugger', true)
  // This is what another tab does.
  localStorage.setItem('HFDebugger', 'false')
  expect(getStorage('HFDebugger')).toBe(true)
  sessionStorage.clear()
  expect(getStorage('HFDebugger')).toBe(false)
})

test('a blocked storage reads as empty and holds its values for this run; only the plain functions report it', () => {
  const refuse = () => { throw new DOMException('blocked', 'SecurityError') }
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse, removeItem: refuse })
  expect(getStorage('privacyPrompt')).toBe('')
  setStorage('privacyPrompt', 'new')
  expect(getStorage('privacyPrompt')).toBe('new')
  removeStorage('privacyPrompt')
  expect(getStorage('privacyPrompt')).toBe('')
  expect(() => readStored('privacyPrompt')).toThrow()
  expect(() => writeStored('privacyPrompt', 'new')).toThrow()
})
