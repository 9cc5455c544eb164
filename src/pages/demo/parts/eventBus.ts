/** The bus doesn't know what an event carries, so it takes a listener with any parameters. */
type Listener = (...args: never[]) => void

/** Listener lists are replaced, never changed in place, so an event reaches exactly the listeners that it had when it was emitted. */
export class EventBus {
  private readonly listeners = new Map<string, Listener[]>()

  on(event: string, listener: Listener): void {
    this.listeners.set(event, [...this.listeners.get(event) ?? [], listener])
  }

  emit(event: string, ...args: unknown[]): void {
    for (const listener of this.listeners.get(event) ?? []) listener(...args as never[])
  }

  /** Without a `listener`, all listeners of the event are removed. */
  off(event: string, listener?: Listener): void {
    const left = listener ? this.listeners.get(event)?.filter(other => other !== listener) ?? [] : []
    this.listeners.set(event, left)
  }

  once(event: string, listener: Listener): void {
    const run: Listener = (...args) => {
      this.off(event, run)
      listener(...args)
    }
    this.on(event, run)
  }
}

export const eventBus = new EventBus()
