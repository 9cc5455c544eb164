/** Two calls that are on their way at once may arrive in the wrong order. Those of one queue go one after the other. */
export class Queues {
  private readonly lastTurns = new Map<string, Promise<unknown>>()

  /** Sends once the calls before it in the named queue have ended, however they did. */
  inTurn<Result>(queue: string, send: () => Promise<Result>): Promise<Result> {
    const turn = (this.lastTurns.get(queue) ?? Promise.resolve()).then(send)
    this.lastTurns.set(queue, turn.catch(() => {}))
    return turn
  }

  /** Resolves when the calls that are in the queue by now have ended. */
  whenDone = async (queue: string): Promise<void> => void await this.lastTurns.get(queue)

  clear(): void {
    this.lastTurns.clear()
  }
}
