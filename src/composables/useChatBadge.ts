import { watch } from 'vue'
import { onShow } from '@/platform/navigation'
import { badge } from '@/store/badge'
import { chatStore } from '@/store/chatStore'

/** Keeps the badge of the chats tab up to date for a page that shows it. */
export function useChatBadge(): void {
  onShow(badge.refreshChatBadge)
  watch(() => chatStore.privateUnread, badge.showChatBadge)
  watch(() => chatStore.chats.find(({ type }) => type === 'SYSTEM')?.unreadCount, badge.refreshChatBadge)
}
