import type { FastifyInstance, FastifyRequest } from 'fastify'
import { z } from 'zod'
import { toPath, type Call, type Method } from '@/common/call'
import { Refusal } from './answers.ts'
import { Deadlines } from './deadlines.ts'
import { Emitter } from './events.ts'
import { Holds } from './holds.ts'
import type { Hub } from './hub.ts'
import { readInput } from './read.ts'
import { Repeats } from './repeats.ts'
import type { Sessions } from './sessions.ts'
import { StandIns } from './standIns.ts'
import type { Tables, World } from './world.ts'

type User = Tables['users']

/** A reader for each field that the answer uses, or one for a body that is a list. Fields without a reader are dropped. */
type Readers<Input> = [Input] extends [unknown[]]
  ? z.ZodType<Input>
  : [Input] extends [void] ? Record<string, never> : { [Field in keyof Input]?: z.ZodType<Input[Field] | undefined> }
/** A reader for a field that the call doesn't declare is a spelling mistake. */
type OnlyDeclared<Given, Input> = Given extends z.ZodType ? unknown : { [Field in Exclude<keyof Given, keyof Input>]: never }
type Read<Given> = Given extends z.ZodType ? z.output<Given> : { [Field in keyof Given]: z.output<Given[Field]> }

type Handler<Caller, Given, Answer> = (user: Caller, input: Read<Given>, request: FastifyRequest) => NoInfer<Answer> | Promise<NoInfer<Answer>>

/** What an area works with. */
export class Api {
  readonly events = new Emitter()
  readonly standIns = new StandIns()
  readonly holds = new Holds()
  readonly deadlines
  readonly answered = new Set<Call<never, unknown>>()
  private readonly repeats

  constructor(
    readonly server: FastifyInstance,
    readonly world: World,
    readonly hub: Hub,
    readonly sessions: Sessions,
  ) {
    this.deadlines = new Deadlines(world)
    this.repeats = new Repeats(world)
  }

  /** Answers a declared call for whoever is signed in. The caller is known from the access token alone. */
  answer<Input, Answer, Given extends Readers<Input>>(
    call: Call<Input, Answer>,
    readers: Given & OnlyDeclared<Given, Input>,
    handler: Handler<User, Given, Answer>,
  ): void {
    this.serve(call, readers, this.identify, handler)
  }

  /** Answers a call that needs no login. The caller is known if he has one. */
  answerAnyone<Input, Answer, Given extends Readers<Input>>(
    call: Call<Input, Answer>,
    readers: Given & OnlyDeclared<Given, Input>,
    handler: Handler<User | undefined, Given, Answer>,
  ): void {
    this.serve(call, readers, ({ headers }) => this.world.table('users').get(this.sessions.find(headers.accesstoken)?.userId), handler)
  }

  identify = ({ headers }: FastifyRequest): User => {
    const user = this.sessions.identify(headers.accesstoken)
    if (!user.hasBindInviteCode) throw new Refusal('请先输入体验邀请码', 400)
    return user
  }

  private serve<Caller extends User | undefined>(
    call: Call<never, unknown>,
    readers: object,
    findCaller: (request: FastifyRequest) => Caller,
    handler: Handler<Caller, any, unknown>,
  ) {
    const isList = readers instanceof z.ZodType
    const reader = isList ? readers : z.object(readers as z.ZodRawShape)
    this.answered.add(call)
    this.route(call.method, call.address.split('?')[0]!, (request) => {
      const caller = findCaller(request)
      const { query, body, params } = request as Record<'query' | 'body' | 'params', object>
      const carryOut = () => handler(caller, readInput(reader, isList ? body : { ...query, ...body, ...params }), request)
      if (!('requestId' in query)) return carryOut()
      // The address holds the request id. Without a login, only who knows the whole content gets the answer again.
      return this.repeats.answerOnce([caller?.id ?? body, request.method, request.url], body, carryOut)
    })
  }

  /** Wraps an answer in the envelope. Only what is no declared call, such as an upload, takes it directly. */
  route(method: Method, path: string, handler: (request: FastifyRequest) => unknown): void {
    this.server.route({
      method,
      url: toPath(path),
      handler: async (request) => {
        this.deadlines.endDue()
        try {
          return { code: 1000, message: 'success', data: await handler(request) ?? null }
        }
        finally {
          // Many GETs change something, and a refusal may have counted a wrong try.
          this.world.save()
        }
      },
    })
  }
}
