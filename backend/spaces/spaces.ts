import { AccessRule, Capacity, isTemporary, Role, SpaceState, SpaceType } from '@/api/space'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { User } from '../users/records.ts'
import { organisationName, pictureOf, verifiedName } from '../users/users.ts'
import type { Membership, Node, Space } from './records.ts'

export const isGovernor = ({ role }: Membership): boolean => role === Role.MANAGER
export const isAuthenticated = ({ kind, state }: Space): boolean => kind === SpaceType.ENTERPRISE && state === SpaceState.NORMAL

/** Looks up spaces, their nodes and their people. What changes them stands in `structure.ts` and `memberships.ts`. */
export class Spaces {
  readonly spaces
  readonly nodes
  readonly memberships
  readonly channels
  readonly users

  constructor({ world }: Api) {
    this.spaces = world.table('spaces')
    this.nodes = world.table('nodes')
    this.memberships = world.table('memberships')
    this.channels = world.table('channels')
    this.users = world.table('users')
  }

  getSpace(id: unknown): Space {
    const space = this.spaces.get(id)
    if (!space) throw new Refusal('数字空间不存在')
    return space
  }

  getNode(id: unknown): Node {
    const node = this.nodes.get(id)
    if (!node) throw new Refusal('空间节点不存在')
    return node
  }

  spaceOf = (nodeId: unknown): Space => this.getSpace(this.getNode(nodeId).spaceId)
  childrenOf = (node: Node): Node[] => this.nodes.filter(({ parentId }) => parentId === node.id)
  /** The node that stands for a whole space: a project's root, and the only node of the other kinds. */
  mainNodeOf = (spaceId: number): Node => this.getNode(this.nodes.find(node => node.spaceId === spaceId)?.id)

  membersOf = (nodeId: number): Membership[] => this.memberships.filter(member => member.nodeId === nodeId)
  /** Who counts as a member. A temporary one belongs only to the contract that he signs. */
  fullMembersOf = (nodeId: number): Membership[] => this.membersOf(nodeId).filter(({ role }) => !isTemporary(role))
  memberAt = (userId: number, nodeId: number): Membership | undefined => this.membersOf(nodeId).find(member => member.userId === userId)
  roleAt = (userId: number, nodeId: number): Role | '' => this.memberAt(userId, nodeId)?.role ?? ''
  membershipsOf = (userId: number, spaceId: number): Membership[] =>
    this.memberships.filter(member => member.userId === userId && member.spaceId === spaceId)

  /** The membership with which a person works in a space. Whoever is in a work unit is in the project's root too, and joined that first. */
  homeOf = (userId: number, spaceId: number): Membership | undefined => this.membershipsOf(userId, spaceId)[0]

  /** How a space shows a person: by the name that his privacy settings list for its kind, or else by his nickname. */
  personIn(spaceId: number, userId: number): { nickName: string, headImageUrl: string } {
    const user = this.users.get(userId)!
    const name = (this.getSpace(spaceId).kind === SpaceType.ORGANISATION ? organisationName(user) : verifiedName(user)) || user.nickName
    return { nickName: name, headImageUrl: pictureOf(user, name) }
  }

  /** The members of a space. In a project those of its work units are at its root too, and only who governs that governs the project. */
  peopleOf = (spaceId: number): Membership[] => this.fullMembersOf(this.mainNodeOf(spaceId).id)

  /** A formal member is neither there only to sign nor an enterprise's external member. */
  isFormal = ({ role, isInternal, spaceId }: Membership): boolean =>
    !isTemporary(role) && (isInternal === Capacity.EMPLOYEE || this.getSpace(spaceId).kind !== SpaceType.ENTERPRISE)

  /** The enterprises whose employees work in a space, with those people. */
  enterprisesOf(spaceId: number): { enterprise: Space, people: Membership[] }[] {
    const employees = this.peopleOf(spaceId).filter(({ isInternal }) => isInternal === Capacity.EMPLOYEE)
    return [...new Set(employees.map(({ entId }) => entId))]
      .map(entId => ({ enterprise: this.spaceOf(entId), people: employees.filter(member => member.entId === entId) }))
  }

  /** Who decides about a node. A work unit without governors falls to those of its project. */
  governorsOf(nodeId: number): number[] {
    const own = this.membersOf(nodeId).filter(isGovernor)
    return (own.length ? own : this.membersOf(this.getNode(nodeId).rootId).filter(isGovernor)).map(({ userId }) => userId)
  }

  /** Who answers an application to join. Where no named approver is left the governors do, or nobody could ever join. */
  approversOf(nodeId: number): number[] {
    const { id, accessRule, approverIds } = this.spaceOf(nodeId)
    const named = accessRule === AccessRule.NAMED_APPROVERS ? approverIds.filter(userId => this.homeOf(userId, id)) : []
    return named.length ? named : this.governorsOf(nodeId)
  }

  mustBeIn(user: User, spaceId: number): void {
    if (!this.homeOf(user.id, spaceId)) throw new Refusal('您不在该数字空间内')
  }

  /** Anybody becomes a temporary member by replying to a published invitation, so a space's own affairs need more than `mustBeIn`. */
  mustBeFormal(user: User, spaceId: number): void {
    this.mustBeIn(user, spaceId)
    if (!this.isFormal(this.homeOf(user.id, spaceId)!)) throw new Refusal('您非空间正式成员，无法使用本功能')
  }

  /** True for the governors of the node, and for those at the top of its tree who are in the node's space. */
  governs(user: User, nodeId: number): boolean {
    const { spaceId, rootId } = this.getNode(nodeId)
    return !!this.homeOf(user.id, spaceId) && [nodeId, rootId].some(id => this.roleAt(user.id, id) === Role.MANAGER)
  }

  mustGovern(user: User, nodeId: number): void {
    if (!this.governs(user, nodeId)) throw new Refusal('抱歉，该操作仅向治理人开放')
  }
}
