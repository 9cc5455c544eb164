import type { z } from 'zod'
import type { GroupChannel } from '@/api/group'
import type { TalkType } from '@/api/talk'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'

/** Chats don't read the tables of other areas. Those areas register here, at their start, what chats must know. */

/** Somebody as the others in a chat know him. */
export interface Person { nickName: string, headImageUrl: string }

interface GroupOwner {
  findChannel: (groupId: number) => GroupChannel | undefined
  mayQuit?: (userId: number, groupId: number) => boolean
  findPerson?: (userId: number, groupId: number) => Person | undefined
}

/** Who posts a card, and into which group. */
export interface Posting { userId: number, groupId: number }
type CardCheck = (card: unknown, posting: Posting) => boolean

/** Who wants to talk with whom about which thing, and for which enterprise he speaks. */
interface TalkWish { bizId: number, askerId: number, recvId: number, sendEntId?: number }
type TopicFinder = (wish: TalkWish) => { bizName: string, industryId?: number } | undefined

interface Registry { groupOwners: GroupOwner[], cardChecks: Map<number, CardCheck>, topicFinders: Map<TalkType, TopicFinder> }

/** Tests run several back ends in one process, and each has its own registry. */
const registries = new WeakMap<Api, Registry>()

function registryOf(api: Api): Registry {
  if (!registries.has(api)) registries.set(api, { groupOwners: [], cardChecks: new Map(), topicFinders: new Map() })
  return registries.get(api)!
}

/**
 * Claims the groups for which `findChannel` answers: only the area then decides their name and who is in them,
 * except that a member for whom `mayQuit` holds can leave by himself. `findPerson` tells by which name people go there.
 * Where several areas answer for a group, as for a discussion in a space's channel, their fields are merged.
 */
export function ownGroups(api: Api, findChannel: GroupOwner['findChannel'], mayQuit?: GroupOwner['mayQuit'], findPerson?: GroupOwner['findPerson']): void {
  registryOf(api).groupOwners.push({ findChannel, mayQuit, findPerson })
}

/** What the people of a group work on together. A plain group has no channel. */
export function findGroupChannel(api: Api, groupId: number): GroupChannel | undefined {
  const answers = registryOf(api).groupOwners.flatMap(owner => owner.findChannel(groupId) ?? [])
  return answers.length ? Object.assign({}, ...answers) : undefined
}

export const mayQuitGroup = (api: Api, userId: number, groupId: number): boolean =>
  registryOf(api).groupOwners.every(({ findChannel, mayQuit }) => !findChannel(groupId) || mayQuit?.(userId, groupId))

export const findPersonInGroup = (api: Api, userId: number, groupId: number): Person | undefined =>
  registryOf(api).groupOwners.flatMap(({ findPerson }) => findPerson?.(userId, groupId) ?? [])[0]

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

/** Lets users begin talks of one kind. `findTopic` answers only if the thing is published and `recvId` is the person to ask about it. It may refuse the asker. */
export function offerTalks(api: Api, bizType: TalkType, findTopic: TopicFinder): void {
  registryOf(api).topicFinders.set(bizType, findTopic)
}

export const findTalkTopic = (api: Api, bizType: TalkType, wish: TalkWish) => registryOf(api).topicFinders.get(bizType)?.(wish)
