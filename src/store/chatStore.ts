import { computed, markRaw, reactive, ref, shallowReactive, shallowRef, toRaw } from 'vue'
import type { Friend } from '@/api/friend'
import type { ChatGroup } from '@/api/group'
import { EVERYONE, getGroupHistory, getPrivateHistory, type ChatMessage } from '@/api/im'
import { getMessageCategories } from '@/api/notice'
import { isSame } from '@/common/isSame'
import { getLoginInfo } from '@/common/login'
import { createNotifyContent } from '@/common/messageText'
import { MESSAGE_TYPE, enums } from '@/common/enums'
import type { ArchivedMessage } from './chatArchive'
import { ChatWriter } from './chatWriter'
import { Delivery } from './delivery'
import { Outbox, unsentPrefix, type UnsentMessage } from './outbox'
import { Unread, type StoredUnread } from './unread'

const types = ['PRIVATE', 'GROUP', 'SYSTEM'] as const
export type ChatType = typeof types[number]
export interface ChatKey { type: ChatType, targetId: number | string }
export interface ChatInfo extends ChatKey { showName: string, headImage?: string, isDnd?: boolean }

export interface Chat extends ChatInfo {
  unreadCount: number
  /** The chat has left the lists. It keeps its index, since links name chats by their index. */
  delete: boolean
  lastSendTime: number
  lastContent: string
  sendNickName: string
  /** The newest messages, the oldest first. Empty until the chat is opened. */
  messages: ArchivedMessage[]
  atMe: boolean
  atAll: boolean
  /** The sort key of the chat list: the time of the last message, or of moving the chat to the top. */
  orderTime: number
  /** The chat page and query with which it was last opened, since no call finds a channel by its group. */
  link?: string
  channelData?: ChannelData
  /** The friend has read the user's messages up to this id. */
  readUpTo: number
  /** The last message that the user has read, while the back end doesn't know of it yet; otherwise 0. */
  unreportedRead: number
  /** The user has deleted the messages up to this one from the device. */
  clearedUpTo: number
}

/** A chat as it is stored on the device, without its messages. */
type StoredChat = Omit<Chat, 'messages'> & StoredUnread & { lastOrder: number }

export interface ChannelData {
  id?: number
  groupId?: number
  discussionId?: number
  channelName?: string
  status?: number
  discussStatus?: number
  [field: string]: unknown
}

/** The bookkeeping of a chat. No page shows it, so it is not reactive. */
interface Book { key: string, unread: Unread, lastOrder: number, isOpened: boolean, isComplete: boolean }

const { RECALL, READED } = enums.MESSAGE_STATUS
const pageSize = 30
/** How many messages of a chat stay in memory when its page is closed. */
const keptMessages = 60
/** How many chats are stored in one record. */
const partSize = 50

export const keyOf = ({ type, targetId }: ChatKey) => `${type}-${targetId}`
const idOf = (message: ChatMessage, type: ChatType) => type === 'SYSTEM' ? message.seqNo ?? message.id : message.id
/** For each type, the index of a chat by its target's id. */
const noIndexes = (): Record<ChatType, Map<string, number>> => ({ PRIVATE: new Map(), GROUP: new Map(), SYSTEM: new Map() })

/** Resolves when the signed-in user's archive has been read. */
let opening: Promise<void> | undefined
const writer = new ChatWriter(() => opening)
export const outbox = new Outbox(writer)

