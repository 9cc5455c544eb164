import type { Friend, FriendRequest } from '@/api/friend'
import type { ChatGroup } from '@/api/group'
import { type ChatMessage, messageClass, MessageType, TODO_SIGNAL } from '@/api/message'
import { WS_CMD } from '@/common/commands'
import { logFault } from '@/common/failures'
import { isSame } from '@/common/isSame'
import { personName } from '@/common/personName'
import { close, CLOSED_BY_APP } from '@/common/wssocket'
import { showModal } from '@/platform/feedback'
import { renewTopPage } from '@/platform/navigation'
import type { ChatInfo, ChatKey, ChatType } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { contractStore } from '@/store/contractStore'
import { friendStore } from '@/store/friendStore'
import { groupStore } from '@/store/groupStore'
import { readMessage, type MessageFrame } from '@/store/readMessage'
import { userStore } from '@/store/userStore'

/** The app-wide actions that a frame can trigger. */
export interface AppActions { exit: () => void, reconnectWs: () => void }

const systemChat = { type: 'SYSTEM', targetId: 0, showName: '系统通知', headImage: '/static/image/chat_system.png' } as const

const isOwn = (message: ChatMessage) => isSame(message.sendId, userStore.userInfo.id)
const peerOf = (message: ChatMessage) => (isOwn(message) ? message.recvId : message.sendId)!

/** The missed messages that a pull brings stand between two LOADING frames. */
function setLoading(type: ChatType, { content, pulledAfter }: MessageFrame) {
  if (content !== 'true' && content !== 'false') return
  chatStore.setLoading(type, content === 'true')
  if (content === 'false') chatStore.closePull(type, pulledAfter)
}

/** Somebody who is no friend any more is known only by what his messages say of him. */
function showSender(chat: ChatKey, { selfSend, sendNickName, sendHeadImage }: ChatMessage) {
  if (chat.type !== 'PRIVATE' || selfSend || !sendNickName || friendStore.findFriend(chat.targetId)) return
  chatStore.updateChatFromFriend({ id: Number(chat.targetId), showNickName: sendNickName, headImage: sendHeadImage ?? '' })
}

/** The name and the picture with which a new chat enters the lists. */
function describe(chat: ChatKey): ChatInfo {
  if (chat.type === 'SYSTEM') return systemChat
  if (chat.type === 'PRIVATE') {
    const friend = friendStore.findFriend(chat.targetId)
    return { ...chat, showName: personName(friend?.showNickName), headImage: friend?.headImage ?? '' }
  }
  const group = groupStore.findGroup(chat.targetId)
  return { ...chat, showName: group?.name ?? '未知群聊', headImage: group?.headImageThumb ?? '', isDnd: group?.isDnd }
}

/** A message that is held already must not bring a removed chat back into the lists, so only a missing chat is opened. */
function fileInto(chat: ChatKey, message: ChatMessage) {
  if (!chatStore.findChat(chat)) chatStore.expectMessage(describe(chat))
  showSender(chat, message)
  chatStore.insertMessage(message, chat)
}

/** A contract's channel can't be opened by someone who is out of it, so its chat goes from the list. Other groups stay readable. */
export function removeDeadChats(): void {
  for (const { id, quit, channel } of groupStore.groups) {
    if (quit && channel?.conId) chatStore.removeGroupChat(id)
  }
}

let renewal = 0
/**
 * A notice may be about what the user is looking at, and the socket tells only its title. So the page on top loads again,
 * once for the several notices that a matter often brings.
 */
function renewSoon() {
  clearTimeout(renewal)
  renewal = window.setTimeout(renewTopPage, 200)
}

type Action = (message: MessageFrame, chat: ChatKey) => void

/** The record that a control message carries as its content. */
function read<Content>({ content }: ChatMessage): Content {
  const record = JSON.parse(content)
  if (!record?.id && !record?.userId) throw new Error('内容不是记录')
  return record
}

const dropRequest: Action = message => friendStore.removeRequest(read<FriendRequest>(message).id)
/** The frame's id, if it has one, is that of the last message that was read. */
const resetUnread: Action = (message, chat) => chatStore.resetUnreadCount(chat, message.id || undefined)

const privateActions: Record<number, Action> = {
  [MessageType.LOADING]: message => setLoading('PRIVATE', message),
  [MessageType.READ]: resetUnread,
  [MessageType.RECEIPT]: message => chatStore.showReadByFriend({ friendId: message.sendId, readUpTo: message.id || undefined }),
  [MessageType.RECALL]: chatStore.recallMessage,
  [MessageType.FRIEND_REQ_APPLY]: message => friendStore.addRequest(read(message)),
  [MessageType.FRIEND_REQ_APPROVE]: dropRequest,
  [MessageType.FRIEND_REQ_REJECT]: dropRequest,
  [MessageType.FRIEND_REQ_RECALL]: dropRequest,
  // A friend who is known already goes by another name or picture.
  [MessageType.FRIEND_NEW]: (message) => {
    const friend = read<Friend>(message)
    friendStore.addFriend(friend)
    chatStore.updateChatFromFriend(friend)
  },
  [MessageType.FRIEND_DEL]: message => friendStore.removeFriend(peerOf(message)),
  [MessageType.FRIEND_ONLINE]: message => friendStore.updateOnlineStatus(read(message)),
}

