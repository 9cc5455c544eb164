import { createHash } from 'node:crypto'
import type { Row, World } from './world.ts'

/** What a request was answered with, as JSON. */
export interface KeptAnswer extends Row { request: string, answer: string }

declare module './world.ts' {
  interface Tables { keptAnswers: KeptAnswer }
}

const MOST_KEPT = 1000

/** The answers to the latest requests that came with a request id. A phone that got no answer sends the same request again, perhaps after a restart. */
export class Repeats {
  private readonly kept
  private readonly running = new Map<string, Promise<unknown>>()

  constructor(world: World) {
    this.kept = world.table('keptAnswers')
  }

  /**
   * Carries a request out once, and gives every repeat the same answer. A refusal has changed nothing, so it isn't kept.
   * `identity` is all that makes the request this one: an id alone must not hand its answer to somebody else.
   */
  async answerOnce(identity: unknown[], carryOut: () => unknown): Promise<unknown> {
    // The content may hold a password, so only its hash is kept.
    const request = createHash('sha256').update(JSON.stringify(identity)).digest('base64')
    const earlier = this.kept.find(row => row.request === request)
    if (earlier) return JSON.parse(earlier.answer)

    const running = this.running.get(request) ?? this.carryOut(request, carryOut)
    this.running.set(request, running)
    return running.finally(() => this.running.delete(request))
  }

  private async carryOut(request: string, carryOut: () => unknown): Promise<unknown> {
    const answer = await carryOut() ?? null
    this.kept.add({ request, answer: JSON.stringify(answer) })
    for (const { id } of this.kept.all().slice(0, -MOST_KEPT)) this.kept.remove(id)
    return answer
  }
}
