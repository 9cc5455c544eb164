/** Small records that outlive the app, each under its own key. A value comes back with the type that it had. */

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
  if (value === undefined) localStorage.removeItem(key)
  else localStorage.setItem(key, JSON.stringify(value))
}

export function removeStorage(key: string): void {
  localStorage.removeItem(key)
}
