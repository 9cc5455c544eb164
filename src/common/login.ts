import { getStorage, removeStorage, setStorage } from '@/platform/storage'

export interface LoginInfo {
  accessToken: string
  refreshToken: string
  id: number
  inviteCodeEnabled: boolean
  hasBindInviteCode: boolean
}

declare module '@/platform/storage' {
  interface StoredValues { loginInfo: LoginInfo | string }
}

const key = 'loginInfo'

/** The stored login. Older versions kept it as a JSON text. */
export function getLoginInfo(): LoginInfo | undefined {
  let stored = getStorage(key)
  if (typeof stored === 'string') {
    try {
      stored = JSON.parse(stored) as LoginInfo
    }
    catch {
      return
    }
  }
  return stored?.accessToken ? stored : undefined
}

/** The signed-in user's id. At a cold start it is known before `userStore` has loaded, so calls take it from here. */
export const getUserId = (): number | undefined => getLoginInfo()?.id

export const setLoginInfo = (loginInfo: LoginInfo): void => setStorage(key, loginInfo)
export const removeLoginInfo = (): void => removeStorage(key)

/** A login that still needs an invitation code does not count as signed in. */
export function isSignedIn(loginInfo = getLoginInfo()): boolean {
  return !!loginInfo && (!loginInfo.inviteCodeEnabled || loginInfo.hasBindInviteCode)
}
