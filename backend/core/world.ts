import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

export interface Row { id: number }

/** Everything that the back end keeps, by the name of its table. Each area adds its own in its `records.ts`. */
export interface Tables {}

/** Raise it when stored records no longer fit the code. */
const version = 7

interface Stored { version?: number, lastId?: number, tables?: { [table: string]: Row[] } }

/** A file that can't be used is set aside, never overwritten: somebody may want what is in it. */
function readStored(file: string): Stored {
  if (!existsSync(file)) return {}
  let reason = '由其他版本写入'
  try {
    const stored = JSON.parse(readFileSync(file, 'utf8')) as Stored
    if (stored.version === version) return stored
  }
  catch {
    reason = '无法读取'
  }
  const aside = `${file}.${Date.now()}.old`
  renameSync(file, aside)
  console.log(`${file} ${reason}，已改名为 ${aside}，演示数据重新开始`)
  return {}
}

/** Records of one kind, by id. What is changed in place is kept too. */
export class Table<Record extends Row> {
  private readonly rows = new Map<number, Record>()

  constructor(private readonly takeId: () => number, rows: Record[] = []) {
    for (const row of rows) this.rows.set(row.id, row)
  }

  add(record: Omit<Record, 'id'> & { id?: number }): Record {
    const row = { ...record, id: record.id ?? this.takeId() } as Record
    this.rows.set(row.id, row)
    return row
  }

  get = (id: unknown): Record | undefined => this.rows.get(Number(id))
  all = (): Record[] => [...this.rows.values()]
  find = (test: (row: Record) => boolean): Record | undefined => this.all().find(test)
  filter = (test: (row: Record) => boolean): Record[] => this.all().filter(test)
  remove = (id: number): boolean => this.rows.delete(id)
  toJSON = (): Record[] => this.all()
}

/** Everything that the back end knows. With a file it outlives a restart. */
export class World {
  private lastId: number
  private readonly stored: { [table: string]: Row[] }
  private readonly tables = new Map<string, unknown>()
  private saving: NodeJS.Timeout | undefined
  readonly isNew: boolean

  constructor(private readonly file?: string) {
    const { lastId = 0, tables } = file ? readStored(file) : {}
    this.isNew = !tables
    // Browsers remember the newest message that they hold: a world that begins anew, or lost its last moment, goes on above it.
    this.lastId = Math.max(lastId, Date.now() - Date.UTC(2026, 0))
    this.stored = tables ?? {}
  }

  takeId = (): number => ++this.lastId

  /** The same table at every call. */
  table<Name extends keyof Tables>(name: Name): Table<Tables[Name]> {
    if (!this.tables.has(name)) this.tables.set(name, new Table(this.takeId, this.stored[name]))
    return this.tables.get(name) as Table<Tables[Name]>
  }

  /** Keeps what a call may have changed, a moment later. */
  save(): void {
    if (!this.file) return
    this.saving ??= setTimeout(() => this.write(), 500).unref()
  }

  /** Every table by its name. */
  toJSON = (): Record<string, unknown> => ({ ...this.stored, ...Object.fromEntries(this.tables) })

  write(): void {
    this.saving = undefined
    if (!this.file) return
    mkdirSync(dirname(this.file), { recursive: true })
    writeFileSync(`${this.file}.new`, JSON.stringify({ version, lastId: this.lastId, tables: this }))
    renameSync(`${this.file}.new`, this.file)
  }
}
