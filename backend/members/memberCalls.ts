import { Role } from '@/api/space'
import { findSpaceMembers, getDistinctMembers, getMemberships, JoinOrder, type SpaceMembership } from '@/api/spaceMember'
import { pageOf } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Membership } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { roleNames, toMember } from './toMember.ts'

/** Without an order the members stay as they are. */
export function sortByJoinTime(members: Membership[], order?: JoinOrder): Membership[] {
  if (order === undefined) return members
  const earliestFirst = [...members].sort((a, b) => a.joinTime - b.joinTime)
  return order === JoinOrder.EARLIEST_FIRST ? earliestFirst : earliestFirst.reverse()
}

/** Who is in a space. */
export function memberCalls(api: Api): void {
  const spaces = new Spaces(api)

  function toMembership({ id, userId, spaceId, entId, isInternal, role }: Membership): SpaceMembership {
    const { nickName, headImageUrl } = spaces.personIn(spaceId, userId)
    return { id, userId, nickName, headImageUrl, entId, isInternal, roleKey: role, roleText: roleNames[role] }
  }

  const membershipQuery = {
    spaceId: read.id,
    opeId: read.optional(read.id),
    userId: read.optional(read.id),
    excludeRoleKeySet: read.optional(read.list(read.oneOf(Role)), []),
  }
  api.answer(getMemberships, membershipQuery, (user, { spaceId, opeId, userId, excludeRoleKeySet }) => {
    if (userId !== user.id) spaces.mustBeIn(user, spaceId)
    const members = userId ? spaces.membershipsOf(userId, spaceId) : spaces.membersOf(opeId ?? spaces.mainNodeOf(spaceId).id)
    return members.filter(member => member.spaceId === spaceId && !excludeRoleKeySet.includes(member.role)).map(toMembership)
  })

  api.answer(getDistinctMembers, { spaceId: read.id, excludeRoleKeySet: membershipQuery.excludeRoleKeySet }, (user, { spaceId, excludeRoleKeySet }) => {
    spaces.mustBeIn(user, spaceId)
    return spaces.peopleOf(spaceId).filter(({ role }) => !excludeRoleKeySet.includes(role)).map(toMembership)
  })

  const memberQuery = { spaceId: read.id, roleKey: read.optional(read.oneOf(Role)), joinTimeSort: read.optional(read.oneOf(JoinOrder)), ...read.paging }
  api.answer(findSpaceMembers, memberQuery, (user, { spaceId, roleKey, joinTimeSort, ...paging }) => {
    spaces.mustBeFormal(user, spaceId)
    const people = spaces.peopleOf(spaceId).filter(({ role }) => !roleKey || role === roleKey)
    return pageOf(sortByJoinTime(people, joinTimeSort).map(member => toMember(api, member)), paging)
  })
}
