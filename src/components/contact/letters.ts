import { pinyin } from 'pinyin-pro'

/** A name's letter in an index: the first letter of its pinyin, or "#" if it has none. */
export function firstLetter(name: string): string {
  const [letter = ''] = pinyin(name, { toneType: 'none', surname: 'head' }).toUpperCase()
  return /[A-Z]/.test(letter) ? letter : '#'
}

/** Rows under their keys, the keys in the order of an index with "#" at its end. */
export function groupByKey<Row>(rows: Row[], keyOf: (row: Row) => string): [key: string, rows: Row[]][] {
  const groups = new Map<string, Row[]>()
  for (const row of rows) {
    const key = keyOf(row)
    groups.set(key, [...groups.get(key) ?? [], row])
  }
  /** "~" comes after all letters. */
  const place = (key: string) => key === '#' ? '~' : key
  return [...groups].sort(([a], [b]) => place(a) < place(b) ? -1 : 1)
}
