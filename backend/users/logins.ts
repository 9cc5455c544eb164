import type { FastifyRequest } from 'fastify'
import { WS_CMD } from '@/common/commands'
import type { LoginInfo } from '@/common/login'
import type { Api } from '../core/api.ts'
import type { Session, User } from './records.ts'

/** A phone and a tablet; a third device ends the oldest login. */
const maxDevices = 2

/** The login of a caller who has been identified. */
export const sessionOf = ({ sessions }: Api, { headers }: FastifyRequest): Session => sessions.find(headers.accesstoken)!

export function otherSessionsOf(api: Api, request: FastifyRequest): Session[] {
  const own = sessionOf(api, request)
  return api.sessions.of(own.userId).filter(session => session !== own)
}

export const toLoginInfo = (user: User, { accessToken, refreshToken }: Session): LoginInfo =>
  ({ accessToken, refreshToken, id: user.id, inviteCodeEnabled: true, hasBindInviteCode: user.hasBindInviteCode })

/** Ends logins together with their sockets. */
export function endLogins({ sessions, hub }: Api, ended: Session[], cmd?: number, data?: object): void {
  ended.forEach(sessions.close)
  hub.end(ended.map(({ id }) => id), cmd, data)
}

/** After a new password the devices that are signed in with the old one are told why they no longer are. */
export const endOldLogins = (api: Api, ended: Session[]): void =>
  endLogins(api, ended, WS_CMD.FORCE_OFFLINE, { content: '登录密码已修改，请重新登录' })

export function openLogin(api: Api, user: User): LoginInfo {
  const session = api.sessions.open(user)
  endLogins(api, api.sessions.of(user.id).slice(0, -maxDevices), WS_CMD.FORCE_OFFLINE)
  return toLoginInfo(user, session)
}
