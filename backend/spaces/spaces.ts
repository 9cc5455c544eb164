import { randomUUID } from 'node:crypto'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { enterGroup } from '../chats/groups.ts'
import type { Channel, Kind, Membership, Node, Role, Space } from './records.ts'
import type { User } from '../users/records.ts'

const kindNames = { 0: 'org', 1: 'pro', 2: 'ent' }
const isGovernor = ({ role }: Membership) => role === 'MANAGER'

const nameRules: Record<Kind, RegExp> = {
  0: /^[\u4E00-\u9FA5A-Za-z\d\s（）：:《》【】、，。！？；“”‘’·\-+#&%'"]{1,20}$/,
  1: /^[\u4E00-\u9FA5a-zA-Z0-9]{1,20}$/,
  2: /^.{1,50}$/,
}
export function toSpaceName(kind: Kind, text: unknown): string {
  const name = String(text ?? '').trim()
  if (!nameRules[kind]?.test(name)) throw new Refusal('空间名称不符合要求')
  return name
}

/** What the services know about spaces. Every number is counted from the records. */
export class Spaces {
  readonly spaces
  readonly nodes
  readonly memberships
  readonly channels
  readonly credentials
  readonly users
  private readonly groups

  constructor(private readonly api: Api) {
    const { world } = api
    this.spaces = world.table('spaces')
    this.nodes = world.table('nodes')
    this.memberships = world.table('memberships')
    this.channels = world.table('channels')
    this.credentials = world.table('credentials')
    this.users = world.table('users')
    this.groups = world.table('groups')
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
  membersOf = (nodeId: number): Membership[] => this.memberships.filter(member => member.nodeId === nodeId)
  membershipsOf = (userId: number, spaceId: number): Membership[] =>
    this.memberships.filter(member => member.userId === userId && member.spaceId === spaceId)

  /** Every person once, with the strongest role. */
  peopleOf(spaceId: number): Membership[] {
    const people = new Map<number, Membership>()
    for (const member of this.memberships.filter(row => row.spaceId === spaceId)) {
      const known = people.get(member.userId)
      if (!known || (isGovernor(member) && !isGovernor(known))) people.set(member.userId, member)
    }
    return [...people.values()]
  }

  /** The authenticated enterprises whose people work in a space, with those people. */
  enterprisesOf(spaceId: number): { enterprise: Space, people: Membership[] }[] {
    const people = this.peopleOf(spaceId)
    return this.spaces.filter(({ kind, state }) => kind === 2 && state === 0)
      .map(enterprise => ({ enterprise, people: people.filter(({ userId }) => this.membershipsOf(userId, enterprise.id).length) }))
      .filter(row => row.people.length)
  }

  /** The membership with which a person works in a space: at the root where there is one. */
  homeOf(userId: number, spaceId: number): Membership | undefined {
    const own = this.membershipsOf(userId, spaceId)
    return own.find(({ nodeId }) => this.getNode(nodeId).rootId === nodeId) ?? own[0]
  }

  roleAt = (userId: number, nodeId: number): Role | '' => this.membersOf(nodeId).find(member => member.userId === userId)?.role ?? ''
  /** Who decides about a node. A work unit without governors falls to those of its project. */
  governorsOf(nodeId: number): number[] {
    const own = this.membersOf(nodeId).filter(isGovernor)
    return (own.length ? own : this.membersOf(this.getNode(nodeId).rootId).filter(isGovernor)).map(({ userId }) => userId)
  }

  mustBeIn(user: User, spaceId: number): void {
    if (!this.membershipsOf(user.id, spaceId).length) throw new Refusal('您不在该数字空间内')
  }

  mustGovern(user: User, nodeId: number): void {
    if (![nodeId, this.getNode(nodeId).rootId].some(id => this.roleAt(user.id, id) === 'MANAGER')) throw new Refusal('抱歉，该操作仅向治理人开放')
  }

  /** Joining again lowers no role and doubles nothing; it brings a hidden space back. */
  join(userId: number, nodeId: number, role: Role = 'USER', isInternal: 0 | 1 = 0): Membership {
    const { spaceId } = this.getNode(nodeId)
    let member = this.membersOf(nodeId).find(row => row.userId === userId)
    if (!member) {
      member = this.memberships.add({ userId, nodeId, spaceId, role, isInternal, joinTime: Date.now(), isHidden: false })
      const type = role === 'MANAGER' ? 2 : 1
      const isHeld = this.credentials.find(row => row.userId === userId && row.spaceId === spaceId && row.type === type)
      if (!isHeld) this.credentials.add({ userId, spaceId, type, isAnnounced: false })
    }
    else if (member.role.startsWith('TEMPORARY') || role === 'MANAGER') member.role = role
    member.isHidden = false
    if (role === 'MANAGER') this.enterGovernorsChannel(userId, nodeId)
    return member
  }

  governorsChannelOf = (nodeId: number): Channel | undefined => this.channels.find(row => row.nodeId === nodeId && row.subType === 1)

  private enterGovernorsChannel(userId: number, nodeId: number) {
    const { name, spaceId } = this.getNode(nodeId)
    const channel = this.governorsChannelOf(nodeId) ?? this.channels.add({
      nodeId,
      spaceId,
      name: `${name}治理人`,
      type: 0,
      subType: 1,
      groupId: this.groups.add({ name: `${name}治理人`, headImageThumb: '' }).id,
    })
    this.enterGroup(userId, channel.groupId, true)
  }

  enterGroup(userId: number, groupId: number, isManager = false): void {
    enterGroup(this.api, userId, this.groups.get(groupId)!, isManager)
  }

  addNode({ parent, ...node }: { spaceId: number, name: string, parent?: Node, isSigned?: boolean, id?: number }): Node {
    const added = this.nodes.add({ isSigned: true, createTime: Date.now(), ...node, parentId: parent?.id ?? 0, rootId: parent?.rootId ?? 0 })
    added.rootId ||= added.id
    return added
  }

  /** A space with its first node and governor. */
  create({ userId, parent, ...space }: { userId: number, parent?: Node, isInternal?: 0 | 1 } & Pick<Space, 'kind' | 'name'> & Partial<Space>) {
    const added = this.spaces.add({
      picture: '',
      state: 0,
      introduction: '',
      regulation: '',
      needsApproval: false,
      isDataShared: true,
      isModify: false,
      did: `did:wy:${kindNames[space.kind]}:${randomUUID().replaceAll('-', '').slice(0, 20).toUpperCase()}`,
      ...space,
    })
    const node = this.addNode({ spaceId: added.id, name: added.name, parent, isSigned: !parent })
    this.join(userId, node.id, 'MANAGER', space.isInternal)
    return { space: added, node }
  }
}
