/** Small records that outlive the app, each under its own key. A value comes back with the type that it had. */
import type { PreferencesPlugin } from '@capacitor/preferences'

/** The type of the value under each key. The module that owns a key adds it: `declare module '@/platform/storage' { interface StoredValues { … } }`. */
export interface StoredValues {}
/** The same for whole records, which `getRecord` and `setRecord` keep. */
export interface StoredRecords {}
export type StoredKey = keyof StoredValues | keyof StoredRecords

let preferences: PreferencesPlugin | undefined

/** The keys of what belongs to one browser tab. A new tab begins with what was stored last in any. */
const keysOfTab = new Set<string>()
export const keepPerTab = (...keys: StoredKey[]): void => keys.forEach(key => keysOfTab.add(key))
/** Where a value is written. It is read from the first place that has it. */
const placesOf = (key: string) => keysOfTab.has(key) ? [sessionStorage, localStorage] : [localStorage]

/** The texts that a full or blocked storage did not take. They serve this run, so that the app still works. */
const unsaved = new Map<string, string>()

/** Runs a step of which a failure only means that the storage is full or blocked. */
function tolerate<Result>(step: () => Result): Result | undefined {
  try {
    return step()
  }
  catch (reason) {
    console.warn('at platform/storage:', reason)
  }
}

/** A phone that runs short of space may clear a web page's storage, so each value is also kept in the phone's own preferences. */
export async function keepRecordsIn(plugin: PreferencesPlugin): Promise<void> {
  preferences = plugin
  if (tolerate(() => localStorage.length)) return
  const { keys } = await plugin.keys()
  await Promise.all(keys.map(async (key) => {
    const { value } = await plugin.get({ key })
    if (value !== null) keepText(key, value)
  }))
}

function writeText(key: string, text: string) {
  for (const place of placesOf(key)) place.setItem(key, text)
  unsaved.delete(key)
}

function keepText(key: string, text: string) {
  unsaved.set(key, text)
  tolerate(() => writeText(key, text))
  // The next start must not find the outdated value.
  if (unsaved.has(key)) tolerate(() => localStorage.removeItem(key))
}

/* These three take any key and throw when the storage fails. They are for `useStorage`, which tells the user. */

export function readStored(key: string): unknown {
  const text = unsaved.get(key) ?? placesOf(key).map(place => place.getItem(key)).find(kept => kept !== null)
  if (text === undefined) return ''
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
  writeText(key, text)
  void preferences?.set({ key, value: text })
}

export function removeStored(key: string): void {
  unsaved.delete(key)
  void preferences?.remove({ key })
  for (const place of placesOf(key)) place.removeItem(key)
}

function read(key: StoredKey): unknown {
  let value: unknown = ''
  tolerate(() => { value = readStored(key) })
  return value
}

function write(key: StoredKey, value: unknown) {
  if (value === undefined) return removeStorage(key)
  const text = JSON.stringify(value)
  keepText(key, text)
  void preferences?.set({ key, value: text })
}

export function clearStorage(): void {
  for (const key of Object.keys(localStorage)) removeStored(key)
}

/** What is stored under the key, else the empty text. A value that can't be read counts as absent. */
export const getStorage = <Key extends keyof StoredValues>(key: Key) => read(key) as StoredValues[Key] | ''
export const setStorage = <Key extends keyof StoredValues>(key: Key, value: StoredValues[Key]): void => write(key, value)
export const removeStorage = (key: StoredKey): void => tolerate(() => removeStored(key))

/** What is stored of a record. It is empty if nothing is stored, or nothing that can be read. */
export function getRecord<Key extends keyof StoredRecords>(key: Key): Partial<StoredRecords[Key]> {
  const stored = read(key)
  if (typeof stored !== 'string') return stored ?? {}
  try {
    return JSON.parse(stored) ?? {}
  }
  catch {
    return {}
  }
}
export const setRecord = <Key extends keyof StoredRecords>(key: Key, record: Partial<StoredRecords[Key]>): void => write(key, JSON.stringify(record))
