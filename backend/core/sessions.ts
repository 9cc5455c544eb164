import { randomUUID } from 'node:crypto'
import { Refusal } from './answers.ts'
import type { Tables, World } from './world.ts'

type User = Tables['users']
type Session = Tables['sessions']

/** Who is signed in where. A session lives from the sign-in to its end; its tokens change with each refresh. */
export class Sessions {
  private readonly table
  private readonly users

  constructor(world: World, private readonly tokenLife: number) {
    this.table = world.table('sessions')
    this.users = world.table('users')
  }

  private renew(session: Session): Session {
    const { refreshToken: formerToken } = session
    return Object.assign(session, { accessToken: randomUUID(), refreshToken: randomUUID(), formerToken, expires: Date.now() + this.tokenLife })
  }

  open(user: User): Session {
    return this.renew(this.table.add({ userId: user.id, accessToken: '', refreshToken: '', formerToken: '', expires: 0, proofs: {} }))
  }

  /** A user's logins, the oldest first. */
  of = (userId: number): Session[] => this.table.filter(session => session.userId === userId)

  /** A refresh token works once. */
  refresh(refreshToken: unknown): Session {
    const session = refreshToken ? this.table.find(row => [row.refreshToken, row.formerToken].includes(refreshToken as string)) : undefined
    if (!session) throw new Refusal('登录已失效，请重新登录', 400)
    return this.renew(session)
  }

  find = (accessToken: unknown): Session | undefined =>
    accessToken ? this.table.find(row => row.accessToken === accessToken) : undefined

  identify(accessToken: unknown): User {
    const session = this.find(accessToken)
    const user = session && this.users.get(session.userId)
    if (!user) throw new Refusal('登录已失效，请重新登录', 400)
    if (session.expires < Date.now()) throw new Refusal('登录已过期', 1101)
    session.formerToken = ''
    return user
  }

  /** Leaves the login's socket open; `endLogins` of the users' area ends both. */
  close = ({ id }: Session): void => void this.table.remove(id)
}
