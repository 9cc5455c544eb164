import { beforeEach, expect, test, vi } from 'vitest'
import { toast } from '@/platform/feedback'
import { writeStored, type StoredKey } from '@/platform/storage'
import { useStorage } from './useStorage'

declare module '@/platform/storage' {
  interface StoredValues { testRecord: { a: number[] }, testValue: unknown }
}

const noKey = '' as StoredKey
const { get, set, remove } = useStorage()

beforeEach(() => {
  localStorage.clear()
  toast.value = null
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

test('a record comes back equal, or as its text', () => {
  expect(set('testRecord', { a: [1] })).toBe(true)
  expect(get('testRecord')).toEqual({ a: [1] })
  expect(get('testRecord', { parseJson: false })).toBe('{"a":[1]}')
  expect(remove('testRecord')).toBe(true)
  expect(get('testRecord', { showToast: false })).toBeNull()
  expect(toast.value).toBeNull()
})

test.each([0, false])('%s is a value', (value) => {
  expect([set('testValue', value), get('testValue')]).toEqual([true, value])
})

test.each([
  ['读取 key 不能为空', () => get(noKey), null],
  ['未获取到数据', () => get('testRecord'), null],
  ['数据解析失败', () => get('testValue'), null],
  ['存储 key 不能为空', () => set(noKey, 1), false],
  ['存储值不能为空', () => set('testValue', ''), false],
  ['存储失败', () => set('testValue', 1n), false],
  [undefined, () => remove(noKey), false],
])('%s', (text, run, result) => {
  writeStored('testValue', 'plain')
  expect(run()).toBe(result)
  expect(toast.value?.text).toBe(text)
  expect(get('testValue', { parseJson: false })).toBe('plain')
})
