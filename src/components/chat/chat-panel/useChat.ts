import { computed, watch } from 'vue'
import { recallGroupMessage, recallPrivateMessage, type ChatMessage } from '@/api/im'
import { tellFailure } from '@/common/request'
import { onShow, onUnload, pageStack, usePage } from '@/platform/navigation'
import { badge } from '@/store/badge'
import type { Chat } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { readChat } from '@/store/reading'

/** One chat as a page shows it: its messages count as read while they are seen. */
export function useChat(chatIdx: number, isCovered: () => boolean) {
  const page = usePage()
  const chat = computed<Chat | undefined>(() => chatStore.chats[chatIdx])

  function recall({ id }: ChatMessage) {
    const recallMessage = chat.value?.type === 'GROUP' ? recallGroupMessage : recallPrivateMessage
    return recallMessage({ id }).catch(tellFailure)
  }

  function markRead() {
    if (!chat.value?.unreadCount || !page.isShown || isCovered()) return
    readChat(chat.value)
    void badge.refreshChatBadge()
  }

  onShow(markRead)
  watch([() => chat.value?.unreadCount, isCovered], markRead)
  onUnload(() => {
    // A page below may show the same chat, scrolled far up, and still needs its messages.
    if (!pageStack.some(({ query }) => query.chatIdx === String(chatIdx))) chatStore.historyOf(chatIdx)?.close()
  })

  return { chat, recall }
}
