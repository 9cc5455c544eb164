import { defineStore } from 'pinia'
import { computed, markRaw, reactive, ref, shallowReactive, shallowRef, toRaw } from 'vue'
import { EVERYONE, getGroupHistory, getPrivateHistory, type ChatGroup, type ChatMessage, type Friend } from '@/api/im'
import { getMessageCategories } from '@/api/notice'
import { isSame } from '@/common/isSame'
import { getLoginInfo } from '@/common/login'
import { createNotifyContent } from '@/common/messageText'
import { MESSAGE_TYPE, enums } from '@/common/enums'
import type { ArchivedMessage } from './chatArchive'
import { ChatWriter } from './chatWriter'
import { Delivery } from './delivery'
import { pinia } from './pinia'

const types = ['PRIVATE', 'GROUP', 'SYSTEM'] as const
export type ChatType = typeof types[number]
export interface ChatKey { type: ChatType, targetId: number | string }
export interface ChatInfo extends ChatKey { showName: string, headImage?: string, isDnd?: boolean }

export interface Chat extends ChatInfo {
  unreadCount: number
  /** Left the lists. Its place stays, since links name chats by their place. */
  delete: boolean
  lastSendTime: number
  lastContent: string
  sendNickName: string
  /** The newest messages, the oldest first. Empty until the chat is opened. */
  messages: ArchivedMessage[]
  atMe: boolean
  atAll: boolean
  /** Lists order by it: the last message, or the moment that the user moved the chat up. */
  orderTime: number
  /** The chat page and query with which it was last opened, since no call finds a channel by its group. */
  link?: string
  channelData?: ChannelData
  /** Own messages up to this one are read by the friend. */
  readUpTo: number
}

/** What is kept of a chat beside the messages. */
type StoredChat = Omit<Chat, 'messages'> & { unread: number[], lastOrder: number }

export interface ChannelData {
  id?: number
  groupId?: number
  discussionId?: number
  channelName?: string
  status?: number
  discussStatus?: number
  [field: string]: unknown
}

/** What lists don't show and nobody watches. */
interface Book { unread: Set<number>, lastOrder: number, isOpened: boolean, isComplete: boolean }

const { RECALL, READED, UNSEND } = enums.MESSAGE_STATUS
const pageSize = 30
/** So many messages of a chat stay in memory when its page is left. */
const keptMessages = 60
/** So many chats lie in one record. */
const partSize = 50

const keyOf = ({ type, targetId }: ChatKey) => `${type}-${targetId}`
const idOf = (message: ChatMessage, type: ChatType) => type === 'SYSTEM' ? message.seqNo ?? message.id : message.id

