import type { Agreement } from '@/api/agreement'
import { bindInviteCode, login, LoginType, type LoginForm } from '@/api/login'
import { isUnanswered } from '@/common/answers'
import { tellFailure } from '@/common/failures'
import { getLoginInfo, isSignedIn, removeLoginInfo, setLoginInfo } from '@/common/login'
import { getPhoneNumber, type Carrier, type CarrierProof } from '@/platform/carrier'
import { showToast } from '@/platform/feedback'
import { relaunch } from '@/platform/navigation'

/** The outcome of a login: the number has no account, an invitation code is due, or the user may enter. */
export type LoginResult = 'unregistered' | 'due' | 'free'

export async function requestLogin(form: LoginForm, loginType: LoginType, proof?: CarrierProof): Promise<LoginResult> {
  const reply = await login({ ...form, loginType, ...proof }).catch((reason) => {
    console.log('at pages/login: 登录失败：', reason)
    throw reason
  })
  if ('code' in reply) return 'unregistered'
  setLoginInfo(reply)
  return isSignedIn(reply) ? 'free' : 'due'
}

/** Signs in with the number that the carrier has verified. The carrier's page stays open until the sign-in has worked. */
export async function loginByCarrier(carrier: Carrier, proof: CarrierProof, form: LoginForm): Promise<LoginResult> {
  form.userName = await getPhoneNumber(carrier, proof)
  const result = await requestLogin(form, LoginType.CARRIER, proof)
  if (result !== 'unregistered') void carrier.close()
  return result
}

/** Binds the invitation code. If it is refused, the login is removed. It rejects only without an answer, and the code can then be sent again. */
export async function acceptInvitation(code: string): Promise<boolean> {
  const isAccepted = await bindInviteCode({ invitationCode: code }).catch((reason) => {
    if (isUnanswered(reason)) throw reason
    tellFailure(reason)
    return false
  })
  if (isAccepted) setLoginInfo({ ...getLoginInfo()!, hasBindInviteCode: true })
  else removeLoginInfo()
  return isAccepted
}

/** Starts the signed-in state and opens the app. A start that fails leads back to the sign-in page by itself. */
export async function enterApp(greeting: string, agreements: Agreement[]): Promise<void> {
  // The sign-in page appears sooner without these. Its first touch has begun to load them, with the home page.
  const [{ app }, { userStore }, { returnToIndustries }] = await Promise.all([import('@/app/app'), import('@/store/userStore'), import('@/store/homePlace')])
  showToast(greeting)
  const pause = new Promise(resolve => setTimeout(resolve, 200))
  const isStarted = app.init()
  userStore.updateAgreement(agreements).catch(() => {})
  await pause
  if (!await isStarted) return
  returnToIndustries()
  await relaunch(userStore.userInfo.did ? 'pages/home/index' : 'pages/login/welcome-page')
}
