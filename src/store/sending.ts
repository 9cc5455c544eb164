import {
  type AudioContent,
  type ChatMessage,
  type FileContent,
  type ImageContent,
  MessageStatus,
  MessageType,
  sendGroupMessage,
  sendPrivateMessage,
  type VideoContent,
} from '@/api/message'
import { tellRefusal } from '@/common/failures'
import { getUserId } from '@/common/login'
import { upload } from '@/common/upload'
import { keyOf, type ChatKey } from './chat'
import type { ArchivedMessage } from './chatArchive'
import { chatStore, outbox } from './chatStore'
import type { UnsentMessage } from './outbox'
import { readMessage } from './readMessage'
import { userStore } from './userStore'

export type MediaType = typeof MessageType['IMAGE' | 'VIDEO' | 'FILE' | 'AUDIO']
export type MessageDraft = Pick<ArchivedMessage, 'type' | 'content' | 'file' | 'atUserIds' | 'receipt'>

export const unsentOf = (chat: ChatKey): UnsentMessage[] => outbox.ofChat(keyOf(chat))
export const isOnItsWay = ({ id, tmpId }: ArchivedMessage): boolean => !id && outbox.sending.has(tmpId!)
export const hasFailed = (message: ArchivedMessage): boolean => !message.id && !isOnItsWay(message)

/** Uploads the file of a message and returns the content that names it. */
async function toContent({ type, content, file }: UnsentMessage): Promise<string> {
  if (!file) return content
  const measures = JSON.parse(content)
  switch (type) {
    case MessageType.IMAGE: return JSON.stringify({ ...measures, ...await upload('image', file) } satisfies ImageContent)
    case MessageType.VIDEO: return JSON.stringify({ ...measures, ...await upload('video', file) } satisfies VideoContent)
    case MessageType.AUDIO: return JSON.stringify({ ...measures, url: await upload('file', file) } satisfies AudioContent)
    default: return JSON.stringify({ name: file.name, size: file.size, url: await upload('file', file) } satisfies FileContent)
  }
}

/** Shows a message in its chat at once and sends it. Sending goes on when the chat's page is left. It resolves with the stored message, or with nothing after a failure. */
export function sendToChat(chat: ChatKey, draft: MessageDraft): Promise<ChatMessage | undefined> {
  const { id, nickName, headImageUrl } = userStore.userInfo
  // Unsent messages are ordered by their time, so two that are written in the same millisecond must differ in it.
  const sendTime = Math.max(Date.now(), (unsentOf(chat).at(-1)?.sendTime ?? 0) + 1)
  const unsent: UnsentMessage = {
    ...draft,
    chat: keyOf(chat),
    id: 0,
    order: Infinity,
    tmpId: `${id}-${Date.now()}-${Math.random().toString(36).slice(2)}`,
    sendId: id!,
    sendNickName: nickName,
    sendHeadImage: headImageUrl,
    sendTime,
    selfSend: true,
    status: MessageStatus.UNSENT,
  }
  outbox.add(unsent)
  chatStore.putFirst(chat)
  return deliver(chat, unsent)
}

const SIGNED_OUT = 'The writer has signed out.'

/** Also resends a failed message: the back end stores it only once, however often it arrives. */
export async function deliver(chat: ChatKey, unsent: UnsentMessage): Promise<ChatMessage | undefined> {
  const { type, tmpId, atUserIds, receipt } = unsent
  const userId = getUserId()
  if (outbox.sending.has(tmpId)) return
  outbox.sending.add(tmpId)
  try {
    const answer = await outbox.inTurn(unsent, async () => {
      // While the message waited for its turn, somebody else may have signed in on the phone.
      if (getUserId() !== userId) throw SIGNED_OUT
      // Files that went up at once would hold back one another, and all other calls.
      const message = { type, tmpId, content: await toContent(unsent) }
      const targetId = Number(chat.targetId)
      return chat.type === 'PRIVATE'
        ? sendPrivateMessage({ ...message, recvId: targetId })
        : sendGroupMessage({ ...message, groupId: targetId, atUserIds, receipt })
    })
    const stored = readMessage(answer)
    if (stored?.id) chatStore.insertMessage({ ...stored, tmpId, selfSend: true }, chat)
    return stored
  }
  catch (reason) {
    // The message stays in the outbox, where its chat and the chat list mark it as failed.
    tellRefusal(reason)
  }
  finally {
    outbox.sending.delete(tmpId)
  }
}