export const chatStore = defineStore('chat', () => {
  const chats = ref<Chat[]>([])
  const loading = reactive({ PRIVATE: false, GROUP: false, SYSTEM: false })
  const hasReadMessage = ref(false)
  const currentChannelData = shallowRef<ChannelData>({})

  let indexes = new Map<string, number>()
  let books: Book[] = []
  const deliveries = { PRIVATE: new Delivery(), GROUP: new Delivery(), SYSTEM: new Delivery() }
  /** Whose chats these are. */
  let owner: number | undefined
  let opening: Promise<void> | undefined
  const writer = new ChatWriter(() => opening)

  function toStored(chat: Chat, index: number): StoredChat {
    const { messages: _, ...summary } = toRaw(chat)
    const { unread, lastOrder } = books[index]!
    return { ...summary, channelData: toRaw(summary.channelData), unread: [...unread], lastOrder }
  }

  /** With its neighbours, since a start reads a few large records much sooner than a thousand small ones. */
  function keepChat(index: number) {
    const start = index - index % partSize
    writer.keepChats(start, () => toRaw(chats.value).slice(start, start + partSize).map((chat, i) => toStored(chat, start + i)))
  }

  /** Once it is sent, a file is the back end's to keep. */
  const keepMessage = (chat: Chat, { file, ...message }: ArchivedMessage) =>
    writer.keepMessage(keyOf(chat), file && !message.id ? { ...message, file } : message)

  /* Chats */

  const indexOf = (chat: ChatKey) => indexes.get(keyOf(chat)) ?? -1
  const find = (chat: ChatKey) => chats.value[indexOf(chat)]

  function addChat(info: ChatInfo, stored: Partial<StoredChat> = {}, list = chats.value) {
    const { unread = [], lastOrder = 0, ...summary } = stored
    const index = list.push({
      unreadCount: 0,
      delete: false,
      lastSendTime: 0,
      lastContent: '',
      sendNickName: '',
      atMe: false,
      atAll: false,
      orderTime: 0,
      readUpTo: 0,
      ...summary,
      ...info,
      messages: shallowReactive([]),
    }) - 1
    books.push({ unread: new Set(unread), lastOrder, isOpened: false, isComplete: false })
    indexes.set(keyOf(info), index)
    return index
  }

  /** Makes sure that the chat exists and stands in the lists. */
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

  function change(key: ChatKey, values: Partial<Chat>) {
    const chat = find(key)
    if (!chat || Object.entries(values).every(([field, value]) => chat[field as keyof Chat] === value)) return
    Object.assign(chat, values)
    keepChat(indexOf(key))
  }

  /* Messages */

  /** Puts a message in its place; nearly always that is the end. */
  function place(messages: ArchivedMessage[], message: ArchivedMessage) {
    let index = messages.length
    while (index > 0 && messages[index - 1]!.order > message.order) index--
    const isHeld = messages[index - 1]?.order === message.order
    messages.splice(isHeld ? index - 1 : index, isHeld ? 1 : 0, message)
  }

  /** Files a message into its chat. One that is held already changes nothing, however often it comes. */
  function insertMessage(message: ChatMessage, target: ChatKey) {
    const index = indexOf(target)
    const chat = chats.value[index]
    if (!chat) return
    const unsent = message.tmpId ? removeUnsent(chat, message.tmpId) : undefined
    const id = idOf(message, chat.type)
    if (deliveries[chat.type].isHeld(id)) return
    const book = books[index]!
    deliveries[chat.type].add(id)
    const archived: ArchivedMessage = { ...message, order: id }
    // What the user has sent is shown from here, not fetched again.
    if (book.isOpened) place(chat.messages, { ...archived, file: unsent?.file })
    keepMessage(chat, archived)

    chat.delete = false
    if (id >= book.lastOrder) {
      book.lastOrder = id
      chat.lastContent = createNotifyContent(message)
      chat.lastSendTime = message.sendTime
      chat.sendNickName = message.sendNickName ?? ''
      chat.orderTime = Math.max(chat.orderTime, message.sendTime)
    }
    if (!message.selfSend && message.status !== READED && message.status !== RECALL) {
      book.unread.add(id)
      chat.unreadCount = book.unread.size
      const mentioned = message.atUserIds ?? []
      if (mentioned.includes(EVERYONE)) chat.atAll = true
      if (mentioned.some(userId => isSame(userId, getLoginInfo()?.id))) chat.atMe = true
    }
    keepChat(index)
  }

  const keepCursors = () => writer.keepRecord('cursors', types.map(type => deliveries[type].cursor.value))

  function setReceived(type: ChatType, id: number) {
    deliveries[type].setReceived(id)
    keepCursors()
  }

  function setCatchingUp(type: ChatType, isMissing: boolean) {
    deliveries[type].setCatchingUp(isMissing)
    keepCursors()
  }

  /** Up to a message, else all of them. */
  function resetUnreadCount(target: ChatKey, readUpTo = Infinity) {
    const index = indexOf(target)
    const chat = chats.value[index]
    const unread = books[index]?.unread
    if (!chat || !unread) return
    for (const id of unread) if (id <= readUpTo) unread.delete(id)
    chat.unreadCount = unread.size
    if (!unread.size) chat.atMe = chat.atAll = false
    keepChat(index)
  }

  const findFirstUnread = (chatIdx: number) => Math.min(...books[chatIdx]?.unread ?? [])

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
    const [message] = await writer.archive?.findMessages(keyOf(chat), id + 0.5, 1) ?? []
    if (message?.order === id) keepMessage(chat, { ...message, ...values })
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
    unread.delete(id)
    chat.unreadCount = unread.size
    if (id === lastOrder) chat.lastContent = createNotifyContent({ type: MESSAGE_TYPE.RECALL, content: '' })
    keepChat(index)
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

  /* Unsent messages stand after the newest one and leave when the stored one comes. */

  function addUnsent(target: ChatKey, message: Omit<ChatMessage, 'id'> & { tmpId: string }): ArchivedMessage | undefined {
    const index = indexOf(target)
    const chat = chats.value[index]
    if (!chat) return
    const order = Math.max(books[index]!.lastOrder, chat.messages.at(-1)?.order ?? 0) + 0.001
    const unsent: ArchivedMessage = { ...message, id: 0, selfSend: true, status: UNSEND, order }
    place(chat.messages, unsent)
    keepMessage(chat, unsent)
    return unsent
  }

  function removeUnsent(chat: Chat, tmpId: string): ArchivedMessage | undefined {
    const index = chat.messages.findLastIndex(message => message.tmpId === tmpId && !message.id)
    const unsent = chat.messages[index]
    if (!unsent) return
    chat.messages.splice(index, 1)
    writer.removeMessage(keyOf(chat), unsent)
    return unsent
  }

  /* The messages of an opened chat */

  const withReadState = (chat: Chat) => (message: ArchivedMessage): ArchivedMessage =>
    message.selfSend && message.status === enums.MESSAGE_STATUS.SENDED && message.order <= chat.readUpTo ? { ...message, status: READED } : message

  /** Shows the newest messages of a chat; until then nobody needs them in memory. */
  async function openMessages(chatIdx: number) {
    const book = books[chatIdx]
    if (!book || book.isOpened) return
    book.isOpened = true
    await loadOlderMessages(chatIdx)
  }

  /** Adds the messages before the first one: from this device, then from the back end. False: there are none. */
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
    // One that was stored while nobody looked at the chat has left its unsent twin behind.
    for (const { id, tmpId } of kept) if (!id && chat.messages.some(message => message.id && message.tmpId === tmpId)) removeUnsent(chat, tmpId!)
    if (kept.length === pageSize) return true
    book.isComplete = chat.type === 'SYSTEM'
    if (book.isComplete) return kept.length > 0

    const start = chat.messages.find(message => message.id)?.order ?? Number.MAX_SAFE_INTEGER
    const getHistory = chat.type === 'PRIVATE' ? getPrivateHistory : getGroupHistory
    const missed = (await getHistory(Number(chat.targetId), start, pageSize))
      .map(message => ({ ...message, selfSend: isSame(message.sendId, getLoginInfo()?.id), order: message.id }))
    for (const message of missed) keepMessage(chat, message)
    show(missed)
    book.isComplete = missed.length < pageSize
    return kept.length + missed.length > 0
  }

  /** Gives back the memory of a long read. */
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

  /** What stands on this device before a message, or from it on. The chat's page shows the newest; this is for a look at the past. */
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

  /* Life */

  /** Once for each user. Whatever an earlier one left goes first. */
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
      const [stored, storedCursors] = await Promise.all([opened.getChats(), opened.getRecord('cursors')])
      // Signed out meanwhile: the next user must not see them.
      if (books !== ownBooks) return opened.close()
      writer.archive = opened
      for (const [i, id] of (storedCursors as number[] | undefined ?? []).entries()) deliveries[types[i]!].cursor.value = id
      // A chat that was opened meanwhile keeps its place.
      const all = [...toRaw(chats.value)]
      for (const chat of stored.flat() as StoredChat[]) {
        if (indexOf(chat) < 0) addChat(chat, chat, all)
      }
      const isMoved = chats.value.length > 0
      chats.value = all
      if (isMoved) for (let start = 0; start < all.length; start += partSize) keepChat(start)
    }
    catch (error) {
      console.error('at store/chatStore: 聊天记录读取失败', error)
    }
  }

  function clear() {
    writer.close()
    opening = owner = undefined
    chats.value = []
    books = []
    indexes = new Map()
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
    setCatchingUp,
    moveTop,
    resetUnreadCount,
    findFirstUnread,
    readedMessage,
    updateMessage,
    recallMessage,
    addUnsent,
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
})(pinia)
