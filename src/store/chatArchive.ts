import { openDB, unwrap, type DBSchema, type IDBPDatabase } from 'idb'
import type { ChatMessage } from '@/api/message'
import { logFault } from '@/common/failures'
import type { ChatKey } from './chat'

/** A message as it is kept. `order` is its place in the chat: its id, or the sequence number of a system message. */
export interface ArchivedMessage extends ChatMessage {
  order: number
  /** The file that an unsent message still has to upload. */
  file?: File
}

/** `chat` is the key of the message's chat. */
export interface StoredMessage extends ArchivedMessage { chat: string }

interface Schema extends DBSchema {
  /** A record holds a run of chats, and its key is the index of the first. */
  chats: { key: number, value: object[] }
  messages: { key: [string, number], value: StoredMessage }
  records: { key: string, value: unknown }
}

/** The changes of one write. They are stored in one transaction, so that a cursor never points past a message that was lost. */
export interface Changes {
  chats: Map<number, object[]>
  /** Of two versions of a message, the later one is kept. */
  messages: StoredMessage[]
  /** The chats whose earlier messages are deleted. */
  cleared: Set<string>
  /** The value undefined deletes a record. */
  records: Map<string, unknown>
}

/** What the user has done to a chat whose last message was `upTo`. */
export interface ChatMark extends ChatKey { kind: 'read' | 'cleared' | 'removed', upTo: number }

/** A search reads this many messages at a time, since a cursor over a long chat takes seconds. */
const batch = 2000

const wholeChat = (chat: string) => IDBKeyRange.bound([chat, -Infinity], [chat, Infinity])
const before = (chat: string, order: number) => IDBKeyRange.bound([chat, -Infinity], [chat, order], false, true)

type Database = IDBPDatabase<Schema>

/** What can't be stored is left out. Otherwise all the rest would fail with it, now and at each later try. */
function put(table: IDBObjectStore, value: unknown, key?: IDBValidKey) {
  try {
    table.put(value, key)
  }
  catch (error) {
    logFault(error)
  }
}

const openDatabase = (name: string): Promise<Database> => openDB<Schema>(name, 1, {
  upgrade(db) {
    db.createObjectStore('chats')
    db.createObjectStore('messages', { keyPath: ['chat', 'order'] })
    db.createObjectStore('records')
  },
})

/** One user's chats on this device. Each user has a database of their own, so that the next one doesn't read them. */
export class ChatArchive {
  private readonly tabs: BroadcastChannel
  private isClosed = false

  private constructor(private readonly name: string, private db: Promise<Database>) {
    this.tabs = new BroadcastChannel(name)
  }

  static async open(userId: number): Promise<ChatArchive> {
    const name = `chats-${userId}`
    const db = openDatabase(name)
    await db
    return new ChatArchive(name, db)
  }

  /** An iPhone may cut the connection to the database while the app sleeps, so a step that fails is repeated on a new connection. */
  private async run<Result>(step: (db: Database) => Promise<Result>): Promise<Result> {
    const used = this.db
    try {
      return await step(await used)
    }
    catch (error) {
      if (this.isClosed) throw error
      if (this.db === used) {
        this.db = openDatabase(this.name)
        used.then(db => db.close(), () => {})
      }
      return step(await this.db)
    }
  }

  getChats = () => this.run(db => db.getAll('chats'))
  getRecord = (key: string) => this.run(db => db.get('records', key))
  findRecords = (prefix: string) => this.run(db => db.getAll('records', IDBKeyRange.bound(prefix, `${prefix}\uffff`)))

  write = ({ chats, messages, cleared, records }: Changes): Promise<void> => this.run(async (db) => {
    const transaction = db.transaction(['chats', 'messages', 'records'], 'readwrite', { durability: 'relaxed' })
    // The library would make a promise for each of thousands of messages, and only the end of the transaction matters.
    const plain = unwrap(transaction)
    const [chatTable, messageTable, recordTable] = [plain.objectStore('chats'), plain.objectStore('messages'), plain.objectStore('records')]
    for (const chat of cleared) messageTable.delete(wholeChat(chat))
    for (const message of messages) put(messageTable, message)
    for (const [key, chat] of chats) put(chatTable, chat, key)
    for (const [key, record] of records) {
      if (record === undefined) recordTable.delete(key)
      else put(recordTable, record, key)
    }
    // Safari keeps a page that the user has left, but stops its scripts. Without this the write would stay open and block the next page.
    transaction.commit()
    await transaction.done
  })

  getMessage = (chat: string, order: number): Promise<ArchivedMessage | undefined> => this.run(db => db.get('messages', [chat, order]))

  /** The last `count` messages before the position `end`, the oldest first. */
  findMessages = (chat: string, end: number, count: number): Promise<ArchivedMessage[]> => this.run(async (db) => {
    const found: ArchivedMessage[] = []
    let cursor = await db.transaction('messages').store.openCursor(before(chat, end), 'prev')
    while (cursor && found.length < count) {
      found.push(cursor.value)
      cursor = await cursor.continue()
    }
    return found.reverse()
  })

  /** The first `count` messages from the position `start` on. */
  findNextMessages = (chat: string, start: number, count: number): Promise<ArchivedMessage[]> =>
    this.run(db => db.getAll('messages', IDBKeyRange.bound([chat, start], [chat, Infinity]), count))

  findMessagesBetween = (chat: string, start: number, end: number): Promise<ArchivedMessage[]> =>
    this.run(db => db.getAll('messages', IDBKeyRange.bound([chat, start], [chat, end], false, true)))

  /** A chat's messages that pass the test, the newest first. */
  searchMessages = (chat: string, matches: (message: ArchivedMessage) => boolean, count: number): Promise<ArchivedMessage[]> => this.run(async (db) => {
    const found: ArchivedMessage[] = []
    const keys = await db.getAllKeys('messages', wholeChat(chat))
    for (let end = keys.length; end > 0 && found.length < count; end -= batch) {
      const rows = await db.getAll('messages', IDBKeyRange.bound(keys[Math.max(0, end - batch)]!, keys[end - 1]!))
      found.push(...rows.reverse().filter(matches))
    }
    return found.slice(0, count)
  })

  tellOtherTabs(mark: ChatMark): void {
    this.tabs.postMessage(mark)
  }

  listenToOtherTabs(onMark: (mark: ChatMark) => void): void {
    this.tabs.onmessage = ({ data }) => onMark(data)
  }

  close(): void {
    this.isClosed = true
    this.tabs.close()
    this.db.then(db => db.close(), () => {})
  }
}