const groupActions: Record<number, Action> = {
  [MessageType.LOADING]: message => setLoading('GROUP', message),
  [MessageType.READ]: resetUnread,
  [MessageType.RECEIPT]: ({ id, groupId, readedCount, receiptOk }, chat) => chatStore.updateMessage({ id, groupId, readedCount, receiptOk }, chat),
  [MessageType.RECALL]: chatStore.recallMessage,
  [MessageType.GROUP_NEW]: (message) => {
    const group = read<ChatGroup>(message)
    groupStore.addGroup(group)
    chatStore.updateChatFromGroup(group)
  },
  // `handleFrame` has raised the dot for it, and the chat shows nothing of it.
  [TODO_SIGNAL]: () => {},
  [MessageType.GROUP_DEL]: ({ groupId }) => {
    groupStore.removeGroup(groupId!)
    removeDeadChats()
  },
  [MessageType.GROUP_TOP_MESSAGE]: message => groupStore.updateTopMessage(message.groupId!, message.content ? read(message) : null),
}

/** The id of such a frame names another message, so it must not move the cursor. */
const isSignal = (type: number) => type === MessageType.LOADING || type === MessageType.READ || type === MessageType.RECEIPT

/** Whether a chat shows messages of this type. Only groups have cards. */
const isShown = (type: number, chat: ChatKey) =>
  messageClass.isNormal(type) || messageClass.isTip(type) || messageClass.isAction(type) || (chat.type === 'GROUP' && messageClass.isCardGroup(type))

function handle(message: ChatMessage, chat: ChatKey, actions: Record<number, Action>) {
  const action = actions[message.type]
  try {
    if (action) action(message, chat)
    // A message without an id or a chat can't be filed.
    else if (message.id && chat.targetId && isShown(message.type, chat)) fileInto(chat, message)
  }
  catch (error) {
    console.error('at app/frames: 无法读取的消息', message.type, error)
  }
  if (message.id && !isSignal(message.type)) chatStore.setReceived(chat.type, message.id)
}

export function handlePrivateMessage(message: ChatMessage): void {
  message.selfSend = isOwn(message)
  handle(message, { type: 'PRIVATE', targetId: peerOf(message) }, privateActions)
}

export function handleGroupMessage(message: ChatMessage): void {
  message.selfSend = isOwn(message)
  handle(message, { type: 'GROUP', targetId: message.groupId! }, groupActions)
}

export function handleSystemMessage(message: ChatMessage, { exit }: AppActions): void {
  const endWith = (content: string) => {
    close(CLOSED_BY_APP)
    exit()
    void showModal({ content, showCancel: false })
  }
  switch (message.type) {
    case MessageType.LOADING: return setLoading('SYSTEM', message)
    case MessageType.READ: return chatStore.resetUnreadCount(systemChat)
    case MessageType.USER_BANNED: return endWith(`您的账号已被管理员封禁，原因:${message.content}`)
    case MessageType.USER_UNREG: return endWith('您的账号已注销')
  }
  if (!message.id) return
  fileInto(systemChat, message)
  // The missed notices come in a pull, after which the app renews the page itself.
  if (!chatStore.isLoading) renewSoon()
  if (message.seqNo) chatStore.setReceived('SYSTEM', message.seqNo)
}

const messageHandlers: Record<number, (message: ChatMessage, app: AppActions) => void> = {
  [WS_CMD.PRIVATE_MESSAGE]: handlePrivateMessage,
  [WS_CMD.GROUP_MESSAGE]: handleGroupMessage,
  [WS_CMD.SYSTEM_MESSAGE]: handleSystemMessage,
}

/** The frames of joint contract editing. */
const contractActions = {
  [WS_CMD.MODULE_CHANGE]: 'updateModuleData',
  [WS_CMD.PAGE_PRESENCE]: 'setModuleState',
  [WS_CMD.SIGN_CONFIRM]: 'updateContractContent',
  [WS_CMD.EXIT_CONTRACT]: 'exitContract',
  [WS_CMD.SIGN_SUCCESS]: 'signSuccessContract',
} as const

async function handleContractFrame(action: typeof contractActions[keyof typeof contractActions], data: never) {
  console.log('at app/frames:', action, data)
  await contractStore[action](data)
}

/** Whoever was taken out of the open contract while the socket was down has missed the frame that tells him. */
export function leaveLostContract(): void {
  const lost = groupStore.groups.find(({ quit, channel }) => quit && channel?.conId && contractStore.isOpen({ docId: channel.conId }))
  if (lost) contractStore.exitContract({ docId: lost.channel!.conId! }).catch(logFault)
}

/** Every frame comes in here and changes a store; the pages show the stores. */
export function handleFrame(cmd: number, data: Record<string, unknown>, app: AppActions): void {
  if (data.type === TODO_SIGNAL) chatStore.hasUnreadNotices = true
  switch (cmd) {
    case WS_CMD.FORCE_OFFLINE:
      app.exit()
      // Not every back end gives the reason. Without one, another device has taken this one's place.
      return void showModal({ content: typeof data.content === 'string' && data.content ? data.content : '您已在其他地方登录，将被强制下线', showCancel: false })
    case WS_CMD.SERVER_ERROR:
      console.log('at app/frames: 后端ws遇到异常~ws断开', data)
      return app.reconnectWs()
  }
  const handleMessage = messageHandlers[cmd]
  if (handleMessage) {
    const message = readMessage(data)
    if (message) handleMessage(message, app)
    return
  }
  const action = contractActions[cmd as keyof typeof contractActions]
  if (action) void handleContractFrame(action, data as never).catch(logFault)
}
