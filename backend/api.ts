/*
 * Registers the handlers of services as routes under one prefix and puts the same steps round
 * each: identify the caller, check the invite code, run the handler, save the world and wrap the
 * result. Open routes skip the first two.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import type { Hub } from './hub.ts'
import { Refusal } from './answers.ts'
import type { User } from './records.ts'
import type { Sessions } from './sessions.ts'
import type { World } from './world.ts'

export interface Call<Body = any> {
  /** Who calls, known from the access token alone. Absent on open calls. */
  user: User
  body: Body
  query: Record<string, string>
  params: Record<string, string>
  request: FastifyRequest
}

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'
type Handler = (call: Call) => unknown

/** What a service works with. */
export class Api {
  constructor(
    private readonly server: FastifyInstance,
    readonly world: World,
    readonly hub: Hub,
    readonly sessions: Sessions,
  ) {}

  private route(method: Method, path: string, handler: Handler, isOpen = false) {
    this.server.route({
      method,
      url: `/v1-zanth${path}`,
      handler: async (request) => {
        const user = isOpen ? undefined : this.sessions.identify(request.headers.accesstoken)
        if (user && !user.hasBindInviteCode) throw new Refusal('请先输入体验邀请码', 400)
        const { body, query, params } = request as any
        // A call without a body gets an empty one, so handlers can read its fields.
        const data = await handler({ user: user!, body: body ?? {}, query, params, request })
        // Runs after the handler has finished, so one that throws saves nothing here. Changes made
        // in a GET aren't saved by this step.
        if (method !== 'GET') this.world.save()
        // Undefined would drop out of the JSON, so it becomes null.
        return { code: 1000, message: 'success', data: data ?? null }
      },
    })
  }

  get = (path: string, handler: Handler) => this.route('GET', path, handler)
  post = (path: string, handler: Handler) => this.route('POST', path, handler)
  put = (path: string, handler: Handler) => this.route('PUT', path, handler)
  delete = (path: string, handler: Handler) => this.route('DELETE', path, handler)
  /** Calls that need no login. */
  open = (method: Method, path: string, handler: Handler) => this.route(method, path, handler, true)
}
