import { computed, reactive, watch } from 'vue'
import {
  readGroups,
  readPrivateMessages,
  recallMessage,
  sendGroupMessage,
  sendPrivateMessage,
  type AudioContent,
  type FileContent,
  type ImageContent,
  type VideoContent,
} from '@/api/im'
import { MESSAGE_TYPE } from '@/common/enums'
import { upload } from '@/common/upload'
import { tellFailure } from '@/common/request'
import { showToast } from '@/platform/feedback'
import { onShow, onUnload, pageStack, usePage } from '@/platform/navigation'
import { badge } from '@/store/badge'
import { chatStore, type Chat } from '@/store/chatStore'
import type { ArchivedMessage } from '@/store/chatArchive'
import { userStore } from '@/store/userStore'

/** Messages on their way. An unsent one that isn't among them has failed. */
const sending = reactive(new Set<string>())
export const isOnItsWay = ({ id, tmpId }: ArchivedMessage): boolean => !id && sending.has(tmpId!)

export type MediaType = typeof MESSAGE_TYPE['IMAGE' | 'VIDEO' | 'FILE' | 'AUDIO']

/** What the back end keeps of a file that belongs to a message. */
async function storeMedia({ type, content, file }: ArchivedMessage): Promise<string> {
  if (!file) return content
  const known = content ? JSON.parse(content) : {}
  switch (type) {
    case MESSAGE_TYPE.IMAGE: return JSON.stringify({ ...known, ...await upload('image', file) } satisfies ImageContent)
    case MESSAGE_TYPE.VIDEO: return JSON.stringify({ ...known, ...await upload('video', file) } satisfies VideoContent)
    case MESSAGE_TYPE.AUDIO: return JSON.stringify({ ...known, url: await upload('file', file) } satisfies AudioContent)
    default: return JSON.stringify({ name: file.name, size: file.size, url: await upload('file', file) } satisfies FileContent)
  }
}

/** One chat as a page works on it: reads it while it is seen, and sends into it. */
export function useChat(chatIdx: number, isCovered: () => boolean) {
  const page = usePage()
  const chat = computed<Chat | undefined>(() => chatStore.chats[chatIdx])

  /** Two calls at once may arrive the other way round, so each waits for the one before. Texts don't wait for files. */
  const last: Record<'text' | 'file', Promise<unknown>> = { text: Promise.resolve(), file: Promise.resolve() }

  function inTurn<Result>(queue: keyof typeof last, work: () => Promise<Result>): Promise<Result> {
    const turn = last[queue].then(work)
    last[queue] = turn.catch(() => {})
    return turn
  }

  async function send(type: number, content: string, extra: Partial<ArchivedMessage> = {}) {
    if (!chat.value) return
    const { id, nickName, headImageUrl } = userStore.userInfo
    const unsent = chatStore.addUnsent(chat.value, {
      type,
      content,
      ...extra,
      tmpId: `${id}-${Date.now()}-${Math.random().toString(36).slice(2)}`,
      sendId: id!,
      sendNickName: nickName,
      sendHeadImage: headImageUrl,
      sendTime: Date.now(),
      status: 0,
    })
    if (unsent) await deliver(unsent)
  }

  /** Also sends a failed message again: the back end stores it once, however often it comes. */
  async function deliver(unsent: ArchivedMessage) {
    const target = chat.value
    const tmpId = unsent.tmpId!
    if (!target || sending.has(tmpId)) return
    sending.add(tmpId)
    const media = storeMedia(unsent)
    // The request layer tells of every other refusal.
    media.catch((refusal) => { if (!(refusal instanceof Error)) showToast(refusal.message) })
    try {
      const stored = await inTurn(unsent.file ? 'file' : 'text', async () => {
        const message = { type: unsent.type, content: await media, tmpId }
        return target.type === 'PRIVATE'
          ? sendPrivateMessage({ ...message, recvId: Number(target.targetId) })
          : sendGroupMessage({ ...message, groupId: Number(target.targetId), atUserIds: unsent.atUserIds, receipt: unsent.receipt })
      })
      chatStore.insertMessage({ ...stored, tmpId, selfSend: true }, target)
    }
    catch (reason) {
      // It stays in the chat and says so.
      if (reason instanceof Error) console.error('at chat-panel/useChat:', reason)
    }
    finally {
      sending.delete(tmpId)
    }
  }

  const sendFile = (type: MediaType, file: File, known: Partial<AudioContent & ImageContent> = {}) => send(type, JSON.stringify(known), { file })

  const recall = ({ id }: ArchivedMessage) => recallMessage(chat.value?.type === 'GROUP' ? 'group' : 'private', id).catch(tellFailure)

  let isReading = false
  /** What is seen is read, here and on the user's other devices. */
  async function markRead() {
    const target = chat.value
    if (!target?.unreadCount || isReading || !page.isShown || isCovered()) return
    isReading = true
    chatStore.resetUnreadCount(target)
    await (target.type === 'PRIVATE' ? readPrivateMessages(Number(target.targetId)) : readGroups([Number(target.targetId)])).catch(() => {})
    isReading = false
    void badge.refreshChatBadge()
    void markRead()
  }

  onShow(markRead)
  watch([() => chat.value?.unreadCount, isCovered], markRead)
  onUnload(() => {
    // A page below may show the same chat and be far up in it.
    if (!pageStack.some(({ query }) => query.chatIdx === String(chatIdx))) chatStore.closeMessages(chatIdx)
  })

  return { chat, send, sendFile, resend: deliver, recall }
}
