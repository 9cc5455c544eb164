import type { z } from 'zod'
import type { GroupChannel } from '@/api/im'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'

/** Chats don't read the tables of other areas. Those areas register here, at their start, what chats must know. */

type ChannelFinder = (groupId: number) => GroupChannel | undefined
/** Who posts a card, and into which group. */
export interface Posting { userId: number, groupId: number }
type CardCheck = (card: unknown, posting: Posting) => boolean

interface Registry { channelFinders: ChannelFinder[], cardChecks: Map<number, CardCheck> }

/** Tests run several back ends in one process, and each has its own registry. */
const registries = new WeakMap<Api, Registry>()

function registryOf(api: Api): Registry {
  if (!registries.has(api)) registries.set(api, { channelFinders: [], cardChecks: new Map() })
  return registries.get(api)!
}

/**
 * Claims the groups for which `findChannel` answers: only the area then decides who is in them.
 * Where several areas answer for a group, as for a discussion in a space's channel, their fields are merged.
 */
export function ownGroups(api: Api, findChannel: ChannelFinder): void {
  registryOf(api).channelFinders.push(findChannel)
}

/** What the people of a group work on together. A plain group has no channel. */
export function findGroupChannel(api: Api, groupId: number): GroupChannel | undefined {
  const answers = registryOf(api).channelFinders.flatMap(find => find(groupId) ?? [])
  return answers.length ? Object.assign({}, ...answers) : undefined
}

/** Lets users post cards of one type. `isTrue` tells whether the card's record exists and belongs to that group. */
export function acceptCards<Readers extends z.ZodRawShape>(
  api: Api,
  type: number,
  readers: Readers,
  isTrue: (card: z.output<z.ZodObject<Readers>>, posting: Posting) => boolean,
): void {
  const reader = read.object(readers)
  registryOf(api).cardChecks.set(type, (card, posting) => {
    const { success, data } = reader.safeParse(card)
    return success && isTrue(data, posting)
  })
}

/** A card of a type that no area accepts is never true. */
export const isTrueCard = (api: Api, type: number, card: unknown, posting: Posting): boolean =>
  registryOf(api).cardChecks.get(type)?.(card, posting) ?? false
