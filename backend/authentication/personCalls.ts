import { z } from 'zod'
import { personAuth } from '@/api/authentication'
import { AuthStatus } from '@/api/user'
import { maskNumber } from '@/common/mask'
import { idCardPattern } from '@/common/patterns'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { samples } from './samples.ts'

/** The sample identity cards stand in for the population register. */
const isRegistered = (realName: string, idCardNo: string) =>
  Object.values(samples).some(({ kind, fields }) => kind === 'face' && fields.realName === realName && fields.idCardNo === idCardNo)

export function personCalls(api: Api): void {
  const idCardNo = z.string().regex(idCardPattern, '证件号码仅支持18位数字、字母或组合').toUpperCase()

  // The phone number of the request is not read: the account's own counts.
  api.answer(personAuth, { realName: read.words(50), idCardNo }, (user, { realName, idCardNo }) => {
    if (user.authStatus === AuthStatus.VERIFIED) return { result: false, errorReason: '您已完成实名认证' }
    if (!isRegistered(realName, idCardNo)) return { result: false, errorReason: '姓名与证件号码不一致，请核对后重试' }
    Object.assign(user, { authStatus: AuthStatus.VERIFIED, realName, idCardNoDesensit: maskNumber(idCardNo) })
    return { result: true }
  })
}
