import { defineStore } from 'pinia'
import { agreeAgreement, type Consent } from '@/api/agreement'
import * as api from '@/api/user'
import { getRecord, setRecord } from '@/platform/storage'
import { pinia } from './pinia'

declare module '@/platform/storage' {
  interface StoredRecords { 'user-info': api.UserInfo }
}

export const ACCOUNT_CLOSED = { code: 'ACCOUNT_CLOSED', message: '账户已注销或被封禁' }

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
    },
    /** Shows the user as the last start of the app has loaded him, until `loadUser` has answered. */
    recallUser() {
      this.userInfo = getRecord('user-info')
    },
    /** Rejects for an account that is cancelled or banned. */
    async loadUser() {
      const userInfo = await api.getUserInfo()
      this.setUserInfo(userInfo)
      setRecord('user-info', userInfo)
      if (userInfo.deleted || userInfo.isBanned) throw ACCOUNT_CLOSED
      return userInfo
    },
    async updateUserInfo(changes: Partial<api.Profile>) {
      const reply = await api.updateUserInfo(changes)
      this.setUserInfo({ ...this.userInfo, ...changes })
      this.loadUser().catch(() => {})
      return reply
    },
    updateAgreement: (agreements: Consent[]) => agreeAgreement(agreements),
  },
})(pinia)
