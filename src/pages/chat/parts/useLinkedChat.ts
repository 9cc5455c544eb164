import { computed } from 'vue'
import { usePage } from '@/platform/navigation'
import type { ChatKey } from '@/store/chat'
import { chatStore } from '@/store/chatStore'

/** The chat that the page's link names. When the app starts on the page, the chat is loaded a moment later. */
export function useLinkedChat() {
  const { query } = usePage()
  return computed(() => {
    // Links from outside may name a chat by its place in the list.
    const chat = query.chatIdx ? chatStore.chats[Number(query.chatIdx)] : chatStore.findChat(query as unknown as ChatKey)
    // Notices are read on pages of their own. Here they would be marked read as a group's messages, over and over.
    return chat?.type === 'SYSTEM' ? undefined : chat
  })
}
