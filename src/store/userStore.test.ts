import { expect, test } from 'vitest'
import { setLoginInfo, type LoginInfo } from '@/common/login'
import { setRecord } from '@/platform/storage'
import { userStore } from './userStore'

test.each([[1, { id: 1 }], [2, {}]])('the start of user %i shows what is stored of user 1 only if he is that user', (id, shown) => {
  setRecord('user-info', { id: 1 })
  setLoginInfo({ id, accessToken: 'token' } as LoginInfo)
  userStore.recallUser()
  expect(userStore.userInfo).toEqual(shown)
})
