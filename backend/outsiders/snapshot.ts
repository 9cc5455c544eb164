import type { Row, Table, Tables, World } from '../core/world.ts'

/** The records of a world at one moment. */
export class Snapshot {
  private readonly kept = new Map<string, string>()

  constructor(private readonly world: World) {
    for (const name of Object.keys(world.toJSON())) this.kept.set(name, JSON.stringify(this.table(name)))
  }

  private table = (name: string) => this.world.table(name as keyof Tables) as unknown as Table<Row>
  private textOf = (name: string) => this.kept.get(name) ?? '[]'

  /** The names of the tables that differ by now. */
  findChanged = (): string[] => Object.keys(this.world.toJSON()).filter(name => JSON.stringify(this.table(name)) !== this.textOf(name))

  /** The names of the tables that have more records by now. */
  findGrown = (): string[] => this.findChanged().filter(name => this.table(name).all().length > (JSON.parse(this.textOf(name)) as Row[]).length)

  /** The records come back as new objects, so afterwards only the ids of the demo world's named records can be relied on. */
  restore(): void {
    for (const name of this.findChanged()) {
      const table = this.table(name)
      for (const { id } of table.all()) table.remove(id)
      for (const row of JSON.parse(this.textOf(name)) as Row[]) table.add(row)
    }
  }
}
