/*
 * Answers the calls about the people in a circle: listing them, joining, leaving, removal and the
 * review of requests. It checks rights and shapes the answers, while joining.ts holds the rules
 * and changes the records. Where a call names a membership or a request by id, the circle is taken
 * from that record and the manager check is made against it.
 */
import { applyJoinCircle, checkInsideCircle, exitCircle, findCircleMembers, getCircleManagers, getCircleMember } from '@/api/circleMember'
import { getJoinRequests, MemberSort, removeCircleMember, reviewJoinRequest, ReviewState, type CircleMember } from '@/api/circleMember'
import { isFound } from '@/common/isFound'
import { formatIfSet, formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { requireCircle, requireManaged } from './circles.ts'
import { askToJoin, decideRequest, dismiss, requestsOf } from './joining.ts'
import { findMember, isManager, managersOf, membersOf, tell, toPerson } from './members.ts'
import type { Circle, Member } from './records.ts'
import { isHeld, nameOf, warrantsIn } from './warrants.ts'

const inCircle = { circleId: read.id }

export function memberCalls(api: Api): void {
  const { world } = api

  // The `id` is that of the membership, while `userId` names the person; getCircleMember expects
  // the former and removeCircleMember the latter. Only warrants that isHeld accepts are listed, so
  // their number is also what WARRANTS_FIRST sorts by.
  const toMember = (circle: Circle, { id, userId, joinTime }: Member): CircleMember => ({
    ...toPerson(api, circle, userId),
    id,
    joinTime: formatTime(joinTime),
    circleMemberCredentialRespList: warrantsIn(api, circle, userId)
      .filter(isHeld)
      .map(warrant => ({ credentialName: nameOf(api, warrant), expireTime: formatIfSet(warrant.expireTime) })),
  })

  api.answer(getCircleManagers, inCircle, (_user, { circleId }) => {
    const circle = requireCircle(api, circleId)
    const managerIds = managersOf(api, circle)
    // Starts from the members because the answer needs a membership id. The managers' names and
    // ids are open to any user, also outside the circle.
    return membersOf(api, circle).filter(({ userId }) => managerIds.includes(userId)).map(({ id, userId }) => ({ ...toPerson(api, circle, userId), id }))
  })

  api.answer(findCircleMembers, { ...inCircle, search: read.optional(read.text(200), ''), sort: read.oneOf(MemberSort) }, (user, { circleId, search, sort }) => {
    const circle = requireManaged(api, user.id, circleId)
    // The list is put in order of joining first, and the other orders build on it.
    const members = membersOf(api, circle)
      .sort((a, b) => a.joinTime - b.joinTime)
      .map(member => toMember(circle, member))
      .filter(({ nickName }) => isFound(nickName, search))
    if (sort === MemberSort.NEWEST_FIRST) members.reverse()
    // The sort is stable, so equal counts stay in order of joining: A, B and C, who joined in that
    // order with 1, 3 and 1 warrants, come out as B, A, C.
    if (sort === MemberSort.WARRANTS_FIRST) members.sort((a, b) => b.circleMemberCredentialRespList.length - a.circleMemberCredentialRespList.length)
    return members
  })

  api.answer(getCircleMember, { id: read.id }, (user, { id }) => {
    const member = world.table('circleMembers').get(id)
    if (!member) return null
    // The phone number is added here and not in toMember, so the lists do not carry it. The
    // manager check runs before the user is read.
    return { ...toMember(requireManaged(api, user.id, member.circleId), member), phoneNo: world.table('users').get(member.userId)!.phoneNo }
  })

  api.answer(removeCircleMember, { ...inCircle, userId: read.id }, (user, { circleId, userId }) => {
    const circle = requireManaged(api, user.id, circleId)
    // Caught here to give a message that fits a removal; dismiss would refuse too, but in words
    // meant for someone leaving.
    if (isManager(api, circle, userId)) throw new Refusal('不能移除圈主')
    // Comes before the notice because it can still refuse, as for a public circle, and then nobody
    // must be told of a removal.
    dismiss(api, circle, userId)
    tell(api, circle, userId, '已被移出圈子', `您已被移出「${circle.circleName}」，在该圈子获得的权证已失效`)
  })

  api.answer(exitCircle, inCircle, (user, { circleId }) => dismiss(api, requireCircle(api, circleId), user.id))
  // For a public circle this is always true, and asking enters the user as a member.
  api.answer(checkInsideCircle, inCircle, (user, { circleId }) => !!findMember(api, requireCircle(api, circleId), user.id))

  api.answer(applyJoinCircle, { ...inCircle, applyReason: read.optional(read.text(200), '') }, (user, { circleId, applyReason }) => {
    askToJoin(api, requireCircle(api, circleId), user.id, applyReason)
  })

  api.answer(getJoinRequests, inCircle, (user, { circleId }) => {
    const circle = requireManaged(api, user.id, circleId)
    // Decided requests stay in the list beside the pending ones, the latest application first. One
    // person can appear several times after a rejection or a return.
    return requestsOf(api, circle).sort((a, b) => b.applyTime - a.applyTime).map(({ id, userId, reason, state, applyTime, reviewTime }) => ({
      ...toPerson(api, circle, userId),
      id,
      applyReason: reason,
      applyState: state,
      applyTime: formatTime(applyTime),
      reviewTime: formatIfSet(reviewTime),
    }))
  })

  // PENDING is not accepted as a decision, so a request cannot be put back to waiting.
  api.answer(reviewJoinRequest, { id: read.id, applyState: read.oneOf([ReviewState.APPROVED, ReviewState.REJECTED]) }, (user, { id, applyState }) => {
    const request = world.table('circleJoinRequests').get(id)
    if (!request) throw new Refusal('该申请不存在')
    // requireManaged runs as the argument is worked out, so a user who is no manager is refused
    // before the request is touched.
    decideRequest(api, requireManaged(api, user.id, request.circleId), request, applyState)
  })
}
