import { defineStore } from 'pinia'
import { getProjectLead } from '@/api/lead'
import { getCategoryUnread, getMessageCategories, markCategoryRead, type MessageCategory } from '@/api/notice'
import { getOpportunity } from '@/api/opportunity'
import { findBusinessTalks, TalkType, type BusinessTalk } from '@/api/talk'
import type { Id } from '@/common/call'
import { getUserId } from '@/common/login'
import type { Chat, ChatKey } from './chat'
import { getCurrentIndustry } from './currentIndustry'
import { pinia } from './pinia'
import { markGroupChatsRead } from './reading'
import { resetAtLogout } from './resetAtLogout'

/** A business talk with what its chat shows. */
export type TalkChat = BusinessTalk & ChatKey & Partial<Chat> & { proInvateType?: number, showImg?: string }

const projectUnreadCount = (chats: (Partial<TalkChat> | null | undefined)[]): number =>
  chats.reduce((sum, chat) => sum + (chat?.unreadCount || 0), 0)

async function clearUnread(chats: TalkChat[]) {
  const unread = chats.filter(chat => chat.unreadCount)
  for (const chat of unread) chat.unreadCount = 0
  if (unread.length) await markGroupChatsRead(unread)
}

/** The business chats of the industry area and its unread counts. */
export const industryStore = defineStore('industry', {
  state: () => ({
    /** The talk that is being opened. */
    proTalkData: {} as Partial<BusinessTalk>,
    chats_Circle: [] as TalkChat[],
    chats_OppoAndPro: [] as TalkChat[],
    chats_OppoAndProAndCircle: [] as TalkChat[],
    totalSystemCount: 0,
    /** The category of the industry notifications, and how many of them are unread in the current industry. */
    systemTypeId: '' as number | '',
    unreadInIndustry: 0,
  }),
  getters: {
    getUnreadCount_Circle: ({ chats_Circle }) => projectUnreadCount(chats_Circle),
    getUnreadCount_OppoAndPro: ({ chats_OppoAndPro }) => projectUnreadCount(chats_OppoAndPro),
    getAllUnreadCount: ({ chats_OppoAndProAndCircle }) => projectUnreadCount(chats_OppoAndProAndCircle),
    getUnreadCount_System: ({ totalSystemCount }) => totalSystemCount,
    /** The published name of `unreadInIndustry`. */
    systemUunReadCount: ({ unreadInIndustry }) => unreadInIndustry,
  },
  actions: {
    getProConListBy: (bizTypes: TalkType[] = Object.values(TalkType)) => findBusinessTalks({ bizTypes, userId: getUserId() }),
    setChats_Circle(chats: TalkChat[]) { this.chats_Circle = chats },
    setChats_OppoAndPro(chats: TalkChat[]) { this.chats_OppoAndPro = chats },
    setChats_OppoAndProAndCircle(chats: TalkChat[]) { this.chats_OppoAndProAndCircle = chats },
    clearUnreadCount_circle() { return clearUnread(this.chats_Circle) },
    clearUnreadCount_OppoAndPro() { return clearUnread(this.chats_OppoAndPro) },
    clearALLUnreadCount() { return clearUnread(this.chats_OppoAndProAndCircle) },

    async getMessageCategoryList(withIndustry = true): Promise<MessageCategory[]> {
      const categories = await getMessageCategories() ?? []
      this.totalSystemCount = categories.reduce((sum, { unReadCount }) => sum + (unReadCount || 0), 0)
      const ofIndustry = withIndustry ? categories.filter(({ pageCode }) => pageCode === 'XXTZ') : []
      for (const { id } of ofIndustry) {
        this.systemTypeId = id
        this.countUnreadInIndustry(id).catch(() => {})
      }
      return categories
    },
    async countUnreadInIndustry(categoryId: number) {
      this.unreadInIndustry = await getCategoryUnread({ categoryId, industryId: getCurrentIndustry().id })
    },
    async readSystemMessage() {
      await markCategoryRead({ categoryId: this.systemTypeId })
      this.getMessageCategoryList().catch(() => {})
    },

    /* Published names, which the app itself doesn't use */

    projectUnreadCount,
    getTradeChanceDetail: (id: Id) => getOpportunity({ id }),
    getProDetail: (id: Id) => getProjectLead({ id }),
    setProTalkData(talk: Partial<BusinessTalk>) { this.proTalkData = talk },
    getUnReadCount(categoryId: number): Promise<void> { return this.countUnreadInIndustry(categoryId) },
  },
})(pinia)

resetAtLogout(industryStore)
