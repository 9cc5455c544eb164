import { beforeEach, expect, test, vi } from 'vitest'
import { toast } from '@/platform/feedback'
import { writeStored } from '@/platform/storage'
import { useStorage } from './useStorage'

const { get, set, remove } = useStorage()

beforeEach(() => {
  localStorage.clear()
  toast.value = null
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

test('a record comes back equal, or as its text', () => {
  expect(set('rules', { a: [1] })).toBe(true)
  expect(get('rules')).toEqual({ a: [1] })
  expect(get('rules', { parseJson: false })).toBe('{"a":[1]}')
  expect(remove('rules')).toBe(true)
  expect(get('rules', { showToast: false })).toBeNull()
  expect(toast.value).toBeNull()
})

test('zero and false are values', () => {
  expect([set('n', 0), set('b', false)]).toEqual([true, true])
  expect([get('n'), get('b')]).toEqual([0, false])
})

test.each([
  ['读取 key 不能为空', () => get(''), null],
  ['未获取到数据', () => get('none'), null],
  ['数据解析失败', () => get('word'), null],
  ['存储 key 不能为空', () => set('', 1), false],
  ['存储值不能为空', () => set('word', ''), false],
  ['存储失败', () => set('word', 1n), false],
  [undefined, () => remove(''), false],
])('%s', (text, run, result) => {
  writeStored('word', 'plain')
  expect(run()).toBe(result)
  expect(toast.value?.text).toBe(text)
  expect(get('word', { parseJson: false })).toBe('plain')
})
