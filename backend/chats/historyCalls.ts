import { getGroupHistory, getPrivateHistory, MessageType, pullGroupMessages, pullPrivateMessages } from '@/api/message'
import { WS_CMD } from '@/common/commands'
import type { Api } from '../core/api.ts'
import { sendPull } from '../core/pulls.ts'
import { read } from '../core/read.ts'
import { mustBeInGroup } from './members.ts'
import { findChatMessages, findVisibleMessages, readUpTo, toChatRef, toMessage } from './messages.ts'
import type { ChatKind, ChatRef, Message } from './records.ts'

/** A new device gets the unread messages of each chat, and at least this many. It asks for older ones when the user scrolls up. */
const newestOfChat = 50

/** How a device gets the messages that it doesn't hold. */
export function historyCalls(api: Api): void {
  const marks = api.world.table('readMarks')

  function keepNewestAndUnread(userId: number, visible: Message[]): Message[] {
    const counts = new Map<number, number>()
    return visible.toReversed().filter((message) => {
      const chat = toChatRef(message, userId)
      const count = (counts.get(chat.targetId) ?? 0) + 1
      counts.set(chat.targetId, count)
      return count <= newestOfChat || message.id > readUpTo(api, userId, chat)
    }).reverse()
  }

  /** Tells a device what was read while it was away: by the user on another device, or by a friend. */
  function toReadFrames(userId: number, kind: ChatKind) {
    return marks.filter(mark => mark.kind === kind).flatMap(({ userId: readerId, targetId, upTo }) => {
      const frame = { id: upTo, sendId: readerId, content: '', ...kind === 'group' ? { groupId: targetId } : { recvId: targetId } }
      if (readerId === userId) return { ...frame, type: MessageType.READ }
      return kind === 'private' && targetId === userId ? { ...frame, type: MessageType.RECEIPT } : []
    })
  }

  for (const [pull, kind, cmd] of [[pullPrivateMessages, 'private', WS_CMD.PRIVATE_MESSAGE], [pullGroupMessages, 'group', WS_CMD.GROUP_MESSAGE]] as const) {
    api.answer(pull, { minId: read.id }, (user, { minId }, request) => {
      const visible = findVisibleMessages(api, user.id, kind)
      const missed = minId ? visible.filter(({ id }) => id > minId) : keepNewestAndUnread(user.id, visible)
      sendPull(api, request, cmd, minId, [...missed.map(message => toMessage(api, message, user.id)), ...toReadFrames(user.id, kind)])
    })
  }

  const pageReaders = { maxId: read.id, size: read.optional(read.integer(1, 100), 30) }

  const findHistory = (userId: number, chat: ChatRef, { maxId, size }: { maxId: number, size: number }) => findChatMessages(api, userId, chat)
    .filter(({ id, type }) => id < maxId && type !== MessageType.RECALL)
    .slice(-size)
    .map(message => toMessage(api, message, userId))

  api.answer(getPrivateHistory, { ...pageReaders, friendId: read.id }, (user, query) =>
    findHistory(user.id, { kind: 'private', targetId: query.friendId }, query))

  api.answer(getGroupHistory, { ...pageReaders, groupId: read.id }, (user, query) => {
    mustBeInGroup(api, user.id, query.groupId)
    return findHistory(user.id, { kind: 'group', targetId: query.groupId }, query)
  })
}
