import type { ChatMessage } from '@/api/im'
import { WS_CMD } from '@/common/commands'
import { MESSAGE_TYPE } from '@/common/enums'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { mustBeInGroup, peopleOfGroup } from './groups.ts'
import { chatOf, findMark, hasRead, postMessage, toMessage } from './messages.ts'
import type { Message } from './records.ts'
import type { User } from '../users/records.ts'
import { findBlocked, findFriendship } from '../contacts/friendCalls.ts'

type Kind = 'private' | 'group'

const maxMessageSize = 3000
/** A device without any message gets this many of each chat; the rest comes when it is read. */
const newestOfChat = 50

export function messageCalls(api: Api): void {
  const { world, hub } = api
  const messages = world.table('messages')
  const marks = world.table('readMarks')

  function addMessage(user: User, fields: Omit<Message, 'id' | 'sendId' | 'sendTime'>): ChatMessage {
    if (typeof fields.content !== 'string' || !fields.content) throw new Refusal('消息内容不能为空')
    if (fields.type === MESSAGE_TYPE.TEXT && fields.content.length > maxMessageSize) throw new Refusal(`消息不能超过${maxMessageSize}字`)
    // What is sent again after a lost answer is there already.
    const sent = fields.tmpId && messages.find(row => row.tmpId === fields.tmpId && row.sendId === user.id)
    if (sent) return toMessage(api, sent, user.id)
    const message = postMessage(api, { ...fields, sendId: user.id })
    return toMessage(api, message, user.id)
  }

  /** In a group someone sees what was said since they joined. */
  function findMessages(userId: number, kind: Kind): Message[] {
    if (kind === 'private') return messages.filter(({ groupId, sendId, recvId }) => !groupId && (sendId === userId || recvId === userId))
    const joined = new Map(world.table('groupMembers').filter(row => row.userId === userId && !row.quit).map(row => [row.groupId, row.id]))
    return messages.filter(({ groupId, id }) => !!groupId && joined.has(groupId) && id > joined.get(groupId)!)
  }

  function findMissed(userId: number, kind: Kind, minId: number): Message[] {
    const all = findMessages(userId, kind)
    if (minId) return all.filter(message => message.id > minId)
    const counts = new Map<string, number>()
    return all.reverse().filter((message) => {
      const chat = chatOf(message, userId)
      counts.set(chat, (counts.get(chat) ?? 0) + 1)
      return counts.get(chat)! <= newestOfChat
    }).reverse()
  }

  for (const kind of ['private', 'group'] as const) {
    const cmd = kind === 'group' ? WS_CMD.GROUP_MESSAGE : WS_CMD.PRIVATE_MESSAGE

    api.get(`/im/message/${kind}/pullOfflineMessage`, ({ user, query }) => {
      const setLoading = (isLoading: boolean) => hub.send(user.id, cmd, { type: MESSAGE_TYPE.LOADING, content: JSON.stringify(isLoading) })
      setLoading(true)
      for (const message of findMissed(user.id, kind, Number(query.minId) || 0)) hub.send(user.id, cmd, toMessage(api, message, user.id))
      // What was read on another device, or by the friend, while this one was away.
      for (const { userId, chat, upTo } of marks.all()) {
        const targetId = Number(chat.slice(1))
        if (chat.startsWith('g') !== (kind === 'group')) continue
        if (userId === user.id) {
          const target = kind === 'group' ? { groupId: targetId } : { recvId: targetId }
          hub.send(user.id, cmd, { type: MESSAGE_TYPE.READED, id: upTo, sendId: user.id, content: '', ...target })
        }
        else if (kind === 'private' && targetId === user.id) {
          hub.send(user.id, cmd, { type: MESSAGE_TYPE.RECEIPT, id: upTo, sendId: userId, recvId: user.id, content: '' })
        }
      }
      setLoading(false)
    })

    api.get(`/im/message/${kind}/history`, ({ user, query: { friendId, groupId, maxId, size } }) => {
      const chat = kind === 'group' ? `g${mustBeInGroup(api, user.id, Number(groupId)).groupId}` : `u${friendId}`
      return findMessages(user.id, kind)
        .filter(message => message.id < Number(maxId) && message.type !== MESSAGE_TYPE.RECALL && chatOf(message, user.id) === chat)
        .slice(-Math.min(Number(size) || 30, 100))
        .map(message => toMessage(api, message, user.id))
    })

    api.delete(`/im/message/${kind}/recall/:id`, ({ user, params }) => {
      const message = messages.get(params.id)
      if (!message || message.sendId !== user.id || !!message.groupId !== (kind === 'group')) throw new Refusal('消息不存在')
      if (Date.now() - message.sendTime > 2 * 60 * 1000) throw new Refusal('消息已发送超过2分钟，无法撤回')
      message.isRecalled = true
      const { recvId, groupId } = message
      postMessage(api, { type: MESSAGE_TYPE.RECALL, content: String(message.id), sendId: user.id, recvId, groupId })
    })
  }

  api.post('/im/message/private/send', ({ user, body: { recvId, type, content, tmpId } }) => {
    if (!findFriendship(api, user.id, recvId) || !findFriendship(api, Number(recvId), user.id)) throw new Refusal('对方不是您的好友，无法发送消息')
    if (findBlocked(api, Number(recvId), user.id)) throw new Refusal('对方已拒收您的消息')
    return addMessage(user, { recvId: Number(recvId), type: Number(type), content, tmpId })
  })

  api.post('/im/message/group/send', ({ user, body: { groupId, type, content, tmpId, atUserIds, receipt } }) => {
    mustBeInGroup(api, user.id, Number(groupId))
    return addMessage(user, { groupId: Number(groupId), type: Number(type), content, tmpId, atUserIds, receipt })
  })

  api.get('/im/message/group/getServerTimestamp', () => Date.now())

  /** Returns what was unread: after which message and up to which. */
  function readChat(userId: number, kind: Kind, chat: string) {
    const upTo = findMessages(userId, kind).findLast(message => chatOf(message, userId) === chat)?.id ?? 0
    const mark = findMark(api, userId, chat) ?? marks.add({ userId, chat, upTo: 0 })
    const after = mark.upTo
    if (after >= upTo) return
    mark.upTo = upTo
    return { after, upTo }
  }

  api.put('/im/message/private/readed', ({ user, query }) => {
    const friendId = Number(query.friendId)
    const unread = readChat(user.id, 'private', `u${friendId}`)
    if (!unread) return
    const frame = { id: unread.upTo, sendId: user.id, recvId: friendId, content: '' }
    hub.send(user.id, WS_CMD.PRIVATE_MESSAGE, { type: MESSAGE_TYPE.READED, ...frame })
    hub.send(friendId, WS_CMD.PRIVATE_MESSAGE, { type: MESSAGE_TYPE.RECEIPT, ...frame })
  })

  api.put('/im/message/group/readedByGroupIds', ({ user, body }) => {
    for (const groupId of body.groupIds as number[]) {
      mustBeInGroup(api, user.id, Number(groupId))
      const unread = readChat(user.id, 'group', `g${groupId}`)
      if (!unread) continue
      hub.send(user.id, WS_CMD.GROUP_MESSAGE, { type: MESSAGE_TYPE.READED, id: unread.upTo, sendId: user.id, groupId, content: '' })
      sendReceipts(groupId, unread.after, unread.upTo)
    }
  })

  /** Tells the senders who wanted to know how many have read their messages. */
  function sendReceipts(groupId: number, after: number, upTo: number) {
    const people = peopleOfGroup(api, groupId)
    for (const message of messages.filter(row => row.groupId === groupId && !!row.receipt && row.id > after && row.id <= upTo)) {
      const { id, sendId } = message
      const readedCount = people.filter(({ userId }) => userId !== sendId && hasRead(api, userId, message)).length
      const receiptOk = readedCount === people.length - 1
      hub.send(sendId, WS_CMD.GROUP_MESSAGE, { type: MESSAGE_TYPE.RECEIPT, id, groupId, sendId, content: '', readedCount, receiptOk })
    }
  }
}
