/** What one area tells the others, with its payload. Each area adds its own. */
export interface Events {}

/** Listeners run at once, in the order of the areas, so that a call answers only when everything has followed. */
export class Emitter {
  private readonly listeners = new Map<keyof Events, ((payload: never) => void)[]>()

  on<Name extends keyof Events>(name: Name, listener: (payload: Events[Name]) => void): void {
    this.listeners.set(name, [...this.listeners.get(name) ?? [], listener])
  }

  emit<Name extends keyof Events>(name: Name, payload: Events[Name]): void {
    for (const listener of this.listeners.get(name) ?? []) listener(payload as never)
  }
}
