type Listener = (...args: any[]) => void

/** Lists are replaced, never changed: an event reaches exactly the listeners that it found. */
export class EventBus {
  private readonly listeners = new Map<string, Listener[]>()

  on(event: string, listener: Listener): void {
    this.listeners.set(event, [...this.listeners.get(event) ?? [], listener])
  }

  emit(event: string, ...args: unknown[]): void {
    for (const listener of this.listeners.get(event) ?? []) listener(...args)
  }

  /** Without a listener: nobody listens any more. */
  off(event: string, listener?: Listener): void {
    const left = listener ? this.listeners.get(event)?.filter(other => other !== listener) ?? [] : []
    this.listeners.set(event, left)
  }

  once(event: string, listener: Listener): void {
    const run = (...args: unknown[]) => {
      this.off(event, run)
      listener(...args)
    }
    this.on(event, run)
  }
}

export const eventBus = new EventBus()
