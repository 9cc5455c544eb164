import type { ChatMessage } from '@/api/im'
import { WS_CMD } from '@/common/commands'
import { enums, MESSAGE_TYPE } from '@/common/enums'
import type { Api } from '../core/api.ts'
import { peopleOfGroup } from './members.ts'
import type { Message } from './records.ts'

const { SENDED, RECALL, READED } = enums.MESSAGE_STATUS

/** The `sendId` of what no person has written. */
export const SYSTEM_SENDER = 0

/** The key of a message's chat, as one person sees it. */
export const chatOf = (message: Message, userId: number): string =>
  message.groupId ? `g${message.groupId}` : `u${message.sendId === userId ? message.recvId : message.sendId}`

export const findMark = ({ world }: Api, userId: number, chat: string) => world.table('readMarks').find(row => row.userId === userId && row.chat === chat)
export const hasRead = (api: Api, userId: number, message: Message) => (findMark(api, userId, chatOf(message, userId))?.upTo ?? 0) >= message.id

/** A message as one person sees it. */
export function toMessage(api: Api, message: Message, viewerId: number): ChatMessage {
  const { isRecalled, ...fields } = message
  const sender = api.world.table('users').get(message.sendId)
  const isOwn = message.sendId === viewerId
  // An own private message tells whether the friend has read it. In a group, receipts count the readers instead.
  const isRead = !(isOwn && message.groupId) && hasRead(api, isOwn ? message.recvId! : viewerId, message)
  return {
    ...fields,
    content: isRecalled ? '' : message.content,
    sendNickName: sender?.realName || sender?.nickName,
    sendHeadImage: sender?.headImageUrl,
    status: isRecalled ? RECALL : isRead ? READED : SENDED,
  }
}

/** A text that is sent now, unless `type` and `sendTime` say otherwise. */
type NewMessage = Omit<Message, 'id' | 'type' | 'sendTime'> & Partial<Pick<Message, 'type' | 'sendTime'>>

/** Stores a message and delivers it, to the sender's own devices too. The caller has checked the sender's right. */
export function postMessage(api: Api, fields: NewMessage): Message {
  const message = api.world.table('messages').add({ ...fields, type: fields.type ?? MESSAGE_TYPE.TEXT, sendTime: fields.sendTime ?? Date.now() })
  const { groupId, recvId, sendId } = message
  const receivers = groupId ? peopleOfGroup(api, groupId).map(({ userId }) => userId) : [recvId!, sendId]
  for (const userId of new Set(receivers)) {
    api.hub.send(userId, groupId ? WS_CMD.GROUP_MESSAGE : WS_CMD.PRIVATE_MESSAGE, toMessage(api, message, userId))
  }
  return message
}

/** Posts the grey line in the middle of a group's chat, such as "林嘉树加入了群聊". */
export const postTip = (api: Api, groupId: number, content: string, sendTime?: number): Message =>
  postMessage(api, { type: MESSAGE_TYPE.TIP_TEXT, sendId: SYSTEM_SENDER, groupId, content, sendTime })

/** Posts a card in a person's name. `card` is one of the records of `@/api/cards`. */
export function postCard(api: Api, { card, ...fields }: { type: number, card: object, sendId: number, groupId: number, sendTime?: number }): Message {
  return postMessage(api, { ...fields, content: JSON.stringify(card) })
}
