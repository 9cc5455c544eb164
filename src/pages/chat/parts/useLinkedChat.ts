import { computed } from 'vue'
import { usePage } from '@/platform/navigation'
import type { ChatKey } from '@/store/chat'
import { chatStore } from '@/store/chatStore'

/** The chat that the page's link names. When the app starts on the page, the chat is loaded a moment later. */
export function useLinkedChat() {
  const { query } = usePage()
  // Links from outside may name a chat by its place in the list.
  return computed(() => query.chatIdx ? chatStore.chats[Number(query.chatIdx)] : chatStore.findChat(query as unknown as ChatKey))
}
