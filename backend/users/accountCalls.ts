/*
 * Changes the login and security passwords and cancels accounts. A reset takes two calls: a right
 * SMS code leaves a proof with the caller's login, and the reset then spends that proof.
 * Cancelling has no such middle step and takes its code directly. It is possible only while
 * nothing that the user must settle first holds him.
 */
import { cancelAccount, checkNoPhoneSmsCode, checkSecurityPassword, resetPassword, resetSecurityPassword, sendNoPhoneSmsCode, SmsPurpose } from '@/api/account'
import { MessageType } from '@/api/message'
import { WS_CMD } from '@/common/commands'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { sendCode, takeCode, tryCode } from './codes.ts'
import { endLogins, endOldLogins, otherSessionsOf } from './logins.ts'
import { isRightPassword, readNewPassword, toPassword } from './passwords.ts'
import { keepProof, takeProof } from './proofs.ts'
import { emptyProfile } from './users.ts'

const { LOGIN_PASSWORD, SECURITY_PASSWORD, CANCELLATION } = SmsPurpose
/**
 * Cancellation has no entry, because its code is used in the cancelling call itself.
 */
const proofOfPurpose = { [LOGIN_PASSWORD]: 'loginPasswordCode', [SECURITY_PASSWORD]: 'securityPasswordCode' } as const

/** The two passwords and the end of an account. */
export function accountCalls(api: Api): void {
  const readCode = read.text(10)
  const readResetPurpose = read.oneOf([LOGIN_PASSWORD, SECURITY_PASSWORD])

  function mustBeFree(userId: number) {
    // Only a hold that names a remedy blocks the user, and the first one found is reported.
    const hold = api.holds.of(userId).find(({ remedy }) => remedy)
    if (hold) throw new Refusal(`您${hold.reason}，请先${hold.remedy}再注销`)
  }

  api.answer(sendNoPhoneSmsCode, { sendMsgPlace: read.oneOf([LOGIN_PASSWORD, SECURITY_PASSWORD, CANCELLATION]) }, (user, { sendMsgPlace }) => {
    // Checking here already spares the user a code he could not use, which would count towards his
    // hourly limit.
    if (sendMsgPlace === CANCELLATION) mustBeFree(user.id)
    sendCode(api, user.phoneNo, sendMsgPlace)
  })

  api.answer(checkNoPhoneSmsCode, { sendMsgPlace: readResetPurpose, code: readCode }, (user, { sendMsgPlace, code }, request) => {
    // A wrong code gives false, while an ended one is refused with an error.
    const isRight = tryCode(api, user.phoneNo, sendMsgPlace, code)
    if (isRight) keepProof(api, request, proofOfPurpose[sendMsgPlace])
    return isRight
  })

  // The caller's own login stays: the app signs out by itself once it has shown the success.
  api.answer(resetPassword, { password: readNewPassword }, (user, { password }, request) => {
    takeProof(api, request, 'loginPasswordCode')
    user.loginPassword = toPassword(password)
    endOldLogins(api, otherSessionsOf(api, request))
    return true
  })

  api.answer(resetSecurityPassword, { password: readNewPassword }, (user, { password }, request) => {
    takeProof(api, request, 'securityPasswordCode')
    user.securityPassword = toPassword(password)
    // Proofs gained with the old security password lose their force on all of the user's devices,
    // including this one.
    for (const { proofs } of api.sessions.of(user.id)) delete proofs.securityPassword
    return true
  })

  api.answer(checkSecurityPassword, { password: read.text(100) }, (user, { password }, request) => {
    const isRight = isRightPassword(user.securityPassword, password)
    if (isRight) keepProof(api, request, 'securityPassword')
    return isRight
  })

  // The record stays without anything personal, since messages and signed contracts refer to it.
  api.answer(cancelAccount, { code: readCode }, (user, { code }, request) => {
    // Things may have changed since the code was sent. Checking before the code is taken leaves it
    // usable after a refusal.
    mustBeFree(user.id)
    takeCode(api, user.phoneNo, CANCELLATION, code)
    // The event goes out while the record still has its profile and number, which the next line
    // clears.
    api.events.emit('accountCancelled', { userId: user.id })
    Object.assign(user, emptyProfile, { phoneNo: '', nickName: '已注销用户', loginPassword: undefined, securityPassword: undefined, deleted: true })
    // The message must go before the logins end, because that also closes their sockets.
    for (const { id } of otherSessionsOf(api, request)) api.hub.sendToSession(id, WS_CMD.SYSTEM_MESSAGE, { type: MessageType.USER_UNREG, content: '' })
    endLogins(api, api.sessions.of(user.id))
    return true
  })
}
