import type { ArchivedMessage, ChatArchive } from './chatArchive'

/** Collects what changes in the chats, and keeps it on the device: many changes in a row become one write. */
export class ChatWriter {
  archive?: ChatArchive
  private changes = noChanges()
  private writing?: Promise<void>
  /** A write has failed. The kept cursors must stay behind what was lost, so that the next start asks for it again. */
  private hasLost = false

  /** `isOpened` resolves when the archive is there. */
  constructor(private readonly isOpened: () => Promise<void> | undefined) {}

  /** Keeps the run of chats that begins at `start`. `read` is called only at the moment of writing. */
  keepChats(start: number, read: () => object[]): void {
    this.changes.chats.set(start, read)
    void this.write()
  }

  keepMessage(chat: string, message: ArchivedMessage): void {
    this.changes.messages.set(`${chat} ${message.order}`, { ...message, chat })
    void this.write()
  }

  clearMessages(chat: string): void {
    for (const [key, message] of this.changes.messages) if (message.chat === chat) this.changes.messages.delete(key)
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

  /** Resolves when all changes until now are kept. */
  write(): Promise<void> {
    return this.writing ??= new Promise<void>(resolve => setTimeout(resolve, 50)).then(() => {
      this.writing = undefined
      return this.writeNow()
    })
  }

  /** Doesn't wait for further changes. It is for what the back end can't send again. */
  async writeNow(): Promise<void> {
    await this.isOpened()
    const { chats, ...changes } = this.changes
    this.changes = noChanges()
    if (!this.archive || this.hasLost) return
    const parts = new Map([...chats].map(([start, read]) => [start, read()]))
    await this.archive.write({ ...changes, chats: parts }).catch((error) => {
      this.hasLost = true
      console.error('at store/chatWriter: 聊天记录保存失败', error)
    })
  }

  close(): void {
    this.archive?.close()
    this.archive = undefined
    this.hasLost = false
    this.changes = noChanges()
  }
}

const noChanges = () => ({
  chats: new Map<number, () => object[]>(),
  messages: new Map<string, ArchivedMessage & { chat: string }>(),
  cleared: new Set<string>(),
  records: new Map<string, unknown>(),
})
