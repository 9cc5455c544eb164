import { type ChatMessage, getGroupHistory, getPrivateHistory, MessageStatus, MessageType } from '@/api/message'
import { isFound } from '@/common/isFound'
import { isSame } from '@/common/isSame'
import { getLoginInfo } from '@/common/login'
import { keyOf, type Chat } from './chat'
import type { ArchivedMessage } from './chatArchive'
import type { ChatWriter } from './chatWriter'
import { readMessage } from './readMessage'

const { SENT, RECALLED, READ } = MessageStatus
const pageSize = 30
const searchedPageSize = 100
/** How many messages of a chat stay in memory while nobody reads older ones. */
const keptMessages = 60

/** The messages of one chat. The newest are in `chat.messages` once it has been opened, older ones on the device, the oldest at the back end. */
export class ChatHistory {
  private readonly key: string
  isOpened = false
  /** Whether a page shows the chat. */
  private isInSight = false
  /** True when `chat.messages` reaches back to the chat's beginning. */
  private isComplete = false

  constructor(private readonly chat: Chat, private readonly writer: ChatWriter) {
    this.key = keyOf(chat)
  }

  /** Stores the object itself, to save a copy of each message. A `file` that the user has just sent is shown from the device. */
  add(message: ChatMessage, order: number, file?: File): void {
    if (this.isOpened) this.show({ ...message, order, file })
    // Else a busy chat would grow all day, and draw all of it when it is opened again.
    if (!this.isInSight) this.dropOlder()
    this.writer.keepMessage(Object.assign(message, { order, chat: this.key }))
  }

  async isArchived(order: number): Promise<boolean> {
    return !!await this.writer.archive?.getMessage(this.key, order)
  }

  async patch(order: number, values: Partial<ChatMessage>): Promise<void> {
    const { messages } = this.chat
    const index = messages.findLastIndex(message => message.order === order)
    if (index >= 0) {
      messages[index] = { ...messages[index]!, ...values }
      return this.keep(messages[index])
    }
    await this.writer.write()
    const archived = await this.writer.archive?.getMessage(this.key, order)
    if (archived) this.keep({ ...archived, ...values })
  }

  /** Shows the user's own messages as read, up to the chat's `readUpTo`. */
  showReadState(): void {
    const { messages } = this.chat
    for (const [i, message] of messages.entries()) messages[i] = this.withReadState(message)
  }

  clear(): void {
    this.chat.messages.length = 0
    this.writer.clearMessages(this.key)
  }

  /** Loads the newest messages. */
  async open(): Promise<void> {
    this.isInSight = true
    if (this.isOpened) return
    this.isOpened = true
    await this.loadOlder()
  }

  /** Loads older messages, first from the device, then from the back end. Resolves with false if there are none. */
  async loadOlder(): Promise<boolean> {
    if (this.isComplete) return false
    await this.writer.writeNow()
    // If the device's storage fails, the back end still has the messages.
    const newer = this.oldestShown
    const kept = await this.findNeighbours(newer ?? Infinity, 'before').catch(() => [])
    if (!this.showBefore(newer, kept)) return false
    if (kept.length === pageSize) return true

    const next = this.oldestShown
    const missed = await this.getMissed(next)
    if (!this.showBefore(next, missed)) return false
    this.isComplete = missed.length < pageSize
    return kept.length + missed.length > 0
  }

  /** Loads everything from a position on. What the device holds comes at once, and the rest page by page. */
  async loadSince(order: number): Promise<void> {
    await this.writer.writeNow()
    const newer = this.oldestShown
    const kept = await this.writer.archive?.findMessagesBetween(this.key, order, newer ?? Infinity).catch(() => [])
    this.showBefore(newer, kept ?? [])
    let hasOlder = true
    while (hasOlder && (this.oldestShown ?? 0) > order) hasOlder = await this.loadOlder()
  }

  /** Called when no page shows the chat any more. */
  close(): void {
    this.isInSight = false
    this.dropOlder()
  }

