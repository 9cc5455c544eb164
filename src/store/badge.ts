import { setAppBadge } from '@/platform/runtime'
import { chatStore } from './chatStore'
import { friendStore } from './friendStore'
import { industryStore } from './industryStore'
import { resetAtLogout } from './resetAtLogout'
import { BadgedTab, tabBadges } from './tabBadge'

/** Unread messages on the chats tab and on the app's icon. */
export const badge = {
  /** The count is kept in `industryStore`, where the bells of the home page read it too. After a failed request the last one stands. */
  async getSystemMessageCount(): Promise<number> {
    await industryStore.getMessageCategoryList(false).catch(() => {})
    return industryStore.totalSystemCount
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
    const total = chatStore.privateUnread + industryStore.totalSystemCount
    badge.setTabBadge(BadgedTab.CHATS, total)
    setAppBadge(total)
  },

  refreshFriendBadge(): void {
    badge.setTabBadge(BadgedTab.FRIENDS, friendStore.received.length)
  },

  setTabBadge(tab: number, count: number): void {
    tabBadges[tab] = count
  },
}

resetAtLogout({ $reset: () => { tabBadges[BadgedTab.CHATS] = tabBadges[BadgedTab.FRIENDS] = 0 } })
