import type { z } from 'zod'
import { EVERYONE, messageClass, MessageType, RECALL_TIME, recallGroupMessage, recallPrivateMessage, sendGroupMessage, sendPrivateMessage } from '@/api/message'
import { findFriendship, hasBlocked } from '../contacts/friends.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { mustBeInGroup } from './members.ts'
import { postMessage, toMessage } from './messages.ts'
import { isTrueCard } from './owners.ts'
import type { Message } from './records.ts'
import { findTalkOfGroup } from './talks.ts'

const longestText = 3000

const measure = read.number(0, Number.MAX_SAFE_INTEGER)
const dimensions = { width: read.optional(measure), height: read.optional(measure) }
const mediaReaders: Record<number, z.ZodType> = {
  [MessageType.IMAGE]: read.object({ originUrl: read.url, thumbUrl: read.url, ...dimensions }),
  [MessageType.VIDEO]: read.object({ videoUrl: read.url, coverUrl: read.optional(read.url), duration: read.optional(measure), ...dimensions }),
  [MessageType.FILE]: read.object({ name: read.text(255), size: measure, url: read.url }),
  [MessageType.AUDIO]: read.object({ duration: measure, url: read.url }),
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  }
  catch {
    return undefined
  }
}

type Draft = Omit<Message, 'id' | 'sendTime'>

/** People send texts, media and true cards. All other types steer the receivers' apps, and only the back end may send those. */
function mustBeSendable(api: Api, { type, content, sendId, groupId }: Draft) {
  if (!content) throw new Refusal('消息内容不能为空')
  if (type === MessageType.TEXT) {
    if (content.length > longestText) throw new Refusal(`消息不能超过${longestText}字`)
  }
  else if (groupId && messageClass.isCardGroup(type)) {
    if (!isTrueCard(api, type, parseJson(content), { userId: sendId, groupId })) throw new Refusal('卡片内容与该频道的记录不符')
  }
  else if (!mediaReaders[type]?.safeParse(parseJson(content)).success) {
    throw new Refusal('不支持发送该类消息')
  }
}

/** Sending a message, and taking it back. */
export function sendCalls(api: Api): void {
  const messages = api.world.table('messages')
  const messageReaders = { type: read.integer(), content: read.text(20_000), tmpId: read.optional(read.text(100)) }

  function send(draft: Draft) {
    const { tmpId, sendId } = draft
    // The app sends a message again when the answer was lost, and it must be stored only once.
    const earlier = tmpId && messages.find(row => row.tmpId === tmpId && row.sendId === sendId)
    if (earlier) return toMessage(api, earlier, sendId)
    mustBeSendable(api, draft)
    return toMessage(api, postMessage(api, draft), sendId)
  }

  function mustReach(sendId: number, recvId: number) {
    if (api.world.table('users').get(recvId)?.deleted) throw new Refusal('对方已注销账号，无法接收消息')
    if (hasBlocked(api, recvId, sendId)) throw new Refusal('对方已拒收您的消息')
  }

  api.answer(sendPrivateMessage, { ...messageReaders, recvId: read.id }, (user, message) => {
    mustReach(user.id, message.recvId)
    if (!findFriendship(api, user.id, message.recvId)) throw new Refusal('对方不是您的好友，无法发送消息')
    return send({ ...message, sendId: user.id })
  })

  api.answer(sendGroupMessage, {
    ...messageReaders,
    groupId: read.id,
    atUserIds: read.optional(read.list(read.integer(EVERYONE))),
    receipt: read.optional(read.boolean),
  }, (user, message) => {
    mustBeInGroup(api, user.id, message.groupId)
    const talk = findTalkOfGroup(api, message.groupId)
    if (talk) mustReach(user.id, user.id === talk.askerId ? talk.publisherId : talk.askerId)
    return send({ ...message, sendId: user.id })
  })

  for (const recall of [recallPrivateMessage, recallGroupMessage]) {
    api.answer(recall, { id: read.id }, (user, { id }) => {
      const message = messages.get(id)
      if (message?.sendId !== user.id || message.type === MessageType.RECALL) throw new Refusal('消息不存在')
      const { recvId, groupId } = message
      if (groupId) mustBeInGroup(api, user.id, groupId)
      if (message.isRecalled) return
      if (Date.now() - message.sendTime > RECALL_TIME) throw new Refusal('消息已发送超过2分钟，无法撤回')
      message.isRecalled = true
      postMessage(api, { type: MessageType.RECALL, content: String(id), sendId: user.id, recvId, groupId })
    })
  }
}
