import { getMessageCategories } from '@/api/system'
import { setAppBadge } from '@/platform/runtime'
import { chatStore } from './chatStore'
import { friendStore } from './friendStore'
import { tabBadges } from './tabBadge'
import { userStore } from './userStore'

/** The last count that the back end gave. */
let systemMessageCount = 0

/** Unread messages on the chats tab and on the app's icon. */
export const badge = {
  async getSystemMessageCount(): Promise<number> {
    try {
      const categories = await getMessageCategories()
      systemMessageCount = categories.reduce((sum, category) => sum + (category.unReadCount || 0), 0)
    }
    catch { /* The last count stands. */ }
    return systemMessageCount
  },

  async refreshChatBadge(): Promise<void> {
    const unread = chatStore.chats.reduce((sum, chat) => chat.type === 'PRIVATE' && !chat.delete ? sum + chat.unreadCount : sum, 0)
    const systemCount = await badge.getSystemMessageCount()
    // System messages are read in their centre, not in this chat.
    const systemChat = chatStore.chats.find(({ type }) => type === 'SYSTEM')
    if (systemChat) systemChat.unreadCount = systemCount
    const total = unread + systemCount
    badge.setTabBadge(0, total)
    setAppBadge(total)
  },

  refreshFriendBadge(): void {
    badge.setTabBadge(1, friendStore.requests.filter(({ recvId }) => String(recvId) === String(userStore.userInfo.id)).length)
  },

  setTabBadge(tab: number, count: number): void {
    tabBadges[tab] = count
  },
}
