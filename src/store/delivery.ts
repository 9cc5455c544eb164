import { ref } from 'vue'

/** The reply and the closing LOADING frame of a pull travel apart, and either may come first. */
interface Pull { isAnswered: boolean, isClosed: boolean }

/** Which messages of one kind have come, so that each is filed once and none is missed. */
export class Delivery {
  /** A pull asks for the messages after this id. */
  readonly cursor = ref(0)
  /** The cursor that an earlier run of the app left. Whether a message up to it is held, only the archive knows. */
  private restoredCursor = 0
  private filed = new Set<number>()
  private newest = 0
  /** From the loss of the connection to the end of a pull, a newer message must not move the cursor past the missed ones. */
  private isBehind = true
  private pull?: Pull

  clear(): void {
    this.restore(0)
    this.filed.clear()
    this.newest = 0
    this.fallBehind()
  }

  restore(cursor: number): void {
    this.cursor.value = this.restoredCursor = cursor
  }

  isFiled = (id: number): boolean => this.filed.has(id)
  mayBeArchived = (id: number): boolean => id <= this.restoredCursor

  setFiled(id: number): void {
    this.filed.add(id)
  }

  /** Only what the socket delivers moves the cursor: the answer to an own message can overtake older messages. */
  setReceived(id: number): void {
    this.newest = Math.max(this.newest, id)
    this.moveCursor()
  }

  fallBehind(): void {
    this.isBehind = true
    this.pull = undefined
  }

  /** Runs the request of a pull with the cursor. A pull that was overtaken by a newer one, or by a loss of connection, no longer counts. */
  async runPull(request: (cursor: number) => Promise<unknown>): Promise<void> {
    const pull = { isAnswered: false, isClosed: false }
    this.isBehind = true
    this.pull = pull
    await request(this.cursor.value)
    pull.isAnswered = true
    this.moveCursor()
  }

  /** A LOADING frame has closed a pull. One that began at another cursor was another tab's or another device's. */
  closePull(pulledAfter = this.cursor.value): void {
    if (this.pull && pulledAfter === this.cursor.value) this.pull.isClosed = true
    this.moveCursor()
  }

  private moveCursor() {
    if (this.pull?.isAnswered && this.pull.isClosed) this.isBehind = false
    if (!this.isBehind) this.cursor.value = Math.max(this.cursor.value, this.newest)
  }
}
