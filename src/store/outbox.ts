import { shallowReactive } from 'vue'
import { MessageType } from '@/api/message'
import { Queues } from '@/common/queues'
import type { ArchivedMessage } from './chatArchive'
import type { ChatWriter } from './chatWriter'

/** A message that the back end has not stored yet. Its `id` is 0, and `chat` is the key of its chat. */
export interface UnsentMessage extends ArchivedMessage { tmpId: string, chat: string }

const longestWait = 5000
const forAWhile = (end: Promise<unknown>) => Promise.race([end, new Promise(resolve => setTimeout(resolve, longestWait))])

/** Each unsent message is a record of its own, so that two tabs never overwrite each other's. */
export const unsentPrefix = 'unsent '

/** The messages that are on their way or have failed. They outlive their page and a restart of the app. */
export class Outbox {
  private readonly messages = shallowReactive(new Map<string, UnsentMessage>())
  /** An unsent message that is not among these has failed. */
  readonly sending = shallowReactive(new Set<string>())
  private readonly queues = new Queues()

  constructor(private readonly writer: ChatWriter) {}

  restore(stored: UnsentMessage[]): void {
    for (const message of stored) this.messages.set(message.tmpId, message)
  }

  clear(): void {
    this.messages.clear()
    this.sending.clear()
    this.queues.clear()
  }

  /** The oldest comes first. */
  ofChat(chat: string): UnsentMessage[] {
    return [...this.messages.values()].filter(message => message.chat === chat).sort((a, b) => a.sendTime - b.sendTime)
  }

  add(message: UnsentMessage): void {
    this.messages.set(message.tmpId, message)
    this.writer.keepRecord(unsentPrefix + message.tmpId, message)
    void this.writer.writeNow()
  }

  /** Also removes the record of a message that another tab has written. */
  remove(tmpId: string): UnsentMessage | undefined {
    const message = this.messages.get(tmpId)
    this.messages.delete(tmpId)
    this.writer.removeRecord(unsentPrefix + tmpId)
    return message
  }

  /** A message waits for the one before it in its chat. Words, written or spoken, wait only a while for a file or a voice message, which can take minutes. */
  async inTurn<Result>({ chat, type, file }: UnsentMessage, send: () => Promise<Result>): Promise<Result> {
    const files = `${chat} files`
    if (file && type !== MessageType.AUDIO) return this.queues.inTurn(files, send)
    // The wait begins now, and not with the message's turn, or several texts would each add theirs.
    const filesBefore = forAWhile(this.queues.whenDone(files))
    let sending!: Promise<Result>
    await this.queues.inTurn(`${chat} words`, async () => {
      await filesBefore
      // A text may overtake a voice message. A second voice message would slow the first down, and could arrive before it.
      sending = file ? this.queues.inTurn(`${chat} voices`, send) : send()
      await (file ? forAWhile(sending) : sending)
    })
    return sending
  }
}
