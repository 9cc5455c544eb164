import type { ArchivedMessage, ChatArchive } from './chatArchive'

/** Collects what changes in the chats, and keeps it on the device: many changes in a row become one write. */
export class ChatWriter {
  archive?: ChatArchive
  private changes = noChanges()
  private writing?: Promise<void>
  /** A write has failed. The kept cursors must stay behind what was lost, so that the next start asks for it again. */
  private hasLost = false

  /** `isOpened`: when the archive is there. */
  constructor(private readonly isOpened: () => Promise<void> | undefined) {}

  /** The chats from a place on. What they are by then is read when it is written. */
  keepChats(start: number, read: () => object[]): void {
    this.changes.chats.set(start, read)
    void this.write()
  }

  keepMessage(chat: string, message: ArchivedMessage): void {
    this.changes.messages.set(`${chat} ${message.order}`, { ...message, chat })
    void this.write()
  }

  removeMessage(chat: string, { order }: ArchivedMessage): void {
    this.changes.messages.delete(`${chat} ${order}`)
    this.changes.removed.push([chat, order])
    void this.write()
  }

  keepRecord(key: string, value: unknown): void {
    this.changes.records.set(key, value)
    void this.write()
  }

  /** Resolves when all changes until now are kept. */
  write(): Promise<void> {
    return this.writing ??= new Promise<void>(resolve => setTimeout(resolve, 50)).then(this.isOpened).then(async () => {
      const { chats, ...changes } = this.changes
      this.changes = noChanges()
      this.writing = undefined
      if (!this.archive || this.hasLost) return
      const parts = new Map([...chats].map(([start, read]) => [start, read()]))
      await this.archive.write({ ...changes, chats: parts }).catch((error) => {
        this.hasLost = true
        console.error('at store/chatWriter: 聊天记录保存失败', error)
      })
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
  removed: [] as [string, number][],
  records: new Map<string, unknown>(),
})
