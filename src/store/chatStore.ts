import { computed, markRaw, reactive, ref, shallowReactive, shallowRef, toRaw, triggerRef } from 'vue'
import type { Friend } from '@/api/friend'
import type { ChatGroup } from '@/api/group'
import { type ChatMessage, EVERYONE, MessageStatus, MessageType } from '@/api/message'
import { createNotifyContent } from '@/api/messageText'
import { getMessageCategories } from '@/api/notice'
import { isSame } from '@/common/isSame'
import { getLoginInfo } from '@/common/login'
import { personName } from '@/common/personName'
import { pick } from '@/common/pick'
import { collectBursts } from './bursts'
import { channelFields, chatTypes, keyOf, type ChannelData, type Chat, type ChatInfo, type ChatKey, type ChatType } from './chat'
import { ChatArchive, type ChatMark } from './chatArchive'
import { ChatHistory } from './chatHistory'
import { ChatWriter } from './chatWriter'
import { Delivery } from './delivery'
import { Outbox, unsentPrefix, type UnsentMessage } from './outbox'
import { Unread, type StoredUnread } from './unread'

/** A chat as it is stored on the device, without its messages. */
type StoredChat = Omit<Chat, 'messages'> & StoredUnread & { lastOrder: number }

/** A chat with its bookkeeping. Pages show only the chat itself, so only that is reactive. */
interface Book {
  chat: Chat
  /** The chat's place in the list. It stays the same until the user signs out. */
  index: number
  history: ChatHistory
  unread: Unread
  lastOrder: number
  /** The newest message, until the chat's row shows it. */
  unshown?: ChatMessage
  /** True until the lists have heard of a chat that a message has begun. */
  isUnlisted?: boolean
}

const { RECALLED, READ } = MessageStatus
/** How many chats are stored in one record. */
const partSize = 50

const idOf = (message: ChatMessage, type: ChatType) => type === 'SYSTEM' ? message.seqNo ?? message.id : message.id
const noBooks = () => new Map<string, Book>()

/** Resolves when the signed-in user's archive has been read. */
let opening: Promise<void> | undefined
const writer = new ChatWriter(() => opening)
export const outbox = new Outbox(writer)

