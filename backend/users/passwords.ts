import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { z } from 'zod'
import { MINUTE } from '@/common/date'
import { passwordPattern } from '@/common/patterns'
import { Refusal } from '../core/answers.ts'
import type { Password } from './records.ts'

const maxWrongTries = 5
const lockMinutes = 10

export const readNewPassword = z.string().regex(passwordPattern, '仅支持6-20位数字、字母或组合')

const derive = (text: string, salt: string) => scryptSync(text, salt, 32)

export function toPassword(text: string): Password {
  const salt = randomBytes(16).toString('hex')
  return { hash: `${salt}:${derive(text, salt).toString('hex')}`, wrongTries: [] }
}

/** Counts the wrong tries, and refuses for a while after too many. */
export function isRightPassword(password: Password | undefined, text: string): boolean {
  if (!password) return false
  const recentTries = password.wrongTries.filter(time => Date.now() - time < lockMinutes * MINUTE)
  if (recentTries.length >= maxWrongTries) throw new Refusal(`密码错误次数过多，请${lockMinutes}分钟后再试`)

  const [salt, hash] = password.hash.split(':') as [string, string]
  const isRight = timingSafeEqual(derive(text, salt), Buffer.from(hash, 'hex'))
  password.wrongTries = isRight ? [] : [...recentTries, Date.now()]
  return isRight
}
