import { watch } from 'vue'
import { type ChatMessage, recallGroupMessage, recallPrivateMessage } from '@/api/message'
import { tellFailure } from '@/common/failures'
import { onShow, onUnload, pageStack, usePage } from '@/platform/navigation'
import { badge } from '@/store/badge'
import type { Chat } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { markChatRead } from '@/store/reading'

/** One chat as a page shows it: its messages count as read while they are seen. */
export function useChat(chat: () => Chat | undefined, isCovered: () => boolean) {
  const page = usePage()

  function recall({ id }: ChatMessage) {
    const recallMessage = chat()?.type === 'GROUP' ? recallGroupMessage : recallPrivateMessage
    return recallMessage({ id }).catch(tellFailure)
  }

  function markRead() {
    const shown = chat()
    if (!shown?.unreadCount || !page.isShown || isCovered()) return
    markChatRead(shown)
    void badge.refreshChatBadge()
  }

  onShow(markRead)
  watch([() => chat()?.unreadCount, isCovered], markRead)
  onUnload(() => {
    const left = chat()
    if (!left) return
    // A page below may show the same chat, scrolled far up, and still needs its messages.
    const isStillOpen = pageStack.some(({ query }) => query.type === left.type && query.targetId === String(left.targetId))
    if (!isStillOpen) chatStore.historyOf(left)?.close()
  })

  return { recall }
}
