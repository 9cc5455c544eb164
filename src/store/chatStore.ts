import { computed, markRaw, reactive, ref, shallowReactive, shallowRef, toRaw } from 'vue'
import type { Friend } from '@/api/friend'
import type { ChatGroup } from '@/api/group'
import { EVERYONE, type ChatMessage } from '@/api/im'
import { getMessageCategories } from '@/api/notice'
import { isSame } from '@/common/isSame'
import { getLoginInfo } from '@/common/login'
import { createNotifyContent } from '@/common/messageText'
import { MESSAGE_TYPE, enums } from '@/common/enums'
import { collectBursts } from './bursts'
import { chatTypes, keyOf, type ChannelData, type Chat, type ChatInfo, type ChatKey, type ChatType } from './chat'
import { ChatArchive, type ChatMark } from './chatArchive'
import { ChatHistory } from './chatHistory'
import { ChatWriter } from './chatWriter'
import { Delivery } from './delivery'
import { Outbox, unsentPrefix, type UnsentMessage } from './outbox'
import { Unread, type StoredUnread } from './unread'

/** A chat as it is stored on the device, without its messages. */
type StoredChat = Omit<Chat, 'messages'> & StoredUnread & { lastOrder: number }

/** The bookkeeping of a chat. No page shows it, so it is not reactive. */
interface Book {
  history: ChatHistory
  unread: Unread
  lastOrder: number
  /** The newest message, until the chat's row shows it. */
  unshown?: ChatMessage
}

