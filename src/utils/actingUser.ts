import type { ActingUser } from '@/api/economy'
import { userStore } from '@/store/userStore'

/** The user as the calls about an economy entity name him. */
export function getActingUser(): ActingUser {
  const { nickName, headImageUrl, entName } = userStore.userInfo
  return { nickName, avatar: headImageUrl, entName }
}
