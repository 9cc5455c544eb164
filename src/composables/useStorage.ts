import { showToast as show } from '@/platform/feedback'
import { readStored, removeStored, writeStored } from '@/platform/storage'

interface Options { showToast?: boolean }

/** Storage access that tells the user about failures. Records are stored as JSON text. */
export function useStorage() {
  function get<T = unknown>(key: string, { showToast = true, parseJson = true }: Options & { parseJson?: boolean } = {}): T | null {
    const refuse = (text: string) => {
      if (showToast) show(text)
      return null
    }
    if (!key) return refuse('读取 key 不能为空')
    let value
    try {
      value = readStored(key)
    }
    catch (reason) {
      console.error('at composables/useStorage: getStorage error:', reason)
      return refuse('读取失败')
    }
    if (value === '') return refuse('未获取到数据')
    if (!parseJson || typeof value !== 'string') return value as T
    try {
      return JSON.parse(value) as T
    }
    catch (reason) {
      console.error('at composables/useStorage: JSON parse error:', reason)
      return refuse('数据解析失败')
    }
  }

  function set(key: string, value: unknown, { showToast = true }: Options = {}): boolean {
    const refuse = (text: string) => {
      if (showToast) show(text)
      return false
    }
    if (!key) return refuse('存储 key 不能为空')
    if (value === undefined || value === null || value === '') return refuse('存储值不能为空')
    try {
      writeStored(key, typeof value === 'object' ? JSON.stringify(value) : value)
      return true
    }
    catch (reason) {
      console.error('at composables/useStorage: setStorage error:', reason)
      return refuse('存储失败')
    }
  }

  function remove(key: string): boolean {
    if (!key) return false
    try {
      removeStored(key)
      return true
    }
    catch (reason) {
      console.error('at composables/useStorage: removeStorage error:', reason)
      return false
    }
  }

  return { get, set, remove }
}
