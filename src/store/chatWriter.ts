import type { ChatArchive, StoredMessage } from './chatArchive'

/** Collects the changes to the chats and stores them on the device. Changes in quick succession become one write. */
export class ChatWriter {
  archive?: ChatArchive
  private changes = noChanges()
  private writing?: Promise<void>
  /** True after a failed write. Nothing more is stored then, so the cursors stay behind the lost messages and the next start pulls them again. */
  private hasLost = false

  /** `isOpened` resolves when the archive is there. */
  constructor(private readonly isOpened: () => Promise<void> | undefined) {}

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
  messages: [] as StoredMessage[],
  cleared: new Set<string>(),
  records: new Map<string, unknown>(),
})
