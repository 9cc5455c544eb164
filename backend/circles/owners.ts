/*
 * Keeps circles from being left without a manager when an account is cancelled. Before the
 * cancellation it reports the circles that stand in the way; afterwards it hands the creator's
 * circles on and takes the person out of the others. Both steps ask findSuccessor, so they agree
 * on who can take over.
 */
import type { Api } from '../core/api.ts'
import { isGovernor, Spaces } from '../spaces/spaces.ts'
import { forgetPerson } from './joining.ts'
import { admit, isManager, managersOf, membersOf, tell } from './members.ts'
import type { Circle } from './records.ts'

/** A circle whose creator cancels his account passes to another governor of its organisation, or else to one of its other managers. */
export function passCirclesOn(api: Api): void {
  const { world, events, holds } = api
  const spaces = new Spaces(api)
  const createdBy = (userId: number) => world.table('circles').filter(({ createBy }) => createBy === userId)

  function findSuccessor(circle: Circle): number | undefined {
    const governorIds = spaces.membersOf(circle.orgId).filter(isGovernor).map(({ userId }) => userId)
    // Governors come before managers, and the creator, who is in both lists if he governs, is
    // skipped. With creator 4, governors [4] and managers [4, 9], the answer is 9.
    return [...governorIds, ...managersOf(api, circle)].find(userId => userId !== circle.createBy)
  }

  holds.add(userId => createdBy(userId)
    .filter(circle => !findSuccessor(circle) && membersOf(api, circle).some(member => member.userId !== userId))
    .map(circle => ({ reason: `是「${circle.circleName}」唯一的圈主`, remedy: `为「${spaces.getNode(circle.orgId).name}」任命其他治理人` })))

  events.on('accountCancelled', ({ userId }) => {
    for (const circle of createdBy(userId)) {
      const successorId = findSuccessor(circle)
      if (!successorId) continue
      // Has to happen before the loop below: isManager counts whoever is in `createBy`, so the old
      // creator would otherwise be passed over there and stay a member.
      circle.createBy = successorId
      // A governor of the organisation need not have been in the circle before.
      admit(api, circle, successorId)
      tell(api, circle, successorId, '圈主变更', `原圈主已注销账号，您已成为「${circle.circleName}」的圈主`)
    }
    for (const circle of world.table('circles').filter(row => !isManager(api, row, userId))) forgetPerson(api, circle, userId)
  })
}