const { RECALL, READED } = enums.MESSAGE_STATUS
/** How many chats are stored in one record. */
const partSize = 50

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
  /** Until the stored chats have been read, an empty list doesn't mean that there are none. */
  const isRestored = ref(false)
  const loading = reactive({ PRIVATE: false, GROUP: false, SYSTEM: false })
  const hasReadMessage = ref(false)
  const currentChannelData = shallowRef<ChannelData>({})

  let indexes = noIndexes()
  let books: Book[] = []
  const deliveries = { PRIVATE: new Delivery(), GROUP: new Delivery(), SYSTEM: new Delivery() }
  /** The id of the user whose chats are loaded. */
  let owner: number | undefined
  /** A pull can bring thousands of messages, and every change of a row sorts and draws the lists anew. */
  const rows = collectBursts(showRow)

  function toStored(chat: Chat, index: number): StoredChat {
    const { messages: _, ...summary } = toRaw(chat)
    const { unread, lastOrder } = books[index]!
    return { ...summary, channelData: toRaw(summary.channelData), ...unread.toStored(), lastOrder }
  }

  /** A chat is written together with its neighbours, since a start reads a few large records much sooner than a thousand small ones. */
  function keepChat(index: number) {
    const start = index - index % partSize
    writer.keepChats(start, () => {
      rows.showWaiting()
      return toRaw(chats.value).slice(start, start + partSize).map((chat, i) => toStored(chat, start + i))
    })
  }

  const indexOf = ({ type, targetId }: ChatKey) => indexes[type].get(String(targetId)) ?? -1
  const find = (chat: ChatKey) => chats.value[indexOf(chat)]
  const historyOf = (chatIdx: number) => books[chatIdx]?.history

  function addChat(info: ChatInfo & Partial<StoredChat>, list = chats.value) {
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
    const index = list.push(chat) - 1
    books.push({ history: new ChatHistory(chat, writer), unread: new Unread({ unread, mentionsMe, mentionsAll }), lastOrder })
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
    // The messages bear the back end's time. The phone's clock may be fast, and would keep the chat above newer ones.
    chat.orderTime = chats.value.reduce((latest, other) => Math.max(latest, other.orderTime + 1), 0)
    keepChat(chatIdx)
  }

  /** Reads, clears or removes a chat. */
  function applyMark({ kind, upTo, ...key }: ChatMark) {
    const index = indexOf(key)
    const chat = chats.value[index]
    if (!chat) return
    rows.showWaiting()
    if (kind === 'removed') chat.delete = true
    if (kind === 'cleared') {
      Object.assign(chat, { clearedUpTo: upTo, lastContent: '', sendNickName: '', lastSendTime: 0 })
      for (const { tmpId } of outbox.ofChat(keyOf(key))) outbox.remove(tmpId)
      books[index]!.history.clear()
    }
    resetUnreadCount(key, upTo)
  }

  /** Each tab of a browser stores the whole list, so the other tabs must make the same change, or their next write would undo it. */
  function markChat(kind: ChatMark['kind'], { type, targetId }: ChatKey) {
    const index = indexOf({ type, targetId })
    const chat = chats.value[index]
    if (!chat) return
    const mark = { kind, type, targetId, upTo: Math.max(books[index]!.lastOrder, chat.messages.at(-1)?.order ?? 0, chat.clearedUpTo) }
    applyMark(mark)
    writer.archive?.tellOtherTabs(mark)
  }

  function change(key: ChatKey, values: Partial<Chat>) {
    const chat = find(key)
    if (!chat || Object.entries(values).every(([field, value]) => chat[field as keyof Chat] === value)) return
    Object.assign(chat, values)
    keepChat(indexOf(key))
  }

  /** Files a message into its chat. A duplicate changes nothing. */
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
    const isArchived = await books[indexOf(chat)]!.history.isArchived(id)
    const isStillSignedIn = find(chat) === chat
    if (!isArchived && isStillSignedIn) fileMessage(indexOf(chat), id, message)
  }

  function fileMessage(index: number, id: number, message: ChatMessage, file?: File) {
    const book = books[index]!
    book.history.add(message, id, file)
    if (id >= book.lastOrder) {
      book.lastOrder = id
      book.unshown = message
    }
    if (!message.selfSend && message.status !== READED && message.status !== RECALL) {
      const mentioned = message.atUserIds ?? []
      book.unread.add(id, { atAll: mentioned.includes(EVERYONE), atMe: mentioned.some(userId => isSame(userId, getLoginInfo()?.id)) })
    }
    rows.add(index)
    // An open chat shows the message at once, and marks it as read when the count rises.
    if (book.history.isOpened) rows.showWaiting()
    keepChat(index)
  }

  /** Brings a chat's row up to date with the messages that were filed. */
  function showRow(index: number) {
    const chat = chats.value[index]!
    const book = books[index]!
    const message = book.unshown
    book.unshown = undefined
    chat.delete = false
    showUnread(index)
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

  function showUnread(index: number) {
    const { count, atMe, atAll } = books[index]!.unread
    Object.assign(chats.value[index]!, { unreadCount: count, atMe, atAll })
  }

  /** Counts the messages up to `readUpTo`, or all, as read on this device. */
  function resetUnreadCount(target: ChatKey, readUpTo = Infinity) {
    const index = indexOf(target)
    if (index < 0) return
    books[index]!.unread.removeUpTo(readUpTo)
    showUnread(index)
    keepChat(index)
  }

  /** Counts a chat as read and notes that the back end must be told. Returns the last message that was seen. */
  function markRead(target: ChatKey): number {
    const lastSeen = books[indexOf(target)]?.lastOrder ?? 0
    change(target, { unreportedRead: lastSeen })
    markChat('read', target)
    return lastSeen
  }

  function setReadReported(target: ChatKey, maxId: number) {
    if ((find(target)?.unreportedRead ?? 0) <= maxId) change(target, { unreportedRead: 0 })
  }

  const findFirstUnread = (chatIdx: number) => books[chatIdx]?.unread.first() ?? Infinity

  /* Changes to held messages */

  function updateMessage({ id, ...values }: Pick<ChatMessage, 'id'> & Partial<ChatMessage>, target: ChatKey) {
    void historyOf(indexOf(target))?.patch(id, values)
  }

  /** The content of a recall names the message that is taken back. */
  function recallMessage(recall: ChatMessage, target: ChatKey) {
    const id = Number(recall.content)
    const index = indexOf(target)
    const chat = chats.value[index]
    if (!chat) return
    rows.showWaiting()
    updateMessage({ id, status: RECALL }, target)
    const { unread, lastOrder } = books[index]!
    unread.remove(id)
    if (id === lastOrder) chat.lastContent = createNotifyContent({ type: MESSAGE_TYPE.RECALL, content: '' })
    showUnread(index)
    keepChat(index)
  }

  function readedMessage({ friendId, readUpTo }: { friendId: number, readUpTo?: number }) {
    const chat = findChatByFriend(friendId)
    if (!chat) return
    const { history, lastOrder } = books[indexOf(chat)]!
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
    const ownBooks = books
    try {
      const opened = markRaw(await ChatArchive.open(userId))
      const [stored, storedCursors, unsent] = await Promise.all([opened.getChats(), opened.getRecord('cursors'), opened.findRecords(unsentPrefix)])
      // The user has signed out meanwhile, and the next user must not see these chats.
      if (books !== ownBooks) return opened.close()
      writer.archive = opened
      opened.listenToOtherTabs(applyMark)
      for (const [i, id] of (storedCursors as number[] | undefined ?? []).entries()) deliveries[chatTypes[i]!].restore(id)
      outbox.restore(unsent as UnsentMessage[])
      // A chat that was opened during the load keeps its index.
      const all = [...toRaw(chats.value)]
      for (const chat of stored.flat() as StoredChat[]) {
        if (indexOf(chat) < 0) addChat(chat, all)
      }
      const isMoved = chats.value.length > 0
      chats.value = shallowReactive(all)
      if (isMoved) for (let start = 0; start < all.length; start += partSize) keepChat(start)
    }
    catch (error) {
      console.error('at store/chatStore: 聊天记录读取失败', error)
    }
    if (books === ownBooks) isRestored.value = true
  }

  function clear() {
    writer.close()
    outbox.clear()
    rows.clear()
    opening = owner = undefined
    chats.value = shallowReactive([])
    isRestored.value = false
    books = []
    indexes = noIndexes()
    for (const type of chatTypes) deliveries[type].clear()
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
    isRestored,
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
    /** Deletes a chat's messages from this device. Neither a pull nor the history call brings them back. */
    clearMessages: (target: ChatKey) => markChat('cleared', target),
    historyOf,
    keepRecord: (key: string, value: unknown) => writer.keepRecord(key, value),
    getRecord: async (key: string) => {
      await opening
      return writer.archive?.getRecord(key)
    },
    setLoadingPrivateMsg: (isLoading: boolean) => { loading.PRIVATE = isLoading },
    setLoadingGroupMsg: (isLoading: boolean) => { loading.GROUP = isLoading },
    setLoadingSystemMsg: (isLoading: boolean) => { loading.SYSTEM = isLoading },
    removePrivateChat: (userId: number | string) => markChat('removed', { type: 'PRIVATE', targetId: userId }),
    removeGroupChat: (groupId: number | string) => markChat('removed', { type: 'GROUP', targetId: groupId }),
    updateChatFromFriend: ({ id, showNickName, headImage }: Pick<Friend, 'id' | 'showNickName' | 'headImage'>) =>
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
