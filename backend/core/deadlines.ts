import type { Row, World } from './world.ts'

/** The kinds of matters that end at a set time. Each area adds its own, as `vote: true`. */
export interface DeadlineKinds {}
type Kind = keyof DeadlineKinds

export interface Deadline extends Row { kind: Kind, matterId: number, time: number }

declare module './world.ts' {
  interface Tables { deadlines: Deadline }
}

interface Ending {
  /** Names the matter on the page of the stand-ins. */
  describe: (matterId: number) => string
  end: (matterId: number) => void
}

/** The one clock. Deadlines are records, so those that pass while the back end is down end at its next start. */
export class Deadlines {
  private readonly table
  private readonly endings = new Map<Kind, Ending>()

  constructor(private readonly world: World) {
    this.table = world.table('deadlines')
  }

  on(kind: Kind, ending: Ending): void {
    this.endings.set(kind, ending)
  }

  /** A matter has one deadline: a new one replaces it. */
  set(kind: Kind, matterId: number, time: number): void {
    this.clear(kind, matterId)
    this.table.add({ kind, matterId, time })
  }

  clear(kind: Kind, matterId: number): void {
    const deadline = this.table.find(row => row.kind === kind && row.matterId === matterId)
    if (deadline) this.table.remove(deadline.id)
  }

  /** The nearest comes first. */
  all = (): Deadline[] => this.table.all().sort((a, b) => a.time - b.time)
  describe = ({ kind, matterId }: Deadline): string => this.endings.get(kind)!.describe(matterId)

  end({ id, kind, matterId }: Deadline): void {
    // Ending one matter may have cleared the deadline of another.
    if (!this.table.remove(id)) return
    this.endings.get(kind)!.end(matterId)
    this.world.save()
  }

  /** Runs every second and before each call, so that no answer tells of a matter whose time is over. */
  endDue(): void {
    const now = Date.now()
    for (const deadline of this.table.filter(({ time }) => time <= now).sort((a, b) => a.time - b.time)) {
      try {
        this.end(deadline)
      }
      catch (error) {
        console.error(`到期事项处理失败 ${deadline.kind}`, error)
      }
    }
  }
}
