import { ref } from 'vue'

/** Which messages of one kind have come, so that each is filed once and none is missed. They are counted by their ids. */
export class Delivery {
  /** All up to this one are held: a pull asks for those after it. */
  readonly cursor = ref(0)
  /** Held already although older ones are still on their way: sent from here, or arrived during a pull. */
  private ahead = new Set<number>()
  private newest = 0
  private isCatchingUp = true

  clear(): void {
    Object.assign(this, { ahead: new Set(), newest: 0, isCatchingUp: true })
    this.cursor.value = 0
  }

  isHeld = (id: number): boolean => id <= this.cursor.value || this.ahead.has(id)

  add(id: number): void {
    this.ahead.add(id)
  }

  /** The socket has delivered a message; it brings them in order, own ones too. */
  setReceived(id: number): void {
    this.newest = Math.max(this.newest, id)
    if (!this.isCatchingUp) this.moveCursor(id)
  }

  /** From the loss of the connection until the server has sent what was missed: a newer message must not move the cursor past it. */
  setCatchingUp(isMissing: boolean): void {
    this.isCatchingUp = isMissing
    if (!isMissing) this.moveCursor(this.newest)
  }

  private moveCursor(id: number) {
    this.cursor.value = Math.max(this.cursor.value, id)
    for (const held of this.ahead) if (held <= id) this.ahead.delete(held)
  }
}
