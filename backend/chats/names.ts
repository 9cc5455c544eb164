import { TalkType } from '@/api/talk'
import type { Api } from '../core/api.ts'
import { signingName } from '../users/users.ts'

/** What one of its members calls a group. Each side of a talk in a circle or about an opportunity sees the other person's name in it. */
export function groupNameFor({ world }: Api, groupId: number, userId: number): string {
  const talk = world.table('talks').find(each => each.groupId === groupId)
  if (!talk || talk.bizType === TalkType.CONSULTING) return world.table('groups').get(groupId)!.name
  const other = world.table('users').get(userId === talk.askerId ? talk.publisherId : talk.askerId)!
  return talk.bizType === TalkType.CIRCLE ? `${talk.bizName}-${other.nickName}` : `${signingName(other)}-${talk.bizName}`
}
