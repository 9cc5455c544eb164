import { beforeEach, expect, test } from 'vitest'
import { getStorage, keepRecordsIn, removeStorage, setStorage } from './storage'

beforeEach(() => localStorage.clear())

test.each([0, '0', '', null, true, 1.5, { a: [1, '1'] }])('gives %j back with its type', (value) => {
  setStorage('key', value)
  expect(getStorage('key')).toStrictEqual(value)
})

test('an absent or unreadable record is the empty text', () => {
  localStorage.setItem('broken', '{')
  setStorage('gone', 1)
  setStorage('gone', undefined)
  expect([getStorage('never'), getStorage('broken'), getStorage('gone')]).toEqual(['', '', ''])
})

test('a phone gives back what it has cleared, and nothing that the app has removed', async () => {
  const kept = new Map<string, string>()
  const preferences = {
    keys: async () => ({ keys: [...kept.keys()] }),
    get: async ({ key }: { key: string }) => ({ value: kept.get(key) ?? null }),
    set: async ({ key, value }: { key: string, value: string }) => void kept.set(key, value),
    remove: async ({ key }: { key: string }) => void kept.delete(key),
  }
  await keepRecordsIn(preferences as any)
  setStorage('tab', 0)
  setStorage('login', { id: 1 })
  removeStorage('login')

  localStorage.clear()
  await keepRecordsIn(preferences as any)
  expect([getStorage('tab'), getStorage('login')]).toStrictEqual([0, ''])
})
