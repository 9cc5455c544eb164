import type { Call } from '@/common/call'
import type { Api } from '../core/api.ts'
import type { Demo } from '../demo/index.ts'
import type { Node, Space } from '../spaces/records.ts'
import type { Caller } from '../testing.ts'

/** One of the demo people. */
export type Person = keyof Demo['users']

/** What the tables of trials are made from. */
export interface Scene { api: Api, demo: Demo, as: Record<Person, Caller> }

/** Fields that the back end doesn't read may be left out. */
type Given<Input> = Input extends unknown[] ? Input : Partial<Input>

interface Options<Input, Answer> {
  /** People from inside who must fare like the outsiders, each with the same input or with the fields that he changes in it. */
  notFor?: (Person | [Person, Partial<Input>])[]
  /** The part of the answer that outsiders must not get. Without it that is the whole answer. */
  secret?: (answer: NonNullable<Answer>) => unknown
  /** For a call that can't be sent whole from here: the refusal that only someone with the right gets to hear. */
  insiderHears?: string
  /** Why the call carries no request id although a repeat does or answers something else. */
  repeatDiffers?: string
}

export interface Trial extends Options<object, never> { call: Call<never, unknown>, insider: Person, prepare: () => unknown }

/**
 * A call on a record of the demo world that works for `insider` and for no outsider.
 * An input that needs records of its own is a function, which makes them. The world is put back after each trial.
 */
export function trial<Input, Answer>(
  call: Call<Input, Answer>,
  insider: Person,
  input: NoInfer<Given<Input> | (() => Given<Input> | Promise<Given<Input>>)>,
  options: NoInfer<Options<Input, Answer>> = {},
): Trial {
  return { ...options, call, insider, prepare: typeof input === 'function' ? input as () => unknown : () => input }
}

/** The fields by which calls name a space. */
export const placeOf = ({ space, node }: { space: Space, node: Node }) => ({ spaceId: space.id, opeId: node.id, spaceType: space.kind })
