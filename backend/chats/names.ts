import { TalkType } from '@/api/talk'
import type { Api } from '../core/api.ts'
import { byNickname, pictureOf, signingName } from '../users/users.ts'
import { findPersonInGroup, type Person } from './owners.ts'

/** Somebody as a chat shows him: by his nickname to friends and in a talk from a circle, in a space's channel as that space names him, and elsewhere by the name with which he signs. */
export function personInChat(api: Api, userId: number, groupId?: number): Person {
  const user = api.world.table('users').get(userId)!
  if (!groupId || api.world.table('talks').find(talk => talk.groupId === groupId)?.bizType === TalkType.CIRCLE) return byNickname(user)
  return findPersonInGroup(api, userId, groupId) ?? { nickName: signingName(user), headImageUrl: pictureOf(user) }
}

/** What one of its members calls a group. Each side of a talk in a circle or about an opportunity sees the other person's name in it. */
export function groupNameFor({ world }: Api, groupId: number, userId: number): string {
  const talk = world.table('talks').find(each => each.groupId === groupId)
  if (!talk || talk.bizType === TalkType.CONSULTING) return world.table('groups').get(groupId)!.name
  const other = world.table('users').get(userId === talk.askerId ? talk.publisherId : talk.askerId)!
  return talk.bizType === TalkType.CIRCLE ? `${talk.bizName}-${other.nickName}` : `${signingName(other)}-${talk.bizName}`
}
