import { showToast as show } from '@/platform/feedback'
import { readStored, removeStored, writeStored, type StoredKey, type StoredRecords, type StoredValues } from '@/platform/storage'

type Stored = StoredValues & StoredRecords
interface Options { showToast?: boolean }

/** Storage access that tells the user about failures. Records are stored as JSON text. */
export function useStorage() {
  function get<Key extends StoredKey>(key: Key, options?: Options): Stored[Key] | null
  function get(key: StoredKey, options: Options & { parseJson: boolean }): unknown
  function get(key: StoredKey, { showToast = true, parseJson = true }: Options & { parseJson?: boolean } = {}): unknown {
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
    if (!parseJson || typeof value !== 'string') return value
    try {
      return JSON.parse(value)
    }
    catch (reason) {
      console.error('at composables/useStorage: JSON parse error:', reason)
      return refuse('数据解析失败')
    }
  }

  function set<Key extends StoredKey>(key: Key, value: Stored[Key], { showToast = true }: Options = {}): boolean {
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

  function remove(key: StoredKey): boolean {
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
