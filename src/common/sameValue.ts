/** Whether two values hold exactly the same. A missing one is the same as null. */
export const isEqual = (a: unknown, b: unknown): boolean => JSON.stringify(a ?? null) === JSON.stringify(b ?? null)

/** One form for all ways in which a value is written on the phone and stored by the back end. */
function settleForm(value: unknown): unknown {
  if (typeof value === 'number') return String(value)
  if (typeof value === 'string') {
    const text = value.trim()
    return /^-?\d+\.\d+$/.test(text) ? text.replace(/\.?0+$/, '') : text || null
  }
  if (Array.isArray(value)) return value.length ? value.map(settleForm) : null
  if (value && typeof value === 'object') {
    const entries = Object.entries(value).map(([name, each]) => [name, settleForm(each)]).filter(([, each]) => each != null)
    return Object.fromEntries(entries.sort(([a], [b]) => a! < b! ? -1 : 1))
  }
  return value ?? null
}

/**
 * Whether two values mean the same. The back end trims texts, turns typed amounts into numbers and leaves out what is empty,
 * so a stored value can differ from the one that was sent.
 */
export const isSameValue = (a: unknown, b: unknown): boolean => JSON.stringify(settleForm(a)) === JSON.stringify(settleForm(b))
