import { TalkSide, type BusinessTalk } from '@/api/talk'
import type { Id } from '@/common/call'
import type { Chat } from './chat'
import type { TalkChat } from './industryStore'

/** The business talks that have a chat, in the order of the chats. `proInvateType` is the `TalkSide` that views them. */
export function joinTalksWithChats(list: BusinessTalk[], chats: Chat[], proInvateType?: number): TalkChat[] {
  const talks = new Map(list.map(talk => [String(talk.id), talk]))
  return chats.flatMap((chat) => {
    const talk = talks.get(String(chat.targetId))
    if (!talk) return []
    const { type, targetId, lastSendTime, messages, sendNickName, lastContent, isDnd, unreadCount, atMe, atAll } = chat
    let { showImg } = talk as TalkChat
    if (proInvateType === TalkSide.PUBLISHER) showImg = talk.inviteHeaderImg
    if (proInvateType === TalkSide.RESPONDER) showImg = talk.replyHeaderImg
    return Object.assign(talk, {
      type,
      targetId,
      lastSendTime: Number(lastSendTime),
      messages,
      sendNickName,
      lastContent,
      isDnd,
      unreadCount,
      atMe,
      atAll,
      proInvateType,
      showImg,
    })
  })
}

/** Merges each entry with the fields of its chat. */
export function addChatData<Item extends { id: Id }>(chats: Chat[], list: Item[]): (Item & Partial<Chat>)[] {
  const byTarget = new Map(chats.map(chat => [String(chat.targetId), chat]))
  return list.map(item => ({ ...item, ...byTarget.get(String(item.id)) }))
}
