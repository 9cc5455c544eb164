/** Small records that outlive the app, each under its own key. A value comes back with the type that it had. */
import type { PreferencesPlugin } from '@capacitor/preferences'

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

/** What is stored under the key, else the empty text. A record that can't be read counts as absent. */
export function getStorage<T = unknown>(key: string): T | '' {
  const text = localStorage.getItem(key)
  if (text === null) return ''
  try {
    return JSON.parse(text) as T
  }
  catch {
    return ''
  }
}

export function setStorage(key: string, value: unknown): void {
  if (value === undefined) return removeStorage(key)
  const text = JSON.stringify(value)
  localStorage.setItem(key, text)
  void preferences?.set({ key, value: text })
}

export function removeStorage(key: string): void {
  localStorage.removeItem(key)
  void preferences?.remove({ key })
}

/** A record that pages leave for each other. It is kept as a text; one that can't be read is empty. */
export function getRecord<Record extends object>(key: string): Partial<Record> {
  const stored = getStorage<Record | string>(key)
  if (typeof stored !== 'string') return stored ?? {}
  try {
    return JSON.parse(stored) ?? {}
  }
  catch {
    return {}
  }
}
export const setRecord = (key: string, record: object): void => setStorage(key, JSON.stringify(record))
