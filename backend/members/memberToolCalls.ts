import { inviteToSpace as inviteCall } from '@/api/joining'
import { findToolMembers, getAgentInfo, getMemberCount, MemberState, modifyInternal, TargetRole, userRoleModify, type ToolMember } from '@/api/memberTool'
import { Capacity, isTemporary, Role, SpaceType } from '@/api/space'
import { JoinOrder } from '@/api/spaceMember'
import { RoleChangeType } from '@/api/vote'
import { formatTime, pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { enterpriseNameOf } from '../spaces/identities.ts'
import { inviteToSpace, isOpen } from '../spaces/joining.ts'
import { holdsOn, makeEmployee } from '../spaces/memberships.ts'
import type { Membership } from '../spaces/records.ts'
import { isAuthenticated, isGovernor, Spaces } from '../spaces/spaces.ts'
import { mustHoldMemberTool } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import { changeRole, pendingRoleChanges } from '../votes/roleChanges.ts'
import { sortByJoinTime } from './memberCalls.ts'
import { toMember } from './toMember.ts'

const roleChanges: Record<TargetRole, RoleChangeType> = { MANAGER: RoleChangeType.APPOINT, USER: RoleChangeType.DISMISS, OTHER: RoleChangeType.REMOVE }

/** The member tool. Whoever holds it sees the members of its node, and the node's governors among them change those members. */
export function memberToolCalls(api: Api): void {
  const spaces = new Spaces(api)

  const stateOf = (member: Membership) => pendingRoleChanges(api, member).length ? MemberState.UNDER_VOTE : MemberState.NORMAL

  function toToolMember(member: Membership): ToolMember {
    const { userProPostRespList: posts, contractRespList, ...person } = toMember(api, member)
    const { kind, governanceModel } = spaces.getSpace(member.spaceId)
    return {
      ...person,
      entId: member.entId,
      entName: enterpriseNameOf(api, member.entId),
      joinTime: formatTime(member.joinTime),
      governanceModel,
      memberState: stateOf(member),
      contractRespList,
      userProPostRespList: kind === SpaceType.PROJECT && posts?.length ? [{ userId: member.userId, proPostList: posts }] : [],
      digitalSpaceMemberOperateRespList: pendingRoleChanges(api, member).map(({ change, vote }) => ({ operateType: change.type, voteId: vote.id })),
    }
  }

  const memberQuery = {
    opeId: read.id,
    roleKey: read.optional(read.oneOf(Role)),
    isInternal: read.optional(read.oneOf(Capacity)),
    joinTimeSort: read.optional(read.oneOf(JoinOrder)),
    ...read.paging,
  }
  api.answer(findToolMembers, memberQuery, (user, { opeId, roleKey, isInternal, joinTimeSort, ...paging }) => {
    mustHoldMemberTool(api, user, opeId)
    const governorsFirst = spaces.fullMembersOf(opeId)
      .filter(member => (!roleKey || member.role === roleKey) && (isInternal === undefined || member.isInternal === isInternal))
      .sort((a, b) => Number(isGovernor(b)) - Number(isGovernor(a)))
    const { data, totalCount } = pageOf(sortByJoinTime(governorsFirst, joinTimeSort), paging)
    return { data: data.map(toToolMember), totalCount }
  })

  api.answer(getMemberCount, { opeId: read.id }, (user, { opeId }) => {
    spaces.mustBeIn(user, spaces.getNode(opeId).spaceId)
    const members = spaces.fullMembersOf(opeId)
    return { memberCount: members.length, managerCount: members.filter(isGovernor).length }
  })

  api.answer(getAgentInfo, { partyId: read.id, userId: read.id }, (user, { partyId, userId }) => {
    mustHoldMemberTool(api, user, partyId)
    const member = spaces.memberAt(userId, partyId)
    const contractList = member ? holdsOn(api, member).flatMap(({ contract }) => contract ? [{ id: contract.id, contName: contract.name }] : []) : []
    return { isAgent: contractList.length > 0, contractList }
  })

  // An invitation takes a person past the admission rule.
  api.answer(inviteCall, { opeId: read.id, userIdSet: read.list(read.id) }, (user, { opeId, userIdSet }) => {
    mustHoldMemberTool(api, user, opeId)
    if (userIdSet.includes(user.id)) throw new Refusal('不能邀请自己')
    if (userIdSet.some(userId => spaces.users.get(userId)?.deleted !== false)) throw new Refusal('用户不存在')
    for (const userId of userIdSet) {
      const invitation = api.world.table('invitations').find(row => row.userId === userId && row.nodeId === opeId && isOpen(row))
      if (!invitation && !spaces.memberAt(userId, opeId)) inviteToSpace(api, user.id, userId, opeId)
    }
  })

  function getGovernedMember(user: User, memberId: number): Membership {
    const member = spaces.memberships.get(memberId)
    if (!member || isTemporary(member.role)) throw new Refusal('该成员已不在空间内')
    if (spaces.roleAt(user.id, member.nodeId) !== Role.MANAGER) throw new Refusal('您不是治理人，无法进行该操作')
    mustHoldMemberTool(api, user, member.nodeId)
    return member
  }

  // The call also names a governance model. It is not read, or a caller could skip the vote.
  api.answer(userRoleModify, { memberId: read.id, roleKey: read.oneOf(TargetRole) }, (user, { memberId, roleKey }) => {
    const member = getGovernedMember(user, memberId)
    if (roleKey === TargetRole.OTHER && spaces.getSpace(member.spaceId).kind === SpaceType.ENTERPRISE) throw new Refusal('企业空间不支持移除成员')
    const vote = changeRole(api, member, roleChanges[roleKey], user.id)
    return vote ? { voteId: vote.id, memberState: stateOf(member) } : null
  })

  api.answer(modifyInternal, { id: read.id }, (user, { id }) => {
    const member = getGovernedMember(user, id)
    if (!isAuthenticated(spaces.getSpace(member.spaceId))) throw new Refusal('仅已认证的企业可以设置内部成员')
    if (member.isInternal === Capacity.EMPLOYEE) throw new Refusal('该成员已是内部成员')
    makeEmployee(api, member)
  })
}
