import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { GroupMember } from './records.ts'

/** The members who have not left the group. */
export const peopleOfGroup = ({ world }: Api, groupId: number): GroupMember[] =>
  world.table('groupMembers').filter(row => row.groupId === groupId && !row.quit)

export const findGroupMember = (api: Api, userId: number, groupId: number): GroupMember | undefined =>
  peopleOfGroup(api, groupId).find(row => row.userId === userId)

export function mustBeInGroup(api: Api, userId: number, groupId: number): GroupMember {
  const member = findGroupMember(api, userId, groupId)
  if (!member) throw new Refusal('您不在该群聊中')
  return member
}
