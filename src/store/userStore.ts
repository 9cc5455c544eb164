import { defineStore } from 'pinia'
import { agreeAgreement, type Consent } from '@/api/agreement'
import * as api from '@/api/user'
import { isSame } from '@/common/isSame'
import { getUserId } from '@/common/login'
import { Queues } from '@/common/queues'
import { getRecord, setRecord } from '@/platform/storage'
import { pinia } from './pinia'

declare module '@/platform/storage' {
  interface StoredRecords { 'user-info': api.UserInfo }
}

const changes = new Queues()

export const ACCOUNT_CLOSED = { code: 'ACCOUNT_CLOSED', message: '账户已注销或被封禁' }

/** Loads are counted as they begin, since their answers can arrive out of order. An older one than what is shown is dropped. */
let newestLoad = 0
let shownLoad = 0

export const userStore = defineStore('user', {
  state: () => ({ userInfo: {} as Partial<api.UserInfo> }),
  getters: {
    /** A user who has given no legal name yet goes by his nickname. */
    shownName: ({ userInfo }) => userInfo.realName || userInfo.nickName,
  },
  actions: {
    setUserInfo(userInfo: Partial<api.UserInfo>) {
      this.userInfo = userInfo
    },
    clear() {
      this.userInfo = {}
      changes.clear()
    },
    /** Shows the user as the last start of the app has loaded him, until `loadUser` has answered. */
    recallUser() {
      const stored = getRecord('user-info')
      // In another tab of the browser somebody else may have signed in since.
      this.userInfo = isSame(stored.id, getUserId()) ? stored : {}
    },
    /** Rejects for an account that is cancelled or banned. */
    async loadUser() {
      const own = ++newestLoad
      const userInfo = await api.getUserInfo()
      if (own > shownLoad) {
        shownLoad = own
        this.setUserInfo(userInfo)
        setRecord('user-info', userInfo)
      }
      if (userInfo.deleted || userInfo.isBanned) throw ACCOUNT_CLOSED
      return userInfo
    },
    /** Goes out after the changes before it, so that the last one stays. */
    async updateUserInfo(profile: Partial<api.Profile>) {
      const reply = await changes.inTurn('profile', () => api.updateUserInfo(profile))
      shownLoad = newestLoad
      this.setUserInfo({ ...this.userInfo, ...profile })
      this.loadUser().catch(() => {})
      return reply
    },
    updateAgreement: (agreements: Consent[]) => agreeAgreement(agreements),
  },
})(pinia)
