import { getMessageCategories } from '@/api/notice'
import { setAppBadge } from '@/platform/runtime'
import { chatStore } from './chatStore'
import { friendStore } from './friendStore'
import { resetAtLogout } from './resetAtLogout'
import { tabBadges } from './tabBadge'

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
    const systemCount = await badge.getSystemMessageCount()
    // System messages are read in the message centre, so the chat row takes its count from there.
    const systemChat = chatStore.chats.find(({ type }) => type === 'SYSTEM')
    if (systemChat) systemChat.unreadCount = systemCount
    badge.showChatBadge()
  },

  /** Shows the total without asking the back end, which is enough when only the private chats have changed. */
  showChatBadge(): void {
    const total = chatStore.privateUnread + systemMessageCount
    badge.setTabBadge(0, total)
    setAppBadge(total)
  },

  refreshFriendBadge(): void {
    badge.setTabBadge(1, friendStore.received.length)
  },

  setTabBadge(tab: number, count: number): void {
    tabBadges[tab] = count
  },
}

resetAtLogout({ $reset: () => { systemMessageCount = tabBadges[0] = tabBadges[1] = 0 } })
