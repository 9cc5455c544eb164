/** Small records that outlive the app, each under its own key. A value comes back with the type that it had. */
import type { PreferencesPlugin } from '@capacitor/preferences'

/** The type of the value under each key. The module that owns a key adds it: `declare module '@/platform/storage' { interface StoredValues { … } }`. */
export interface StoredValues {}
/** The same for the records that pages leave for each other with `setRecord`. */
export interface StoredRecords {}
export type StoredKey = keyof StoredValues | keyof StoredRecords

let preferences: PreferencesPlugin | undefined

/** A phone that runs short of space may clear what web pages have stored, so there each record is also kept among the phone's own. */
export async function keepRecordsIn(plugin: PreferencesPlugin): Promise<void> {
  preferences = plugin
  if (localStorage.length) return
  const { keys } = await plugin.keys()
  await Promise.all(keys.map(async (key) => {
    const { value } = await plugin.get({ key })
    if (value !== null) localStorage.setItem(key, value)
  }))
}

/** For code that serves any key; all other code uses `getStorage` or `getRecord`. */
export function readStored(key: string): unknown {
  const text = localStorage.getItem(key)
  if (text === null) return ''
  try {
    return JSON.parse(text)
  }
  catch {
    return ''
  }
}

export function writeStored(key: string, value: unknown): void {
  if (value === undefined) return removeStored(key)
  const text = JSON.stringify(value)
  localStorage.setItem(key, text)
  void preferences?.set({ key, value: text })
}

export function removeStored(key: string): void {
  localStorage.removeItem(key)
  void preferences?.remove({ key })
}

/** What is stored under the key, else the empty text. A value that can't be read counts as absent. */
export const getStorage = <Key extends keyof StoredValues>(key: Key) => readStored(key) as StoredValues[Key] | ''
export const setStorage = <Key extends keyof StoredValues>(key: Key, value: StoredValues[Key]): void => writeStored(key, value)
export const removeStorage = (key: StoredKey): void => removeStored(key)

/** A record that pages leave for each other. It is kept as a text; one that can't be read is empty. */
export function getRecord<Key extends keyof StoredRecords>(key: Key): Partial<StoredRecords[Key]> {
  const stored = readStored(key)
  if (typeof stored !== 'string') return stored ?? {}
  try {
    return JSON.parse(stored) ?? {}
  }
  catch {
    return {}
  }
}
export const setRecord = <Key extends keyof StoredRecords>(key: Key, record: Partial<StoredRecords[Key]>): void => writeStored(key, JSON.stringify(record))
