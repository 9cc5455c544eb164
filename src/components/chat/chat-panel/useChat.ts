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

  /** Another page may show the same chat, scrolled far up, and still needs its messages. */
  const isOpenElsewhere = ({ type, targetId }: Chat) =>
    pageStack.some(other => other !== page && other.query.type === type && other.query.targetId === String(targetId))
  onUnload(() => {
    const left = chat()
    if (left && !isOpenElsewhere(left)) chatStore.historyOf(left)?.close()
  })

  return { recall, isOpenElsewhere }
}