function createChatStore() {
  /** The list and each chat are reactive only at their own level, which makes a thousand chats cheap to read. */
  const chats = shallowRef(shallowReactive<Chat[]>([]))
  const loading = reactive({ PRIVATE: false, GROUP: false, SYSTEM: false })
  const hasReadMessage = ref(false)
  const currentChannelData = shallowRef<ChannelData>({})

  let indexes = noIndexes()
  let books: Book[] = []
  const deliveries = { PRIVATE: new Delivery(), GROUP: new Delivery(), SYSTEM: new Delivery() }
  /** The id of the user whose chats are loaded. */
  let owner: number | undefined

  function toStored(chat: Chat, index: number): StoredChat {
    const { messages: _, ...summary } = toRaw(chat)
    const { unread, lastOrder } = books[index]!
    return { ...summary, channelData: toRaw(summary.channelData), ...unread.toStored(), lastOrder }
  }

  /** A chat is written together with its neighbours, since a start reads a few large records much sooner than a thousand small ones. */
  function keepChat(index: number) {
    const start = index - index % partSize
    writer.keepChats(start, () => toRaw(chats.value).slice(start, start + partSize).map((chat, i) => toStored(chat, start + i)))
  }

  /** The archive keeps no files of sent messages, since the back end does. */
  const keepMessage = (chat: Chat, { file: _, ...message }: ArchivedMessage) => writer.keepMessage({ ...message, chat: keyOf(chat) })

  const indexOf = ({ type, targetId }: ChatKey) => indexes[type].get(String(targetId)) ?? -1
  const find = (chat: ChatKey) => chats.value[indexOf(chat)]

  function addChat(info: ChatInfo, stored: Partial<StoredChat> = {}, list = chats.value) {
    const { unread, mentionsMe, mentionsAll, lastOrder = 0, ...summary } = stored
    const index = list.push(shallowReactive({
      unreadCount: 0,
      delete: false,
      lastSendTime: 0,
      lastContent: '',
      sendNickName: '',
      atMe: false,
      atAll: false,
      orderTime: 0,
      readUpTo: 0,
      unreportedRead: 0,
      clearedUpTo: 0,
      ...summary,
      ...info,
      messages: shallowReactive([]),
    })) - 1
    books.push({ key: keyOf(info), unread: new Unread({ unread, mentionsMe, mentionsAll }), lastOrder, isOpened: false, isComplete: false })
    indexes[info.type].set(String(info.targetId), index)
    return index
  }

  /** Creates the chat if it is missing, and shows it in the lists. */
  function openChat(info: ChatInfo) {
    const chat = find(info)
    if (!chat) keepChat(addChat(info))
    else if (chat.delete) {
      chat.delete = false
      keepChat(indexOf(info))
    }
  }

  const findChatIdx = indexOf
  const findChatByFriend = (userId: number | string) => find({ type: 'PRIVATE', targetId: userId })

  function moveTop(chatIdx: number) {
    const chat = chats.value[chatIdx]
    if (!chat) return
    chat.orderTime = chats.value.reduce((latest, other) => Math.max(latest, other.orderTime + 1), Date.now())
    keepChat(chatIdx)
  }

  function remove(key: ChatKey) {
    const chat = find(key)
    if (!chat) return
    chat.delete = true
    resetUnreadCount(key)
  }

  /** Deletes a chat's messages from this device. Neither a pull nor the history call brings them back. */
  function clearMessages(key: ChatKey) {
    const index = indexOf(key)
    const chat = chats.value[index]
    if (!chat) return
    const clearedUpTo = Math.max(books[index]!.lastOrder, chat.messages.at(-1)?.order ?? 0, chat.clearedUpTo)
    Object.assign(chat, { clearedUpTo, lastContent: '', sendNickName: '', lastSendTime: 0 })
    chat.messages.length = 0
    for (const { tmpId } of outbox.ofChat(keyOf(key))) outbox.remove(tmpId)
    writer.clearMessages(keyOf(key))
    resetUnreadCount(key)
  }

  function change(key: ChatKey, values: Partial<Chat>) {
    const chat = find(key)
    if (!chat || Object.entries(values).every(([field, value]) => chat[field as keyof Chat] === value)) return
    Object.assign(chat, values)
    keepChat(indexOf(key))
  }

  /** Inserts a message in order, which nearly always means at the end. */
  function place(messages: ArchivedMessage[], message: ArchivedMessage) {
    let index = messages.length
    while (index > 0 && messages[index - 1]!.order > message.order) index--
    const isHeld = messages[index - 1]?.order === message.order
    messages.splice(isHeld ? index - 1 : index, isHeld ? 1 : 0, message)
  }

  /** Files a message into its chat. The store keeps the object itself, to save a copy of each. A duplicate changes nothing. */
  function insertMessage(message: ChatMessage, target: ChatKey) {
    const index = indexOf(target)
    const chat = chats.value[index]
    if (!chat) return
    const unsent = message.selfSend && message.tmpId ? outbox.remove(message.tmpId) : undefined
    const id = idOf(message, target.type)
    const delivery = deliveries[target.type]
    if (delivery.isFiled(id) || id <= chat.clearedUpTo) return
    delivery.setFiled(id)
    // Messages can arrive out of order, so a low id alone doesn't prove that a message is held.
    if (delivery.mayBeArchived(id) && id <= books[index]!.lastOrder) void fileUnlessArchived(chat, message)
    else fileMessage(index, id, message, unsent?.file)
  }

  async function fileUnlessArchived(chat: Chat, message: ChatMessage) {
    const id = idOf(message, chat.type)
    const archived = await writer.archive?.getMessage(keyOf(chat), id)
    const isStillSignedIn = find(chat) === chat
    if (!archived && isStillSignedIn) fileMessage(indexOf(chat), id, message)
  }

  function fileMessage(index: number, id: number, message: ChatMessage, file?: File) {
    const chat = chats.value[index]!
    const book = books[index]!
    // A file that the user has just sent is shown from the device and not fetched again.
    if (book.isOpened) place(chat.messages, { ...message, order: id, file })
    writer.keepMessage(Object.assign(message, { order: id, chat: book.key }))

    if (chat.delete) chat.delete = false
    if (id >= book.lastOrder) {
      book.lastOrder = id
      chat.lastContent = createNotifyContent(message)
      chat.lastSendTime = message.sendTime
      chat.sendNickName = message.sendNickName ?? ''
      chat.orderTime = Math.max(chat.orderTime, message.sendTime)
    }
    if (!message.selfSend && message.status !== READED && message.status !== RECALL) {
      const mentioned = message.atUserIds ?? []
      book.unread.add(id, { atAll: mentioned.includes(EVERYONE), atMe: mentioned.some(userId => isSame(userId, getLoginInfo()?.id)) })
    }
    showUnread(index)
  }

  /* Cursors */

  const keepCursors = () => writer.keepRecord('cursors', types.map(type => deliveries[type].cursor.value))

  function setReceived(type: ChatType, id: number) {
    deliveries[type].setReceived(id)
    keepCursors()
  }

  async function runPull(type: ChatType, request: (cursor: number) => Promise<unknown>) {
    await deliveries[type].runPull(request)
    keepCursors()
  }

  function closePull(type: ChatType, pulledAfter?: number) {
    deliveries[type].closePull(pulledAfter)
    keepCursors()
  }

  /** The connection is lost: the cursors stand still until the next pulls have ended. */
  function fallBehind() {
    for (const type of types) deliveries[type].fallBehind()
  }

  /* Reading */

  function showUnread(index: number) {
    const chat = chats.value[index]!
    const { count, atMe, atAll } = books[index]!.unread
    chat.unreadCount = count
    // This runs for every message, and a write to a reactive record is dear even when it changes nothing.
    if (chat.atMe !== atMe || chat.atAll !== atAll) Object.assign(chat, { atMe, atAll })
    keepChat(index)
  }

  /** Counts the messages up to `readUpTo`, or all, as read on this device. */
  function resetUnreadCount(target: ChatKey, readUpTo = Infinity) {
    const index = indexOf(target)
    if (index < 0) return
    books[index]!.unread.removeUpTo(readUpTo)
    showUnread(index)
  }

  /** Counts a chat as read and notes that the back end must be told. Returns the last message that was seen. */
  function markRead(target: ChatKey): number {
    const lastSeen = books[indexOf(target)]?.lastOrder ?? 0
    change(target, { unreportedRead: lastSeen })
    resetUnreadCount(target)
    return lastSeen
  }

  function setReadReported(target: ChatKey, maxId: number) {
    if ((find(target)?.unreportedRead ?? 0) <= maxId) change(target, { unreportedRead: 0 })
  }

  const findFirstUnread = (chatIdx: number) => books[chatIdx]?.unread.first() ?? Infinity

  /* Changes to held messages */

  function patchMessage(target: ChatKey, id: number, values: Partial<ChatMessage>) {
    const chat = find(target)
    if (!chat) return
    const index = chat.messages.findLastIndex(message => message.order === id)
    if (index >= 0) {
      const message = { ...chat.messages[index]!, ...values }
      chat.messages[index] = message
      keepMessage(chat, message)
    }
    else void patchArchived(chat, id, values)
  }

  async function patchArchived(chat: Chat, id: number, values: Partial<ChatMessage>) {
    await writer.write()
    const message = await writer.archive?.getMessage(keyOf(chat), id)
    if (message) keepMessage(chat, { ...message, ...values })
  }

  const updateMessage = ({ id, ...receipt }: Pick<ChatMessage, 'id'> & Partial<ChatMessage>, target: ChatKey) => patchMessage(target, id, receipt)

  /** The content of a recall names the message that is taken back. */
  function recallMessage(recall: ChatMessage, target: ChatKey) {
    const id = Number(recall.content)
    const index = indexOf(target)
    const chat = chats.value[index]
    if (!chat) return
    patchMessage(target, id, { status: RECALL })
    const { unread, lastOrder } = books[index]!
    unread.remove(id)
    if (id === lastOrder) chat.lastContent = createNotifyContent({ type: MESSAGE_TYPE.RECALL, content: '' })
    showUnread(index)
  }

  function readedMessage({ friendId, readUpTo }: { friendId: number, readUpTo?: number }) {
    const chat = findChatByFriend(friendId)
    if (!chat) return
    const end = readUpTo ?? books[indexOf(chat)]!.lastOrder
    chat.readUpTo = Math.max(chat.readUpTo, end)
    for (const [i, message] of chat.messages.entries()) {
      if (message.selfSend && message.order <= end && message.status === enums.MESSAGE_STATUS.SENDED) chat.messages[i] = { ...message, status: READED }
    }
    keepChat(indexOf(chat))
  }

  const withReadState = (chat: Chat) => (message: ArchivedMessage): ArchivedMessage =>
    message.selfSend && message.status === enums.MESSAGE_STATUS.SENDED && message.order <= chat.readUpTo ? { ...message, status: READED } : message

  /** Loads the newest messages of a chat. Messages are not held in memory before a chat is opened. */
  async function openMessages(chatIdx: number) {
    const book = books[chatIdx]
    if (!book || book.isOpened) return
    book.isOpened = true
    await loadOlderMessages(chatIdx)
  }

  /** Loads older messages, first from the device, then from the back end. Resolves with false if there are none. */
  async function loadOlderMessages(chatIdx: number): Promise<boolean> {
    const chat = chats.value[chatIdx]
    const book = books[chatIdx]
    if (!chat || !book || book.isComplete) return false
    await writer.write()
    const show = (messages: ArchivedMessage[]) => {
      for (const message of messages.map(withReadState(chat)).reverse()) place(chat.messages, message)
    }
    const kept = await writer.archive?.findMessages(keyOf(chat), chat.messages[0]?.order ?? Infinity, pageSize) ?? []
    show(kept)
    if (kept.length === pageSize) return true
    book.isComplete = chat.type === 'SYSTEM'
    if (book.isComplete) return kept.length > 0

    const query = { maxId: chat.messages[0]?.order ?? Number.MAX_SAFE_INTEGER, size: pageSize }
    const targetId = Number(chat.targetId)
    const history = await (chat.type === 'PRIVATE' ? getPrivateHistory({ ...query, friendId: targetId }) : getGroupHistory({ ...query, groupId: targetId }))
    const missed = history
      .filter(({ id }) => id > chat.clearedUpTo)
      .map(message => ({ ...message, selfSend: isSame(message.sendId, getLoginInfo()?.id), order: message.id }))
    for (const message of missed) keepMessage(chat, message)
    show(missed)
    book.isComplete = missed.length < pageSize
    return kept.length + missed.length > 0
  }

  /** Frees the memory of all but the newest messages. */
  function closeMessages(chatIdx: number) {
    const chat = chats.value[chatIdx]
    if (!chat || chat.messages.length <= keptMessages) return
    chat.messages.splice(0, chat.messages.length - keptMessages)
    books[chatIdx]!.isComplete = false
  }

  /** A chat's messages on this device, the newest first. Recalled ones are gone. */
  async function findMessages(chatIdx: number, matches: (message: ArchivedMessage) => boolean, count: number): Promise<ArchivedMessage[]> {
    const chat = chats.value[chatIdx]
    if (!chat) return []
    await writer.write()
    return writer.archive?.searchMessages(keyOf(chat), message => message.status !== RECALL && matches(message), count) ?? []
  }

  /** Reads stored messages before a position or from it on, for the history page. */
  async function findNeighbours(chatIdx: number, order: number, side: 'before' | 'from'): Promise<ArchivedMessage[]> {
    const { archive } = writer
    const key = keyOf(chats.value[chatIdx]!)
    return await (side === 'before' ? archive?.findMessages(key, order, pageSize) : archive?.findNextMessages(key, order, pageSize)) ?? []
  }

  function searchMessages(chatIdx: number, word: string, count = 100) {
    const wanted = word.toLowerCase()
    return findMessages(chatIdx, ({ type, content }) => type === MESSAGE_TYPE.TEXT && content.toLowerCase().includes(wanted), count)
  }
  const findMessagesOfType = (chatIdx: number, wanted: number, count = 500) => findMessages(chatIdx, ({ type }) => type === wanted, count)

  /** Reads the user's chats from the device, once. What an earlier user left in the store is cleared first. */
  function loadChat() {
    const userId = getLoginInfo()?.id
    if (owner && owner !== userId) clear()
    owner = userId
    if (userId) opening ??= restore(userId)
    return opening
  }

  async function restore(userId: number) {
    const ownBooks = books
    try {
      const { ChatArchive } = await import('./chatArchive')
      const opened = markRaw(await ChatArchive.open(userId))
      const [stored, storedCursors, unsent] = await Promise.all([opened.getChats(), opened.getRecord('cursors'), opened.findRecords(unsentPrefix)])
      // The user has signed out meanwhile, and the next user must not see these chats.
      if (books !== ownBooks) return opened.close()
      writer.archive = opened
      for (const [i, id] of (storedCursors as number[] | undefined ?? []).entries()) deliveries[types[i]!].restore(id)
      outbox.restore(unsent as UnsentMessage[])
      // A chat that was opened during the load keeps its index.
      const all = [...toRaw(chats.value)]
      for (const chat of stored.flat() as StoredChat[]) {
        if (indexOf(chat) < 0) addChat(chat, chat, all)
      }
      const isMoved = chats.value.length > 0
      chats.value = shallowReactive(all)
      if (isMoved) for (let start = 0; start < all.length; start += partSize) keepChat(start)
    }
    catch (error) {
      console.error('at store/chatStore: 聊天记录读取失败', error)
    }
  }

  function clear() {
    writer.close()
    outbox.clear()
    opening = owner = undefined
    chats.value = shallowReactive([])
    books = []
    indexes = noIndexes()
    for (const type of types) deliveries[type].clear()
    Object.assign(loading, { PRIVATE: false, GROUP: false, SYSTEM: false })
    hasReadMessage.value = false
    currentChannelData.value = {}
  }

  async function getHasReadMessage() {
    const categories = await getMessageCategories()
    hasReadMessage.value = categories.some(category => category.unReadCount > 0)
  }

  return {
    chats,
    privateMsgMaxId: deliveries.PRIVATE.cursor,
    groupMsgMaxId: deliveries.GROUP.cursor,
    systemMsgMaxSeqNo: deliveries.SYSTEM.cursor,
    privateUnread: computed(() => chats.value.reduce((sum, chat) => chat.type === 'PRIVATE' && !chat.delete ? sum + chat.unreadCount : sum, 0)),
    isLoading: computed(() => loading.PRIVATE || loading.GROUP || loading.SYSTEM),
    hasReadMessage,
    currentChannelData,
    loadChat,
    openChat,
    findChatIdx,
    findChatByFriend,
    insertMessage,
    setReceived,
    runPull,
    closePull,
    fallBehind,
    moveTop,
    resetUnreadCount,
    markRead,
    setReadReported,
    findFirstUnread,
    readedMessage,
    updateMessage,
    recallMessage,
    clearMessages,
    openMessages,
    loadOlderMessages,
    closeMessages,
    searchMessages,
    findMessagesOfType,
    findNeighbours,
    keepRecord: (key: string, value: unknown) => writer.keepRecord(key, value),
    getRecord: async (key: string) => {
      await opening
      return writer.archive?.getRecord(key)
    },
    setLoadingPrivateMsg: (isLoading: boolean) => { loading.PRIVATE = isLoading },
    setLoadingGroupMsg: (isLoading: boolean) => { loading.GROUP = isLoading },
    setLoadingSystemMsg: (isLoading: boolean) => { loading.SYSTEM = isLoading },
    removePrivateChat: (userId: number | string) => remove({ type: 'PRIVATE', targetId: userId }),
    removeGroupChat: (groupId: number | string) => remove({ type: 'GROUP', targetId: groupId }),
    updateChatFromFriend: ({ id, showNickName, headImage }: Friend) =>
      change({ type: 'PRIVATE', targetId: id }, { showName: showNickName, headImage }),
    updateChatFromGroup: ({ id, name, headImageThumb, isDnd }: ChatGroup) =>
      change({ type: 'GROUP', targetId: id }, { showName: name, headImage: headImageThumb, ...isDnd !== undefined && { isDnd } }),
    rememberLink: (target: ChatKey, link: string, channelData?: ChannelData) => change(target, { link, channelData }),
    setCurrentChannelData: (channelData: ChannelData) => { currentChannelData.value = channelData },
    getHasReadMessage,
    clear,
  }
}

/** This store does without Pinia, whose wrapper around each action costs more than parsing the frame that calls it. */
export const chatStore = reactive(createChatStore())
