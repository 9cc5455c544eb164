import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { lock, unlock } from './lock.ts'

export interface Row { id: number }

/** Everything that the back end keeps, by the name of its table. Each area adds its own in its `records.ts`. */
export interface Tables {}

/** How long a write that failed, as on a full disk, waits for its next try. */
const retryDelay = 5000

/** Raise it when stored records no longer fit the code. */
const version = 8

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
  private hasFailed = false
  readonly isNew: boolean

  constructor(private readonly file?: string) {
    if (file) lock(file)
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
  save(delay = 500): void {
    if (!this.file) return
    this.saving ??= setTimeout(() => this.write(), delay).unref()
  }

  /** Every table by its name. */
  toJSON = (): Record<string, unknown> => ({ ...this.stored, ...Object.fromEntries(this.tables) })

  /** What can't be written now is written later; until then the world lives on in memory. */
  private write(): void {
    clearTimeout(this.saving)
    this.saving = undefined
    if (!this.file) return
    try {
      mkdirSync(dirname(this.file), { recursive: true })
      writeFileSync(`${this.file}.new`, JSON.stringify({ version, lastId: this.lastId, tables: this }))
      renameSync(`${this.file}.new`, this.file)
      if (this.hasFailed) console.log(`${this.file} 已恢复写入`)
      this.hasFailed = false
    }
    catch (error) {
      if (!this.hasFailed) console.error(`无法写入 ${this.file}，改动暂存于内存，将继续重试：${(error as Error).message}`)
      this.hasFailed = true
      this.save(retryDelay)
    }
  }

  /** Writes for the last time, and leaves the file to the next back end. */
  close(): void {
    this.write()
    clearTimeout(this.saving)
    if (this.file) unlock(this.file)
  }
}