  /** Frees the memory of all but the newest messages. */
  dropOlder(): void {
    const { messages } = this.chat
    if (messages.length <= keptMessages) return
    messages.splice(0, messages.length - keptMessages)
    this.isComplete = false
  }

  /** One page of the stored messages before a position or from it on. */
  async findNeighbours(order: number, side: 'before' | 'from'): Promise<ArchivedMessage[]> {
    const { archive } = this.writer
    if (!archive) return []
    return side === 'before' ? archive.findMessages(this.key, order, pageSize) : archive.findNextMessages(this.key, order, pageSize)
  }

  search(word: string): AsyncGenerator<ArchivedMessage[]> {
    return this.find(({ type, content }) => type === MessageType.TEXT && isFound(content, word), 100)
  }

  findOfType(wanted: number): AsyncGenerator<ArchivedMessage[]> {
    return this.find(({ type }) => type === wanted, 500)
  }

  /** Searches the newest messages first, and gives all that is found so far: on this device, then in each page that only the back end has. Recalled messages are left out. */
  private async* find(isWanted: (message: ArchivedMessage) => boolean, count: number): AsyncGenerator<ArchivedMessage[]> {
    const matches = (message: ArchivedMessage) => message.status !== RECALLED && isWanted(message)
    await this.writer.writeNow()
    const { archive } = this.writer
    let found = await archive?.searchMessages(this.key, matches, count) ?? []
    yield found

    let oldest = (await archive?.findNextMessages(this.key, -Infinity, 1))?.[0]?.order
    while (found.length < count) {
      const missed = await this.getMissed(oldest, searchedPageSize)
      if (!missed.length) return
      oldest = missed[0]!.order
      found = [...found, ...missed.filter(matches).reverse()]
      yield found
    }
  }

  private get oldestShown() {
    return this.chat.messages[0]?.order
  }

  /** Asks the back end for the page before a message, and keeps it on the device. */
  private async getMissed(before = Number.MAX_SAFE_INTEGER, size = pageSize): Promise<ArchivedMessage[]> {
    const { chat } = this
    if (chat.type === 'SYSTEM') return []
    const query = { maxId: before, size }
    const targetId = Number(chat.targetId)
    const history = await (chat.type === 'PRIVATE' ? getPrivateHistory({ ...query, friendId: targetId }) : getGroupHistory({ ...query, groupId: targetId }))
    const missed = (history ?? [])
      .map(message => readMessage(message) ?? message)
      .filter(({ id }) => id > chat.clearedUpTo)
      .map(message => ({ ...message, selfSend: isSame(message.sendId, getLoginInfo()?.id), order: message.id }))
    for (const message of missed) this.keep(message)
    return missed
  }

  /** Inserts a message in order, which nearly always means at the end. */
  private show(message: ArchivedMessage) {
    const { messages } = this.chat
    let index = messages.length
    while (index > 0 && messages[index - 1]!.order > message.order) index--
    if (messages[index - 1]?.order === message.order) messages[index - 1] = message
    else messages.splice(index, 0, message)
  }

  /**
   * Shows loaded messages above the one that was the oldest when their load began, which has the order `newer`.
   * If that one has left the memory meanwhile, it shows nothing and answers false, since a gap would stay between them.
   */
  private showBefore(newer: number | undefined, older: ArchivedMessage[]): boolean {
    if ((this.oldestShown ?? Infinity) > (newer ?? Infinity)) return false
    const { messages } = this.chat
    // Messages can have arrived during the load, so one that is already shown stays.
    const all = new Map([...older.map(message => this.withReadState(message)), ...messages].map(message => [message.order, message]))
    messages.splice(0, messages.length, ...[...all.values()].sort((a, b) => a.order - b.order))
    return true
  }

  private withReadState(message: ArchivedMessage): ArchivedMessage {
    const isRead = message.selfSend && message.status === SENT && message.order <= this.chat.readUpTo
    return isRead ? { ...message, status: READ } : message
  }

  /** The archive keeps no files of sent messages, since the back end does. */
  private keep({ file: _, ...message }: ArchivedMessage) {
    this.writer.keepMessage({ ...message, chat: this.key })
  }
}
