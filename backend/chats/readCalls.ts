import { markGroupsRead, markPrivateChatRead, MessageType } from '@/api/message'
import { WS_CMD } from '@/common/commands'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { peopleOfGroup } from './members.ts'
import { findChatMessages, findMark, hasRead } from './messages.ts'
import type { ChatRef, Message } from './records.ts'

/** Who has read what. The reader's other devices and the senders are told. */
export function readCalls(api: Api): void {
  const { world, hub } = api

  /** Returns the messages that are read only now. A mark never moves back, so a repeated or late call does no harm. */
  function markRead(userId: number, chat: ChatRef, maxId = Infinity): Message[] {
    const mark = findMark(api, userId, chat)
    const newlyRead = findChatMessages(api, userId, chat).filter(({ id }) => id > (mark?.upTo ?? 0) && id <= maxId)
    const upTo = newlyRead.at(-1)?.id
    if (!upTo) return []
    if (mark) mark.upTo = upTo
    else world.table('readMarks').add({ userId, ...chat, upTo })
    return newlyRead
  }

  function sendReceipt(groupId: number, message: Message) {
    const { id, sendId } = message
    // Whoever joined after the message can't see it, and is not waited for.
    const readers = peopleOfGroup(api, groupId).filter(member => member.userId !== sendId && member.id < id)
    const readedCount = readers.filter(({ userId }) => hasRead(api, userId, message)).length
    const receiptOk = readedCount === readers.length
    hub.send(sendId, WS_CMD.GROUP_MESSAGE, { type: MessageType.RECEIPT, id, groupId, sendId, content: '', readedCount, receiptOk })
  }

  api.answer(markPrivateChatRead, { friendId: read.id, maxId: read.optional(read.id) }, (user, { friendId, maxId }) => {
    const last = markRead(user.id, { kind: 'private', targetId: friendId }, maxId).at(-1)
    if (!last) return
    const frame = { id: last.id, sendId: user.id, recvId: friendId, content: '' }
    hub.send(user.id, WS_CMD.PRIVATE_MESSAGE, { type: MessageType.READ, ...frame })
    hub.send(friendId, WS_CMD.PRIVATE_MESSAGE, { type: MessageType.RECEIPT, ...frame })
  })

  // A group that the user has left has nothing to read. That is not refused, since the app repeats this call until it succeeds.
  api.answer(markGroupsRead, { groupIds: read.list(read.id, 1000), maxId: read.optional(read.id) }, (user, { groupIds, maxId }) => {
    for (const groupId of groupIds) {
      const newlyRead = markRead(user.id, { kind: 'group', targetId: groupId }, maxId)
      if (!newlyRead.length) continue
      hub.send(user.id, WS_CMD.GROUP_MESSAGE, { type: MessageType.READ, id: newlyRead.at(-1)!.id, sendId: user.id, groupId, content: '' })
      for (const message of newlyRead) if (message.receipt) sendReceipt(groupId, message)
    }
  })
}
