import { createHash } from 'node:crypto'
import { ReplyCode } from '@/common/replyCodes'
import { Refusal } from './answers.ts'
import type { Row, World } from './world.ts'

/** What a request was answered with, as JSON. The content may hold a password, so only its hash is kept. */
export interface KeptAnswer extends Row { request: string, content: string, answer: string }

declare module './world.ts' {
  interface Tables { keptAnswers: KeptAnswer }
}

const MOST_KEPT = 1000

const toHash = (value: unknown) => createHash('sha256').update(JSON.stringify(value) ?? '').digest('base64')

/** The answers to the latest requests that came with a request id. A phone that got no answer sends the same request again, perhaps after a restart. */
export class Repeats {
  private readonly kept
  private readonly running = new Map<string, Promise<unknown>>()

  constructor(world: World) {
    this.kept = world.table('keptAnswers')
  }

  /**
   * Carries a request out once, and gives every repeat the same answer. A refusal has changed nothing, so it isn't kept.
   * With other content it is refused: the user has corrected his words without knowing that the first had arrived.
   */
  async answerOnce(request: unknown[], content: unknown, carryOut: () => unknown): Promise<unknown> {
    const own = { request: toHash(request), content: toHash(content) }
    while (this.running.has(own.request)) await this.running.get(own.request)!.catch(() => {})

    const earlier = this.kept.find(row => row.request === own.request)
    if (earlier && earlier.content !== own.content) throw new Refusal('修改前的内容已经提交', ReplyCode.OTHERWISE_DONE)
    if (earlier) return JSON.parse(earlier.answer)

    const running = this.carryOut(own, carryOut)
    this.running.set(own.request, running)
    return running.finally(() => this.running.delete(own.request))
  }

  private async carryOut(own: Pick<KeptAnswer, 'request' | 'content'>, carryOut: () => unknown): Promise<unknown> {
    const answer = await carryOut() ?? null
    this.kept.add({ ...own, answer: JSON.stringify(answer) })
    for (const { id } of this.kept.all().slice(0, -MOST_KEPT)) this.kept.remove(id)
    return answer
  }
}
