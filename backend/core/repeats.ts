const MOST_KEPT = 1000

/** The answers to the latest calls that came with a request id. A phone that got no answer sends the same id again. */
export class Repeats {
  private readonly answers = new Map<string, Promise<unknown>>()

  /** Carries a request out once, and gives every repeat the same answer. A refusal has changed nothing, so it isn't kept. */
  answerOnce(key: string, carryOut: () => unknown): Promise<unknown> {
    let answer = this.answers.get(key)
    if (answer) return answer
    answer = Promise.resolve(carryOut())
    this.answers.set(key, answer)
    answer.catch(() => this.answers.delete(key))
    if (this.answers.size > MOST_KEPT) this.answers.delete(this.answers.keys().next().value!)
    return answer
  }
}
