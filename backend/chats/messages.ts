import { type ChatMessage, MessageStatus, MessageType } from '@/api/message'
import { WS_CMD } from '@/common/commands'
import type { Api } from '../core/api.ts'
import { peopleOfGroup } from './members.ts'
import { personInChat } from './names.ts'
import type { ChatKind, ChatRef, Message, ReadMark } from './records.ts'

const { SENT, RECALLED, READ } = MessageStatus

/** The `sendId` of what no person has written. */
export const SYSTEM_SENDER = 0

export function toChatRef({ groupId, sendId, recvId }: Message, viewerId: number): ChatRef {
  return groupId ? { kind: 'group', targetId: groupId } : { kind: 'private', targetId: sendId === viewerId ? recvId! : sendId }
}

/** The oldest comes first. In a group, a member sees what was said after he joined. */
export function findVisibleMessages({ world }: Api, userId: number, kind: ChatKind): Message[] {
  const messages = world.table('messages')
  if (kind === 'private') return messages.filter(({ groupId, sendId, recvId }) => !groupId && (sendId === userId || recvId === userId))
  const joinedAt = new Map(world.table('groupMembers').filter(row => row.userId === userId && !row.quit).map(row => [row.groupId, row.id]))
  return messages.filter(({ id, groupId }) => !!groupId && id > (joinedAt.get(groupId) ?? Infinity))
}

export const findChatMessages = (api: Api, userId: number, { kind, targetId }: ChatRef): Message[] =>
  findVisibleMessages(api, userId, kind).filter(message => toChatRef(message, userId).targetId === targetId)

export const findMark = ({ world }: Api, userId: number, { kind, targetId }: ChatRef): ReadMark | undefined =>
  world.table('readMarks').find(mark => mark.userId === userId && mark.kind === kind && mark.targetId === targetId)

export const readUpTo = (api: Api, userId: number, chat: ChatRef): number => findMark(api, userId, chat)?.upTo ?? 0
export const hasRead = (api: Api, userId: number, message: Message): boolean => message.id <= readUpTo(api, userId, toChatRef(message, userId))

/** A message as one person sees it. */
export function toMessage(api: Api, message: Message, viewerId: number): ChatMessage {
  const { isRecalled, ...fields } = message
  const sender = message.sendId === SYSTEM_SENDER ? undefined : personInChat(api, message.sendId, message.groupId)
  const isOwn = message.sendId === viewerId
  // An own private message tells whether the friend has read it. In a group, receipts count the readers instead.
  const isRead = !(isOwn && message.groupId) && hasRead(api, isOwn ? message.recvId! : viewerId, message)
  return {
    ...fields,
    content: isRecalled ? '' : message.content,
    sendNickName: sender?.nickName,
    sendHeadImage: sender?.headImageUrl,
    status: isRecalled ? RECALLED : isRead ? READ : SENT,
  }
}

/** A text that is sent now, unless `type` and `sendTime` say otherwise. */
type NewMessage = Omit<Message, 'id' | 'type' | 'sendTime'> & Partial<Pick<Message, 'type' | 'sendTime'>>

/** Stores a message and delivers it, to the sender's own devices too. The caller has checked the sender's right. */
export function postMessage(api: Api, fields: NewMessage): Message {
  const message = api.world.table('messages').add({ ...fields, type: fields.type ?? MessageType.TEXT, sendTime: fields.sendTime ?? Date.now() })
  const { groupId, recvId, sendId } = message
  const receivers = groupId ? peopleOfGroup(api, groupId).map(({ userId }) => userId) : [recvId!, sendId]
  for (const userId of new Set(receivers)) {
    api.hub.send(userId, groupId ? WS_CMD.GROUP_MESSAGE : WS_CMD.PRIVATE_MESSAGE, toMessage(api, message, userId))
  }
  return message
}

/** Posts the grey line in the middle of a group's chat, such as "林嘉树加入了群聊". */
export const postTip = (api: Api, groupId: number, content: string): Message =>
  postMessage(api, { type: MessageType.TIP_TEXT, sendId: SYSTEM_SENDER, groupId, content })

/** Posts a card in a person's name. `card` is one of the records of `@/api/cards`. */
export function postCard(api: Api, { card, ...fields }: { type: number, card: object, sendId: number, groupId: number, sendTime?: number }): Message {
  return postMessage(api, { ...fields, content: JSON.stringify(card) })
}
