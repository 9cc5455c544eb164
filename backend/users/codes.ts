import { randomInt } from 'node:crypto'
import { SmsPurpose } from '@/api/account'
import { HOUR, MINUTE } from '@/common/date'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { CodePurpose, VerificationCode } from './records.ts'

const codeLife = 5 * MINUTE
const maxTries = 5
/** Every new code brings new tries, so the codes are limited too. */
const maxCodesPerHour = 10

const purposeNames: Record<CodePurpose, string> = {
  [SmsPurpose.SIGN_IN]: '登录或注册',
  [SmsPurpose.LOGIN_PASSWORD]: '设置登录密码',
  [SmsPurpose.SECURITY_PASSWORD]: '设置安全密码',
  [SmsPurpose.FORGOTTEN_PASSWORD]: '找回密码',
  [SmsPurpose.CANCELLATION]: '注销账号',
  email: '验证邮箱',
  registration: '注册账号',
}

const isOpen = ({ triesLeft, time }: VerificationCode) => triesLeft > 0 && Date.now() - time < codeLife

/** A new code ends the receiver's earlier one of that purpose. */
export function sendCode({ world }: Api, receiver: string, purpose: CodePurpose): void {
  const codes = world.table('verificationCodes')
  for (const { id } of codes.filter(({ time }) => Date.now() - time > HOUR)) codes.remove(id)
  const earlier = codes.filter(sent => sent.receiver === receiver)
  if (earlier.length >= maxCodesPerHour) throw new Refusal('验证码发送过于频繁，请稍后再试')

  for (const sent of earlier) if (sent.purpose === purpose) sent.triesLeft = 0
  codes.add({ receiver, purpose, code: String(randomInt(100_000, 1_000_000)), time: Date.now(), triesLeft: maxTries })
}

/** Uses a right code up, and counts a wrong one. A code that has ended is not called wrong: whoever typed it needs a new one. */
export function tryCode({ world }: Api, receiver: string, purpose: CodePurpose, code: string): boolean {
  const sent = world.table('verificationCodes').filter(row => row.receiver === receiver && row.purpose === purpose)
  const open = sent.find(isOpen)
  const isRight = open?.code === code
  const hasEnded = open ? !isRight && sent.some(row => row.code === code) : sent.length > 0
  if (hasEnded) throw new Refusal('验证码已失效，请重新获取')
  if (open) open.triesLeft = isRight ? 0 : open.triesLeft - 1
  return isRight
}

export function takeCode(api: Api, receiver: string, purpose: CodePurpose, code: string): void {
  if (!tryCode(api, receiver, purpose, code)) throw new Refusal('验证码错误')
}

/** The codes that still work, the newest first. */
export const findOpenCodes = ({ world }: Api): VerificationCode[] => world.table('verificationCodes').filter(isOpen).reverse()

/** No SMS or e-mail leaves the development back end: the codes are read on /dev/. */
export function codeStandIn(api: Api): void {
  api.standIns.add('短信与邮件验证码', () => findOpenCodes(api).map(({ id, receiver, purpose, code, time }) => ({
    id,
    title: `${receiver}：${code}`,
    lines: [`${purposeNames[purpose]}，${formatTime(time + codeLife)} 前有效`],
  })))
}
