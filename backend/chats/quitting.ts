import type { Api } from '../core/api.ts'
import { leaveGroup, peopleOfGroup, tellGroupChanged } from './groups.ts'
import { findGroupChannel } from './owners.ts'
import { findTalkOfGroup } from './talks.ts'

/** A plain group belongs neither to an area nor to a talk, so its managers are the only ones who can change it. */
const isPlain = (api: Api, groupId: number) => !findGroupChannel(api, groupId) && !findTalkOfGroup(api, groupId)

/** Takes someone out of his group. A plain one whose owner goes passes to another manager, or else to the longest-standing member. */
export function quit(api: Api, userId: number, groupId: number): void {
  leaveGroup(api, userId, groupId)
  const group = api.world.table('groups').get(groupId)!
  if (group.ownerId !== userId || !isPlain(api, groupId)) return
  const people = peopleOfGroup(api, groupId)
  const successor = people.find(({ isManager }) => isManager) ?? people[0]
  if (!successor) return
  successor.isManager = true
  group.ownerId = successor.userId
  tellGroupChanged(api, groupId)
}

export function followCancellations(api: Api): void {
  api.events.on('accountCancelled', ({ userId }) => {
    for (const { groupId } of api.world.table('groupMembers').filter(member => member.userId === userId && !member.quit)) {
      if (isPlain(api, groupId)) quit(api, userId, groupId)
    }
  })
}
