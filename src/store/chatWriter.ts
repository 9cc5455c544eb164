import type { ChatArchive, StoredMessage } from './chatArchive'

const retryDelay = 5000

/** Collects the changes to the chats and stores them on the device. Changes in quick succession become one write. */
export class ChatWriter {
  archive?: ChatArchive
  private changes = noChanges()
  private writing?: Promise<void>
  private lastWrite = Promise.resolve()

  /** `awaitArchive` resolves when the archive is there. */
  constructor(private readonly awaitArchive: () => Promise<void> | undefined) {}

  /** Keeps the run of chats that begins at `start`. `read` is called only at the moment of writing. */
  keepChats(start: number, read: () => object[]): void {
    this.changes.chats.set(start, read)
    void this.write()
  }

  keepMessage(message: StoredMessage): void {
    this.changes.messages.push(message)
    void this.write()
  }

  clearMessages(chat: string): void {
    this.changes.messages = this.changes.messages.filter(message => message.chat !== chat)
    this.changes.cleared.add(chat)
    void this.write()
  }

  keepRecord(key: string, value: unknown): void {
    this.changes.records.set(key, value)
    void this.write()
  }

  removeRecord(key: string): void {
    this.keepRecord(key, undefined)
  }

  /** Resolves when all changes made so far are stored. */
  write(): Promise<void> {
    return this.writing ??= new Promise<void>(resolve => setTimeout(resolve, 50)).then(() => {
      this.writing = undefined
      return this.writeNow()
    })
  }

  /** Doesn't wait for further changes. It is for what the back end can't send again, and for a reader who waits. */
  writeNow(): Promise<void> {
    return this.lastWrite = this.lastWrite.then(() => this.store())
  }

  private async store() {
    await this.awaitArchive()
    const { archive, changes } = this
    this.changes = noChanges()
    if (!archive) return
    const chats = new Map([...changes.chats].map(([start, read]) => [start, read()]))
    await archive.write({ ...changes, chats }).catch((error) => {
      console.error('at store/chatWriter: 聊天记录保存失败', error)
      if (this.archive === archive) this.takeBack(changes)
    })
  }

  /** What could not be stored goes with the next write, before the later changes: a cursor must not get ahead of its messages. */
  private takeBack(changes: ReturnType<typeof noChanges>) {
    const later = this.changes
    this.changes = {
      chats: new Map([...changes.chats, ...later.chats]),
      messages: [...changes.messages.filter(({ chat }) => !later.cleared.has(chat)), ...later.messages],
      cleared: new Set([...changes.cleared, ...later.cleared]),
      records: new Map([...changes.records, ...later.records]),
    }
    setTimeout(() => void this.write(), retryDelay)
  }

  close(): void {
    this.archive?.close()
    this.archive = undefined
    this.changes = noChanges()
  }
}

const noChanges = () => ({
  chats: new Map<number, () => object[]>(),
  messages: [] as StoredMessage[],
  cleared: new Set<string>(),
  records: new Map<string, unknown>(),
})