function createChatStore() {
  /** Each chat's book, by the chat's key. The map isn't reactive, and each chat only at its own level, which makes a thousand chats cheap to read. */
  const books = shallowRef(noBooks())
  const chats = computed(() => Array.from(books.value.values(), ({ chat }) => chat))
  /** Until the stored chats have been read, an empty list doesn't mean that there are none. */
  const isRestored = ref(false)
  const loading = reactive({ PRIVATE: false, GROUP: false, SYSTEM: false })
  const hasUnreadNotices = ref(false)
  const currentChannelData = shallowRef<ChannelData>({})

  const deliveries = { PRIVATE: new Delivery(), GROUP: new Delivery(), SYSTEM: new Delivery() }
  /** The id of the user whose chats are loaded. */
  let owner: number | undefined
  /** A pull can bring thousands of messages, and every change of a row sorts and draws the lists anew. */
  const rows = collectBursts(40, showRow)

  function toStored({ chat, unread, lastOrder }: Book): StoredChat {
    const { messages: _, ...summary } = toRaw(chat)
    return { ...summary, channelData: toRaw(summary.channelData), ...unread.toStored(), lastOrder }
  }

  /** A chat is written together with its neighbours, since a start reads a few large records much sooner than a thousand small ones. */
  function keepChat({ index }: Book) {
    const start = index - index % partSize
    writer.keepChats(start, () => {
      rows.showWaiting()
      return Array.from(books.value.values()).slice(start, start + partSize).map(toStored)
    })
  }

  const find = (chat: ChatKey) => books.value.get(keyOf(chat))
  const findChat = (chat: ChatKey) => find(chat)?.chat

  function addChat(info: ChatInfo & Partial<StoredChat>, to = books.value) {
    const { unread, mentionsMe, mentionsAll, lastOrder = 0, ...summary } = info
    const chat = shallowReactive<Chat>({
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
      messages: shallowReactive([]),
    })
    const book: Book = { chat, index: to.size, history: new ChatHistory(chat, writer), unread: new Unread({ unread, mentionsMe, mentionsAll }), lastOrder }
    to.set(keyOf(info), book)
    return book
  }

  /** Creates the chat if it is missing. Callers hand over whole records of theirs, and not all in them can be stored. */
  function showInLists({ type, targetId, showName, headImage, isDnd }: ChatInfo) {
    const info = { type, targetId, showName, headImage, isDnd }
    if (find(info)) return change(info, { delete: false })
    keepChat(addChat(info))
    triggerRef(books)
  }

  /**
   * Creates a chat for the message that is filed next, and both enter the lists together.
   * Each news of a chat makes the lists look through all others, and a new phone gets a thousand of them at once.
   */
  function expectMessage(info: ChatInfo) {
    addChat(info).isUnlisted = true
  }

  const findChatByFriend = (userId: number | string) => findChat({ type: 'PRIVATE', targetId: userId })

  /** Shows a chat above all others. */
  function putFirst(chat: ChatKey) {
    // The messages bear the back end's time. The phone's clock may be fast, and would keep the chat above newer ones.
    const latest = Math.max(0, ...chats.value.map(({ orderTime }) => orderTime))
    change(chat, { orderTime: latest + 1 })
  }

  /** Reads, clears or removes a chat. */
  function applyMark({ kind, upTo, ...key }: ChatMark) {
    const book = find(key)
    if (!book) return
    const { chat, history } = book
    rows.showWaiting()
    if (kind === 'removed') chat.delete = true
    if (kind === 'cleared') {
      Object.assign(chat, { clearedUpTo: upTo, lastContent: '', sendNickName: '', lastSendTime: 0 })
      for (const { tmpId } of outbox.ofChat(keyOf(key))) outbox.remove(tmpId)
      history.clear()
    }
    resetUnreadCount(key, upTo)
  }

  /** Each tab of a browser stores the whole list, so the other tabs must make the same change, or their next write would undo it. */
  function markChat(kind: ChatMark['kind'], { type, targetId }: ChatKey) {
    const book = find({ type, targetId })
    if (!book) return
    const { chat, lastOrder } = book
    const mark = { kind, type, targetId, upTo: Math.max(lastOrder, chat.messages.at(-1)?.order ?? 0, chat.clearedUpTo) }
    applyMark(mark)
    writer.archive?.tellOtherTabs(mark)
  }

  function change(key: ChatKey, values: Partial<Chat>) {
    const book = find(key)
    if (!book || Object.entries(values).every(([field, value]) => book.chat[field as keyof Chat] === value)) return
    Object.assign(book.chat, values)
    keepChat(book)
  }

  /** Files a message into its chat. A duplicate changes nothing. */
  function insertMessage(message: ChatMessage, target: ChatKey) {
    const book = find(target)
    if (!book) return
    const unsent = message.selfSend && message.tmpId ? outbox.remove(message.tmpId) : undefined
    const id = idOf(message, target.type)
    const delivery = deliveries[target.type]
    if (delivery.isFiled(id) || id <= book.chat.clearedUpTo) return
    delivery.setFiled(id)
    // Messages can arrive out of order, so a low id alone doesn't prove that a message is held.
    if (delivery.mayBeArchived(id) && id <= book.lastOrder) void fileUnlessArchived(book, message)
    else fileMessage(book, id, message, unsent?.file)
  }

  async function fileUnlessArchived(book: Book, message: ChatMessage) {
    const id = idOf(message, book.chat.type)
    const isArchived = await book.history.isArchived(id)
    const isStillSignedIn = find(book.chat) === book
    if (!isArchived && isStillSignedIn) fileMessage(book, id, message)
  }

  function fileMessage(book: Book, id: number, message: ChatMessage, file?: File) {
    book.history.add(message, id, file)
    if (id >= book.lastOrder) {
      book.lastOrder = id
      book.unshown = message
    }
    if (!message.selfSend && message.status !== READ && message.status !== RECALLED) {
      const mentioned = message.atUserIds ?? []
      book.unread.add(id, { atAll: mentioned.includes(EVERYONE), atMe: mentioned.some(userId => isSame(userId, getLoginInfo()?.id)) })
    }
    rows.add(book)
    // An open chat shows the message at once, and marks it as read when the count rises.
    if (book.history.isOpened) rows.showWaiting()
    keepChat(book)
  }

  /** Brings a chat's row up to date with the messages that were filed. */
  function showRow(book: Book) {
    const { chat, unshown: message, isUnlisted } = book
    book.unshown = undefined
    book.isUnlisted = false
    if (isUnlisted) triggerRef(books)
    chat.delete = false
    showUnread(book)
    if (!message) return
    chat.lastContent = createNotifyContent(message)
    chat.lastSendTime = message.sendTime
    chat.sendNickName = message.sendNickName ?? ''
    chat.orderTime = Math.max(chat.orderTime, message.sendTime)
  }

  /* Cursors */

  const keepCursors = () => writer.keepRecord('cursors', chatTypes.map(type => deliveries[type].cursor.value))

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
    for (const type of chatTypes) deliveries[type].fallBehind()
  }

  /* Reading */

  function showUnread({ chat, unread: { count, atMe, atAll } }: Book) {
    Object.assign(chat, { unreadCount: count, atMe, atAll })
  }

  /** Counts the messages up to `readUpTo`, or all, as read on this device. */
  function resetUnreadCount(target: ChatKey, readUpTo = Infinity) {
    const book = find(target)
    if (!book) return
    book.unread.removeUpTo(readUpTo)
    showUnread(book)
    keepChat(book)
  }

  /** Counts a chat as read and notes that the back end must be told. Returns the last message that was seen. */
  function markRead(target: ChatKey): number {
    const lastSeen = find(target)?.lastOrder ?? 0
    change(target, { unreportedRead: lastSeen })
    markChat('read', target)
    return lastSeen
  }

  function setReadReported(target: ChatKey, maxId: number) {
    if ((findChat(target)?.unreportedRead ?? 0) <= maxId) change(target, { unreportedRead: 0 })
  }

  /* Changes to held messages */

  function updateMessage({ id, ...values }: Pick<ChatMessage, 'id'> & Partial<ChatMessage>, target: ChatKey) {
    void find(target)?.history.patch(id, values)
  }

  /** The content of a recall names the message that is taken back. */
  function recallMessage(recall: ChatMessage, target: ChatKey) {
    const id = Number(recall.content)
    const book = find(target)
    if (!book) return
    rows.showWaiting()
    updateMessage({ id, status: RECALLED }, target)
    book.unread.remove(id)
    if (id === book.lastOrder) book.chat.lastContent = createNotifyContent({ type: MessageType.RECALL, content: '' })
    showUnread(book)
    keepChat(book)
  }

  function showReadByFriend({ friendId, readUpTo }: { friendId: number, readUpTo?: number }) {
    const book = find({ type: 'PRIVATE', targetId: friendId })
    if (!book) return
    const { chat, history, lastOrder } = book
    change(chat, { readUpTo: Math.max(chat.readUpTo, readUpTo ?? lastOrder) })
    history.showReadState()
  }

  /* Start and end */

  /** Reads the user's chats from the device, once. What an earlier user left in the store is cleared first. */
  function loadChat() {
    const userId = getLoginInfo()?.id
    if (owner && owner !== userId) clear()
    owner = userId
    if (userId) opening ??= restore(userId)
    return opening
  }

  async function restore(userId: number) {
    const ownBooks = books.value
    try {
      const opened = markRaw(await ChatArchive.open(userId))
      const [stored, storedCursors, unsent] = await Promise.all([opened.getChats(), opened.getRecord('cursors'), opened.findRecords(unsentPrefix)])
      // The user has signed out meanwhile, and the next user must not see these chats.
      if (books.value !== ownBooks) return opened.close()
      writer.archive = opened
      opened.listenToOtherTabs(applyMark)
      for (const [i, id] of (storedCursors as number[] | undefined ?? []).entries()) deliveries[chatTypes[i]!].restore(id)
      outbox.restore(unsent as UnsentMessage[])
      // Chats that were opened during the load come first. The stored ones then move, and must be written at their new places.
      const isMoved = ownBooks.size > 0
      // The lists are drawn once, not for each chat.
      for (const chat of stored.flat() as StoredChat[]) {
        if (!find(chat)) addChat(chat, ownBooks)
      }
      triggerRef(books)
      if (isMoved) ownBooks.forEach(keepChat)
    }
    catch (error) {
      console.error('at store/chatStore: 聊天记录读取失败', error)
    }
    if (books.value === ownBooks) isRestored.value = true
  }

  function clear() {
    writer.close()
    outbox.clear()
    rows.clear()
    opening = owner = undefined
    books.value = noBooks()
    isRestored.value = false
    for (const type of chatTypes) deliveries[type].clear()
    Object.assign(loading, { PRIVATE: false, GROUP: false, SYSTEM: false })
    hasUnreadNotices.value = false
    currentChannelData.value = {}
  }

  async function checkUnreadNotices() {
    const categories = await getMessageCategories()
    hasUnreadNotices.value = categories.some(category => category.unReadCount > 0)
  }

  return {
    chats,
    isRestored,
    privateUnread: computed(() => chats.value.reduce((sum, chat) => chat.type === 'PRIVATE' && !chat.delete ? sum + chat.unreadCount : sum, 0)),
    isLoading: computed(() => loading.PRIVATE || loading.GROUP || loading.SYSTEM),
    hasUnreadNotices,
    currentChannelData,
    loadChat,
    showInLists,
    expectMessage,
    findChat,
    findChatByFriend,
    insertMessage,
    setReceived,
    runPull,
    closePull,
    fallBehind,
    putFirst,
    resetUnreadCount,
    markRead,
    setReadReported,
    findFirstUnread: (chat: ChatKey) => find(chat)?.unread.first() ?? Infinity,
    showReadByFriend,
    updateMessage,
    recallMessage,
    /** Deletes a chat's messages from this device. Neither a pull nor the history call brings them back. */
    clearMessages: (target: ChatKey) => markChat('cleared', target),
    historyOf: (chat: ChatKey) => find(chat)?.history,
    keepRecord: (key: string, value: unknown) => writer.keepRecord(key, value),
    recallRecord: async (key: string) => {
      await opening
      return writer.archive?.getRecord(key)
    },
    /** Whether missed messages of a kind are on their way. */
    setLoading: (type: ChatType, isLoading: boolean) => { loading[type] = isLoading },
    removePrivateChat: (userId: number | string) => markChat('removed', { type: 'PRIVATE', targetId: userId }),
    removeGroupChat: (groupId: number | string) => markChat('removed', { type: 'GROUP', targetId: groupId }),
    updateChatFromFriend: ({ id, showNickName, headImage }: Pick<Friend, 'id' | 'showNickName' | 'headImage'>) =>
      change({ type: 'PRIVATE', targetId: id }, { showName: personName(showNickName), headImage }),
    updateChatFromGroup({ id, name, headImageThumb, isDnd }: ChatGroup) {
      const chat = { type: 'GROUP', targetId: id } as const
      change(chat, { showName: name, headImage: headImageThumb })
      // Not every news of a group tells it.
      if (isDnd !== undefined) change(chat, { isDnd })
    },
    /** The channel is also kept with its chat. */
    setCurrentChannelData(opened: ChannelData) {
      const channelData: ChannelData = pick(opened, channelFields)
      currentChannelData.value = channelData
      if (channelData.groupId) change({ type: 'GROUP', targetId: channelData.groupId }, { channelData })
    },
    checkUnreadNotices,
    clear,

    /* Published names, which the app itself doesn't use. Some tell a chat by its place in the list. */

    privateMsgMaxId: deliveries.PRIVATE.cursor,
    groupMsgMaxId: deliveries.GROUP.cursor,
    systemMsgMaxSeqNo: deliveries.SYSTEM.cursor,
    setLoadingPrivateMsg: (isLoading: boolean) => { loading.PRIVATE = isLoading },
    setLoadingGroupMsg: (isLoading: boolean) => { loading.GROUP = isLoading },
    setLoadingSystemMsg: (isLoading: boolean) => { loading.SYSTEM = isLoading },
    hasReadMessage: hasUnreadNotices,
    getHasReadMessage: checkUnreadNotices,
    readedMessage: showReadByFriend,
    openChat: showInLists,
    findChatIdx: (chat: ChatKey) => find(chat)?.index ?? -1,
    moveTop: (chatIdx: number) => { if (chats.value[chatIdx]) putFirst(chats.value[chatIdx]) },
  }
}

/** This store does without Pinia, whose wrapper around each action costs more than parsing the frame that calls it. */
export const chatStore = reactive(createChatStore())
