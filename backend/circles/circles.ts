/*
 * Looks up circles, decides who may found one, and turns the stored record into the answer a
 * viewer gets. The require functions hand back the circle they checked, so a caller looks up and
 * checks in one step. Rights and membership come from members.ts, and viewing a public circle can
 * itself add a member.
 */
import { CircleRole, MembershipState, type Circle as CircleAnswer } from '@/api/circle'
import { ToolCode } from '@/api/tool'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { Spaces } from '../spaces/spaces.ts'
import { holds } from '../tools/holdings.ts'
import { admit, findMember, isManager, membersOf, mustManage } from './members.ts'
import { postsOf } from './posts.ts'
import type { Circle } from './records.ts'
import { getDefinition, rulesOf, setWarrants } from './rules.ts'

export function requireCircle({ world }: Api, id: number): Circle {
  const circle = world.table('circles').get(id)
  if (!circle) throw new Refusal('圈子不存在')
  return circle
}

/**
 * An unknown id is refused before the rights are checked, since mustManage needs the record to
 * find its managers.
 */
export function requireManaged(api: Api, userId: number, circleId: number): Circle {
  const circle = requireCircle(api, circleId)
  mustManage(api, circle, userId)
  return circle
}

/** Lets through who holds the creating tool in an organisation of the industry. With `orgId` it must be that organisation or one below it. */
export function mustCreateIn(api: Api, userId: number, { industryId, orgId }: { industryId: number, orgId?: number }): void {
  const spaces = new Spaces(api)
  // All conditions must hold for the same membership: the tool held at a node in another industry,
  // or under another root when `orgId` is given, does not count.
  const isAllowed = spaces.memberships
    .filter(member => member.userId === userId && spaces.getSpace(member.spaceId).industryId === industryId)
    .filter(({ nodeId }) => orgId === undefined || spaces.getNode(nodeId).rootId === orgId)
    .some(({ nodeId }) => holds(api, userId, nodeId, ToolCode.CIRCLE_CREATE))
  if (!isAllowed) throw new Refusal('您暂无圈子创建工具使用权限')
}

export function foundCircle(api: Api, draft: Omit<Circle, 'id'>, definitionIds: number[]): Circle {
  // The record is added first because the membership and the warrants both refer to its id.
  const circle = api.world.table('circles').add(draft)
  admit(api, circle, circle.createBy)
  setWarrants(api, circle, definitionIds)
  return circle
}

export function toCircle(api: Api, circle: Circle, viewerId: number): CircleAnswer {
  const { createBy: _, ...fields } = circle
  // Must run before the members are counted: in a public circle it enters a new viewer, so 4
  // members become 5 and `memberCount` says 5.
  const member = findMember(api, circle, viewerId)
  const memberRoleKey = isManager(api, circle, viewerId) ? CircleRole.MANAGER : CircleRole.USER
  return {
    ...fields,
    industryText: api.world.table('industries').get(circle.industryId)!.name,
    memberCount: membersOf(api, circle).length,
    postCount: postsOf(api, circle).length,
    credentialList: rulesOf(api, circle)
      .map(({ definitionId }) => ({ credentialDefinitionId: definitionId, credentialName: getDefinition(api, definitionId).credentialName })),
    currentMember: member ? { memberRoleKey, memberState: MembershipState.IN_FORCE } : null,
  }
}
