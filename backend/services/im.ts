/*
 * Runs the chats: private and group messages, read marks, friends and their requests, blocking,
 * presence and uploaded files. A sent message is checked by its route, stored by addMessage and
 * pushed by deliver to each receiver as that person sees it, while a device that was away pulls
 * whatever has a higher id than it knows. Whether something is read is not kept on the message but
 * follows from one mark per person and chat, so message ids have to grow in the order of sending.
 * Rows are changed in place, and the hub then tells the devices concerned.
 */
import { randomUUID } from 'node:crypto'
import { createWriteStream, mkdirSync } from 'node:fs'
import { extname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import files from '@fastify/static'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import type { ChatGroup, ChatMessage, Friend, FriendRequest } from '../../src/api/im.ts'
import { enums, MESSAGE_TYPE } from '../../src/common/enums.ts'
import { WS_CMD } from '../../src/common/commands.ts'
import { formatTime, Refusal } from '../answers.ts'
import type { Api } from '../api.ts'
import { findGroupChannel } from '../groupChannel.ts'
import type { Row } from '../world.ts'
import { sendNotice } from './system.ts'
import type { User } from './user.ts'

/**
 * With a groupId it belongs to that group, otherwise to the pair of sendId and recvId; chatOf,
 * deliver and isFor all branch on this.
 */
export interface Message extends Row {
  type: number
  content: string
  sendId: number
  recvId?: number
  groupId?: number
  sendTime: number
  /**
   * Set by the sending device. Together with sendId it lets addMessage recognise a repeated send.
   */
  tmpId?: string
  atUserIds?: number[]
  receipt?: boolean
  /**
   * The content stays in the row after a recall; toMessage blanks it for every viewer.
   */
  isRecalled?: boolean
}
/** Two rows a friendship: each side keeps its own remark. */
export interface Friendship extends Row { userId: number, friendId: number, remark: string }
export interface Group extends Row { name: string, headImageThumb: string, topMessageId?: number, bizType?: number, bizId?: number, industryId?: number }
/**
 * A person has one row per group, also after leaving. joinedAt limits which messages they get to
 * see.
 */
export interface GroupMember extends Row { groupId: number, userId: number, isManager: boolean, quit: boolean, joinedAt: number, isDnd?: boolean }
/** Up to which message someone has read a chat: "u12" with a person, "g7" in a group. */
interface ReadMark extends Row { userId: number, chat: string, upTo: number }
interface Blocked extends Row { userId: number, blockedId: number }

/** Puts someone into a group, and tells their devices of it. */
export function enterGroup({ world, hub }: Pick<Api, 'world' | 'hub'>, userId: number, { id, name, headImageThumb }: Group, isManager = false): void {
  const members = world.table<GroupMember>('groupMembers')
  const member = members.find(row => row.groupId === id && row.userId === userId)
  // Someone already present gets no second event, so calling this again for the same person
  // changes nothing.
  if (member && !member.quit) return
  // The revived row keeps its earlier joinedAt and isManager; the isManager argument counts only
  // for a new row.
  if (member) member.quit = false
  else members.add({ groupId: id, userId, isManager, quit: false, joinedAt: Date.now() })
  const content = JSON.stringify({ id, name, showGroupName: name, headImageThumb, quit: false, channel: findGroupChannel({ world }, id) })
  hub.send(userId, WS_CMD.GROUP_MESSAGE, { type: MESSAGE_TYPE.GROUP_NEW, groupId: id, sendId: userId, content })
}

const { SENDED, RECALL, READED } = enums.MESSAGE_STATUS
const { PENDING, APPROVED, REJECTE } = enums.REQUEST_STATUS
/**
 * A request holds this status after its receiver has blocked the sender; cancelBlocking takes it
 * back to PENDING.
 */
const BLOCKED = 6
const maxMessageSize = 3000
/** A device without any message gets this many of each chat; the rest comes when it is read. */
const newestOfChat = 50

export function imService(api: Api, server: FastifyInstance): void {
  const { world, hub } = api
  const users = world.table<User>('users')
  const messages = world.table<Message>('messages')
  const friendships = world.table<Friendship>('friendships')
  const requests = world.table<FriendRequest>('friendRequests')
  const groups = world.table<Group>('groups')
  const members = world.table<GroupMember>('groupMembers')
  const marks = world.table<ReadMark>('readMarks')
  const blocked = world.table<Blocked>('blocked')

  /* Who knows whom */

  const findFriendship = (userId: number, friendId: unknown) =>
    friendships.find(row => row.userId === userId && row.friendId === Number(friendId))
  // Gives the row rather than a boolean, because two routes remove it by its id. The first
  // argument is the one who blocks, so the order of the two matters.
  const isBlocked = (userId: number, blockedId: unknown) =>
    blocked.find(row => row.userId === userId && row.blockedId === Number(blockedId))
  const membersOf = (groupId: unknown) => members.filter(row => row.groupId === Number(groupId) && !row.quit)

  // Needs the friend's user row to exist. Presence is not split by kind of device: onlineApp
  // repeats online, and onlineWeb stays false.
  function toFriend({ friendId, remark }: Friendship): Friend {
    const { id, nickName, headImageUrl } = users.get(friendId)!
    const online = hub.isOnline(id)
    const showNickName = remark || nickName
    return { id, nickName, remarkNickName: remark, showNickName, headImage: headImageUrl, online, onlineApp: online, onlineWeb: false, deleted: false }
  }

  // Needs the member row as well, since isDnd and quit belong to the person and the pinned message
  // is rendered for that viewer.
  const toGroup = ({ id, name, headImageThumb, topMessageId }: Group, { userId, isDnd, quit }: GroupMember): ChatGroup => ({
    id,
    name,
    showGroupName: name,
    headImageThumb,
    isDnd: !!isDnd,
    quit,
    topMessage: topMessageId ? toMessage(messages.get(topMessageId)!, userId) : null,
    channel: findGroupChannel(api, id),
  })

  // Doubles as the access check of the group routes; some of them call it only for its refusal.
  function memberOf(user: User, groupId: unknown): GroupMember {
    const member = membersOf(groupId).find(row => row.userId === user.id)
    if (!member) throw new Refusal('您不在该群聊中')
    return member
  }

  /* Messages */

  const chatOf = (message: Message, userId: number) =>
    message.groupId ? `g${message.groupId}` : `u${message.sendId === userId ? message.recvId : message.sendId}`
  // The chat key is written from the reader's side: between persons 12 and 7 the chat is "u7" for
  // 12 and "u12" for 7, so each side has a mark of its own.
  const findMark = (userId: number, chat: string) => marks.find(row => row.userId === userId && row.chat === chat)

  /** A message as one person sees it. */
  function toMessage(message: Message, viewerId: number): ChatMessage {
    // The flag is taken out because devices learn of a recall from the status instead.
    const { isRecalled, ...fields } = message
    const sender = users.get(message.sendId)
    // For one's own private message the question is whether the other person has read it, so their
    // mark is used; otherwise the viewer's own. When 12 looks at message 40 sent to 7, the reader
    // is 7, the chat is "u12", and a mark with upTo 45 makes it read.
    const readerId = message.recvId && message.sendId === viewerId ? message.recvId : viewerId
    // One comparison of ids covers everything earlier in the chat. Without a mark the limit is 0,
    // so nothing counts as read.
    const isRead = (findMark(readerId, chatOf(message, readerId))?.upTo ?? 0) >= message.id
    // A recall outranks the read state. The viewer's own group messages stay SENDED, since the
    // mark used for them is the viewer's and tells nothing about the other members; sendReceipts
    // reports those.
    return {
      ...fields,
      content: isRecalled ? '' : message.content,
      sendNickName: sender?.realName || sender?.nickName,
      sendHeadImage: sender?.headImageUrl,
      status: isRecalled ? RECALL : isRead && !(message.groupId && message.sendId === viewerId) ? READED : SENDED,
    }
  }

  /** The sender's own devices get it too. */
  function deliver(message: Message) {
    const receivers = message.groupId ? membersOf(message.groupId).map(member => member.userId) : [message.recvId!, message.sendId]
    // The set keeps a person who appears twice from getting the message twice. It is rendered anew
    // for each receiver because the status depends on who looks.
    for (const userId of new Set(receivers)) {
      hub.send(userId, message.groupId ? WS_CMD.GROUP_MESSAGE : WS_CMD.PRIVATE_MESSAGE, toMessage(message, userId))
    }
  }

  // Checks only the content. Whether the user may write to this chat has to be settled by the
  // caller beforehand.
  function addMessage(user: User, fields: Omit<Message, 'id' | 'sendId' | 'sendTime'>): ChatMessage {
    if (typeof fields.content !== 'string' || !fields.content) throw new Refusal('消息内容不能为空')
    // The limit holds for text alone; content of other types may be longer.
    if (fields.type === MESSAGE_TYPE.TEXT && fields.content.length > maxMessageSize) throw new Refusal(`消息不能超过${maxMessageSize}字`)
    // What is sent again after a lost answer is there already.
    const sent = fields.tmpId && messages.find(row => row.tmpId === fields.tmpId && row.sendId === user.id)
    // Returns the stored message with its first id and skips deliver, so the receivers do not see
    // a repeat.
    if (sent) return toMessage(sent, user.id)
    // The time is the server's. The recall deadline and the comparison with joinedAt both rely on
    // it.
    const message = messages.add({ ...fields, sendId: user.id, sendTime: Date.now() })
    deliver(message)
    return toMessage(message, user.id)
  }

  // Builds the map of joined groups once and returns a test that can run over all messages. A
  // group message counts from the moment of joining: with joinedAt 1000, one sent at 999 is hidden
  // and one sent at 1000 is shown. Groups the person has left are not in the map, so their
  // messages disappear entirely.
  const isFor = (userId: number, kind: 'private' | 'group') => {
    const joined = new Map(members.filter(row => row.userId === userId && !row.quit).map(row => [row.groupId, row.joinedAt]))
    return (message: Message) => kind === 'group'
      ? !!message.groupId && joined.has(message.groupId) && message.sendTime >= joined.get(message.groupId)!
      : !message.groupId && (message.sendId === userId || message.recvId === userId)
  }

  function findMissed(userId: number, kind: 'private' | 'group', minId: number): Message[] {
    const all = messages.filter(isFor(userId, kind))
    // A device that knows some messages gets everything newer, without a limit per chat. A minId
    // of 0 means that it has none.
    if (minId) return all.filter(message => message.id > minId)
    const counts = new Map<string, number>()
    // Walking from the newest message back makes the count favour recent ones, and the second
    // reverse restores ascending order. Of 120 messages in a chat, numbers 71 to 120 are kept.
    return all.reverse().filter((message) => {
      const chat = chatOf(message, userId)
      counts.set(chat, (counts.get(chat) ?? 0) + 1)
      return counts.get(chat)! <= newestOfChat
    }).reverse()
  }

  for (const kind of ['private', 'group'] as const) {
    const cmd = kind === 'group' ? WS_CMD.GROUP_MESSAGE : WS_CMD.PRIVATE_MESSAGE

    // What was missed travels over the hub, not in the HTTP answer: LOADING on, the messages from
    // old to new, the read marks, LOADING off. The marks come last so that the messages they refer
    // to have been sent before them.
    api.get(`/im/message/${kind}/pullOfflineMessage`, ({ user, query }) => {
      const setLoading = (isLoading: boolean) => hub.send(user.id, cmd, { type: MESSAGE_TYPE.LOADING, content: JSON.stringify(isLoading) })
      setLoading(true)
      for (const message of findMissed(user.id, kind, Number(query.minId) || 0)) hub.send(user.id, cmd, toMessage(message, user.id))
      // What was read on another device, or by the friend, while this one was away.
      for (const { userId, chat, upTo } of marks.all()) {
        // Drops the letter of the key: "g7" gives 7.
        const targetId = Number(chat.slice(1))
        if (chat.startsWith('g') !== (kind === 'group')) continue
        // One's own mark goes out as READED. A friend's mark is of interest when it concerns the
        // chat with this user: the mark of 7 on "u12" reaches 12 as a RECEIPT. Other people's
        // marks on group chats are left out here.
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

    // Pages backwards: the result is the newest messages below maxId, oldest first, 30 unless a
    // size is given and at most 100. Without a maxId the comparison is with NaN, so the page is
    // empty.
    api.get(`/im/message/${kind}/history`, ({ user, query: { friendId, groupId, maxId, size } }) => {
      // A private chat needs no check of its own, because isFor lets through only messages the
      // user sent or received.
      const chat = kind === 'group' ? `g${memberOf(user, groupId).groupId}` : `u${friendId}`
      return messages.filter(isFor(user.id, kind))
        .filter(message => message.id < Number(maxId) && message.type !== MESSAGE_TYPE.RECALL && chatOf(message, user.id) === chat)
        .slice(-Math.min(Number(size) || 30, 100))
        .map(message => toMessage(message, user.id))
    })

    api.delete(`/im/message/${kind}/recall/:id`, ({ user, params }) => {
      const message = messages.get(params.id)
      // A missing message, somebody else's and one of the other kind all get the same answer.
      if (!message || message.sendId !== user.id || !!message.groupId !== (kind === 'group')) throw new Refusal('消息不存在')
      if (Date.now() - message.sendTime > 2 * 60 * 1000) throw new Refusal('消息已发送超过2分钟，无法撤回')
      message.isRecalled = true
      const { recvId, groupId } = message
      // The recall is itself stored as a message whose content is the id of the recalled one.
      // Having a newer id, it also reaches devices that were away through findMissed, while the
      // history leaves it out.
      deliver(messages.add({ type: MESSAGE_TYPE.RECALL, content: String(message.id), sendId: user.id, recvId, groupId, sendTime: Date.now() }))
    })
  }

  api.post('/im/message/private/send', ({ user, body: { recvId, type, content, tmpId } }) => {
    // Both rows of the friendship must be there, the sender's and the receiver's.
    if (!findFriendship(user.id, recvId) || !findFriendship(Number(recvId), user.id)) throw new Refusal('对方不是您的好友，无法发送消息')
    // Only a block set by the receiver stops the message; one set by the sender against the
    // receiver is not looked at.
    if (isBlocked(Number(recvId), user.id)) throw new Refusal('对方已拒收您的消息')
    return addMessage(user, { recvId: Number(recvId), type: Number(type), content, tmpId })
  })

  api.post('/im/message/group/send', ({ user, body: { groupId, type, content, tmpId, atUserIds, receipt } }) => {
    memberOf(user, groupId)
    return addMessage(user, { groupId: Number(groupId), type: Number(type), content, tmpId, atUserIds, receipt })
  })

  api.get('/im/message/group/getServerTimestamp', () => Date.now())

  /** Returns whether something was unread. */
  function markRead(userId: number, chat: string, upTo: number) {
    // A first visit creates the mark at 0, so an empty chat still ends in false below.
    const mark = findMark(userId, chat) ?? marks.add({ userId, chat, upTo: 0 })
    // Marks only move forward. A false result tells the callers that there is nothing to announce.
    if (mark.upTo >= upTo) return false
    mark.upTo = upTo
    return true
  }

  // Gives 0 for a chat without messages. The reader's own messages and stored recalls count too,
  // so the mark may land on one of those.
  const lastIdOf = (userId: number, kind: 'private' | 'group', chat: string) =>
    messages.filter(isFor(userId, kind)).findLast(message => chatOf(message, userId) === chat)?.id ?? 0

  api.put('/im/message/private/readed', ({ user, query }) => {
    const friendId = Number(query.friendId)
    const upTo = lastIdOf(user.id, 'private', `u${friendId}`)
    if (!markRead(user.id, `u${friendId}`, upTo)) return
    // The reader's own devices get READED and the friend gets RECEIPT, both with the same id as
    // the limit.
    hub.send(user.id, WS_CMD.PRIVATE_MESSAGE, { type: MESSAGE_TYPE.READED, id: upTo, sendId: user.id, recvId: friendId, content: '' })
    hub.send(friendId, WS_CMD.PRIVATE_MESSAGE, { type: MESSAGE_TYPE.RECEIPT, id: upTo, sendId: user.id, recvId: friendId, content: '' })
  })

  api.put('/im/message/group/readedByGroupIds', ({ user, body }) => {
    for (const groupId of body.groupIds as number[]) {
      memberOf(user, groupId)
      // Has to be taken before markRead overwrites it. If it was 40 and upTo is 45, sendReceipts
      // looks only at messages 41 to 45.
      const before = findMark(user.id, `g${groupId}`)?.upTo ?? 0
      const upTo = lastIdOf(user.id, 'group', `g${groupId}`)
      if (!markRead(user.id, `g${groupId}`, upTo)) continue
      hub.send(user.id, WS_CMD.GROUP_MESSAGE, { type: MESSAGE_TYPE.READED, id: upTo, sendId: user.id, groupId, content: '' })
      sendReceipts(groupId, before, upTo)
    }
  })

  /** Tells the senders who wanted to know how many have read their messages. */
  function sendReceipts(groupId: number, after: number, upTo: number) {
    // Holds the present members, the sender among them.
    const others = membersOf(groupId)
    for (const message of messages.filter(row => row.groupId === groupId && !!row.receipt && row.id > after && row.id <= upTo)) {
      // Readers are counted afresh from the marks each time, so repeating a receipt does not
      // inflate the number. A sender who is present is left out here and by the minus one in
      // receiptOk: in a group of five, four readers make it true.
      const readers = others.filter(({ userId }) => userId !== message.sendId && (findMark(userId, `g${groupId}`)?.upTo ?? 0) >= message.id)
      hub.send(message.sendId, WS_CMD.GROUP_MESSAGE, {
        type: MESSAGE_TYPE.RECEIPT,
        id: message.id,
        groupId,
        sendId: message.sendId,
        content: '',
        readedCount: readers.length,
        receiptOk: readers.length === others.length - 1,
      })
    }
  }

  /* Friends */

  api.get('/im/friend/list', ({ user }) => friendships.filter(row => row.userId === user.id).map(toFriend))
  // Groups the user has left are listed as well, with quit set.
  api.get('/im/group/list', ({ user }) => members.filter(row => row.userId === user.id).map(member => toGroup(groups.get(member.groupId)!, member)))
  api.get('/im/group/members/:id', ({ user, params }) => {
    memberOf(user, params.id)
    // Asking requires being present, but the answer also names those who have left, marked by
    // quit.
    return members.filter(row => row.groupId === Number(params.id)).map(({ userId, isManager, quit }) => {
      const { realName, nickName, headImageUrl } = users.get(userId)!
      return { userId, showNickName: realName || nickName, headImage: headImageUrl, isManager, quit }
    })
  })
  api.get('/im/group/find/:id', ({ user, params }) => {
    const member = memberOf(user, params.id)
    return toGroup(groups.get(member.groupId)!, member)
  })
  api.get('/im/system/config', () => ({ webrtc: {}, registration: { mode: ['phone'] } }))

  // Adds whichever of the two rows is missing and leaves an existing one with its remark. Each
  // side is then sent the friend as seen from that side.
  function befriend(a: number, b: number) {
    for (const [userId, friendId] of [[a, b], [b, a]] as const) {
      const friendship = findFriendship(userId, friendId) ?? friendships.add({ userId, friendId, remark: '' })
      const content = JSON.stringify(toFriend(friendship))
      hub.send(userId, WS_CMD.PRIVATE_MESSAGE, { type: MESSAGE_TYPE.FRIEND_NEW, sendId: friendId, recvId: userId, content })
    }
  }

  const tellRequest = (userId: number, type: number, request: FriendRequest) =>
    hub.send(userId, WS_CMD.PRIVATE_MESSAGE, { type, sendId: request.sendId, recvId: request.recvId, content: JSON.stringify(request) })

  api.post('/im/friend/request/apply', ({ user, body: { friendId, remark = '' } }) => {
    const friend = users.get(friendId)
    if (!friend || friend.deleted) throw new Refusal('用户不存在')
    if (friend.id === user.id) throw new Refusal('不能添加自己为好友')
    if (findFriendship(user.id, friend.id)) throw new Refusal('对方已是您的好友')
    if (isBlocked(friend.id, user.id)) throw new Refusal('对方拒绝添加好友')
    // An unapproved request to the same person is used again, so asking once more after a
    // rejection reopens that row instead of adding another.
    const earlier = requests.find(row => row.sendId === user.id && row.recvId === friend.id && row.status !== APPROVED)
    const request = earlier ?? requests.add({
      sendId: user.id,
      sendNickName: user.nickName,
      sendHeadImage: user.headImageUrl,
      recvId: friend.id,
      recvNickName: friend.nickName,
      recvHeadImage: friend.headImageUrl,
      remark: '',
      applyTime: '',
      status: PENDING,
    })
    // Applies to new and reused rows alike, which is why a new one can start with an empty remark
    // and applyTime.
    Object.assign(request, { status: PENDING, remark: String(remark).slice(0, 30), applyTime: formatTime(Date.now()).slice(0, 16) })
    // Whoever has been asked by that person already has said yes by asking.
    const crossed = requests.find(row => row.sendId === friend.id && row.recvId === user.id && row.status === PENDING)
    // Both requests end up APPROVED, so neither can be answered later. No notice goes out in this
    // case; befriend informs both sides.
    if (crossed) {
      request.status = crossed.status = APPROVED
      befriend(user.id, friend.id)
    }
    else {
      tellRequest(friend.id, MESSAGE_TYPE.FRIEND_REQ_APPLY, request)
      const content = `${user.nickName}申请成为您的好友`
      sendNotice(api, { userId: friend.id, category: 'HYGX', templateType: 'SHHYS', title: '好友申请', content, businessGroup: request.id })
    }
    return request
  })

  api.post('/im/friend/request/page', ({ user, body: { isReceive, current = 1, size = 10 } }) => {
    // The sort is stable, so reversing first puts the later added request on top when two share
    // the same applyTime.
    const rows = requests.filter(row => (isReceive ? row.recvId : row.sendId) === user.id).reverse().sort((a, b) => b.applyTime.localeCompare(a.applyTime))
    // Pages count from 1: current 2 with size 10 gives the rows at index 10 to 19.
    return { data: rows.slice((current - 1) * size, current * size), totalCount: rows.length }
  })

  // The common guard of the four answers: only the receiver may give one, and only while the
  // request has the expected status. An unknown id fails the same test, and so does a second
  // answer.
  function answerRequest(user: User, id: unknown, status: number, before: number = PENDING): FriendRequest {
    const request = requests.get(id)
    if (request?.recvId !== user.id || request.status !== before) throw new Refusal('该请求已被处理或撤销')
    request.status = status
    return request
  }

  api.post('/im/friend/request/approve', ({ user, query }) => {
    const request = answerRequest(user, query.id, APPROVED)
    // The receiver is told too, which keeps their other devices in step.
    for (const userId of [request.sendId, request.recvId]) tellRequest(userId, MESSAGE_TYPE.FRIEND_REQ_APPROVE, request)
    befriend(request.sendId, request.recvId)
  })
  api.post('/im/friend/request/reject', ({ user, query }) => {
    const request = answerRequest(user, query.id, REJECTE)
    for (const userId of [request.sendId, request.recvId]) tellRequest(userId, MESSAGE_TYPE.FRIEND_REQ_REJECT, request)
  })
  api.post('/im/friend/request/blocking', ({ user, query }) => {
    const { sendId } = answerRequest(user, query.id, BLOCKED)
    // One row per pair is kept, so removing a single row lifts the block.
    if (!isBlocked(user.id, sendId)) blocked.add({ userId: user.id, blockedId: sendId })
  })
  api.post('/im/friend/request/cancelBlocking', ({ user, query }) => {
    // Runs the other way round: the request must be BLOCKED and becomes PENDING, so it can then be
    // approved or rejected.
    const { sendId } = answerRequest(user, query.id, PENDING, BLOCKED)
    const row = isBlocked(user.id, sendId)
    // The row may be gone already if the block was lifted through the blacklist route.
    if (row) blocked.remove(row.id)
  })

  api.delete('/im/friend/delete/:id', ({ user, params }) => {
    const friendId = Number(params.id)
    // Either row may be missing, so each is looked up and removed on its own.
    for (const row of [findFriendship(user.id, friendId), findFriendship(friendId, user.id)]) if (row) friendships.remove(row.id)
    for (const userId of [user.id, friendId]) {
      hub.send(userId, WS_CMD.PRIVATE_MESSAGE, { type: MESSAGE_TYPE.FRIEND_DEL, sendId: user.id, recvId: friendId, content: '' })
    }
  })

  api.put('/im/friend/update/remark', ({ user, body: { friendId, remarkNickName = '' } }) => {
    const friendship = findFriendship(user.id, friendId)
    if (!friendship) throw new Refusal('对方不是您的好友')
    // An empty remark is allowed and makes toFriend show the nickname again.
    friendship.remark = String(remarkNickName).trim().slice(0, 30)
    return toFriend(friendship)
  })

  hub.onPresence((userId, isOnline) => {
    // Searches by friendId, so the rows found belong to the people who have this person as a
    // friend, and those are told.
    for (const { userId: friendId } of friendships.filter(row => row.friendId === userId)) {
      hub.send(friendId, WS_CMD.PRIVATE_MESSAGE, {
        type: MESSAGE_TYPE.FRIEND_ONLINE,
        sendId: userId,
        recvId: friendId,
        content: JSON.stringify({ userId, online: isOnline, onlineApp: isOnline }),
      })
    }
  })

  api.post('/im/blacklist/add', ({ user, query }) => {
    if (!isBlocked(user.id, query.userId)) blocked.add({ userId: user.id, blockedId: Number(query.userId) })
  })
  api.delete('/im/blacklist/remove', ({ user, query }) => {
    const row = isBlocked(user.id, query.userId)
    if (row) blocked.remove(row.id)
  })

  api.get('/im/user/find/:id', ({ user, params }) => {
    const found = users.get(params.id)
    if (!found) throw new Refusal('用户不存在')
    const { id, nickName, headImageUrl, did } = found
    return { id, nickName, did, headImage: headImageUrl, headImageThumb: headImageUrl, isInBlacklist: !!isBlocked(user.id, id) }
  })
  api.get('/im/user/search', ({ query }) => {
    const word = String(query.name ?? '').trim()
    // Part of a nickname is enough, but a phone number must match in full. An empty word finds
    // nobody instead of everybody.
    const found = word ? users.filter(row => !row.deleted && (row.nickName.includes(word) || row.phoneNo === word)) : []
    // The phone number is returned only where the searcher typed exactly that number; otherwise
    // the field is empty.
    return found.slice(0, 50).map(({ id, nickName, headImageUrl, isBanned, phoneNo }) =>
      ({ id, nickName, headImage: headImageUrl, online: hub.isOnline(id), status: 0, isBanned, userName: nickName, phone: phoneNo === word ? phoneNo : '' }))
  })

  api.post('/im/user/reportCid', () => {})
  api.delete('/im/user/removeCid', () => {})
  api.get('/im/webrtc/group/info', () => ({ isChating: false, userInfos: [] }))
  api.get('/im/webrtc/private/info', () => ({ isChating: false }))

  /* Files */

  const folder = join(process.cwd(), '.data', 'files')

  async function keepFile(request: FastifyRequest): Promise<string> {
    const file = await request.file()
    if (!file) throw new Refusal('没有收到文件')
    // The random part keeps uploads with equal names apart. Of the original name only the
    // extension survives, in lower case and without anything but dots and word characters:
    // "Photo.JPG" ends in ".jpg".
    const name = `${randomUUID()}${extname(file.filename).toLowerCase().replace(/[^.\w]/g, '')}`
    // Waits until the whole file is written, so the address returned below does not point to a
    // half-stored one. A failing stream rejects here and no address is given.
    await pipeline(file.file, createWriteStream(join(folder, name)))
    // Uses the host the request came in on, so the address leads back the way the device reached
    // the server.
    return `${request.protocol}://${request.headers.host}/files/${name}`
  }

  api.post('/im/file/upload', ({ request }) => keepFile(request))
  api.post('/im/image/upload', async ({ request }) => {
    const originUrl = await keepFile(request)
    return { originUrl, thumbUrl: originUrl }
  })
  api.post('/im/video/upload', async ({ request }) => ({ videoUrl: await keepFile(request), coverUrl: '' }))

  // Has to happen before the first upload, since createWriteStream does not create folders. With
  // recursive set, an existing folder is no error.
  mkdirSync(folder, { recursive: true })
  // The plugin adds methods to the reply by default, which can be done only once per server;
  // h5Service registers it too, hence decorateReply is off here.
  void server.register(files, {
    root: folder,
    prefix: '/files/',
    decorateReply: false,
    setHeaders(reply, path) {
      // Makes browsers keep to the declared content type instead of guessing one from the bytes.
      reply.header('x-content-type-options', 'nosniff')
      // Anything else is only ever saved: an uploaded page must not run here.
      if (!/\.(png|jpe?g|gif|webp|mp4|webm|mp3|pdf)$/.test(path)) reply.header('content-type', 'application/octet-stream')
    },
  })
}
