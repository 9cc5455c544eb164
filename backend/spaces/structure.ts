import { randomUUID } from 'node:crypto'
import { ChangeDetail } from '@/api/memberTool'
import { AccessRule, GovernanceModel, Role, SpaceState, SpaceType } from '@/api/space'
import { renameGroup } from '../chats/groups.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { addStandingChannels, allMembersChannelOf, governorsChannelOf } from './channels.ts'
import { emptyNode, join } from './memberships.ts'
import type { Identity, Node, Space } from './records.ts'
import { Spaces } from './spaces.ts'

const kinds = {
  [SpaceType.ORGANISATION]: { didPart: 'org', name: /^[\u4E00-\u9FA5A-Za-z\d\s（）：:《》【】、，。！？；“”‘’·\-+#&%'"]{1,20}$/ },
  [SpaceType.PROJECT]: { didPart: 'pro', name: /^[\u4E00-\u9FA5a-zA-Z0-9]{1,20}$/ },
  [SpaceType.ENTERPRISE]: { didPart: 'ent', name: /^.{1,50}$/ },
}

export function checkSpaceName(kind: SpaceType, name: string): void {
  if (!kinds[kind].name.test(name)) throw new Refusal('空间名称不符合要求')
}

/** Adds a node with its standing channels and no members. */
export function addNode(api: Api, { parent, ...fields }: Pick<Node, 'spaceId' | 'name' | 'isSigned' | 'isTaskGroup'> & { parent?: Node }): Node {
  const id = api.world.takeId()
  const node = api.world.table('nodes').add({ ...fields, id, createTime: Date.now(), parentId: parent?.id ?? 0, rootId: parent?.rootId ?? id })
  addStandingChannels(api, node)
  return node
}

export interface Founding extends Pick<Space, 'kind' | 'name'>, Partial<Omit<Space, 'id' | 'kind' | 'name'>> {
  /** The founder, who becomes the first governor. */
  userId: number
  identity?: Partial<Identity>
  /** The organisation above a lower one. The lower one is unsigned until their contract is signed. */
  parent?: Node
}

export function foundSpace(api: Api, { userId, identity, parent, ...fields }: Founding): { space: Space, node: Node } {
  const space = api.world.table('spaces').add({
    picture: '',
    state: parent ? SpaceState.UNSIGNED : SpaceState.NORMAL,
    introduction: '',
    regulation: '',
    governanceModel: GovernanceModel.GOVERNOR_DECIDES,
    accessRule: AccessRule.FREE,
    approverIds: [],
    isDataShared: true,
    isModify: false,
    did: `did:wy:${kinds[fields.kind].didPart}:${randomUUID().replaceAll('-', '').slice(0, 20).toUpperCase()}`,
    ...fields,
  })
  const node = addNode(api, { spaceId: space.id, name: space.name, parent, isSigned: space.state !== SpaceState.UNSIGNED })
  join(api, { userId, nodeId: node.id, role: Role.MANAGER, identity, how: ChangeDetail.FOUNDED })
  return { space, node }
}

/** A work unit or a lower organisation has signed its contract with the node above it. */
export function markSigned(api: Api, node: Node): void {
  const space = new Spaces(api).getSpace(node.spaceId)
  node.isSigned = true
  if (space.state === SpaceState.UNSIGNED) space.state = SpaceState.NORMAL
}

/** The standing channels bear the node's name, so they are renamed with it. */
export function renameNode(api: Api, node: Node, name: string): void {
  api.events.emit('nodeRenaming', { node, name })
  for (const channel of [allMembersChannelOf(api, node.id), governorsChannelOf(api, node.id)]) {
    channel.name = channel.name.replace(node.name, () => name)
    renameGroup(api, channel.groupId, channel.name)
  }
  node.name = name
}

/** Deletes a node that has nothing below it, and with a space's only node the space. */
export function removeNode(api: Api, node: Node, byId?: number): void {
  const { spaces, nodes, channels } = new Spaces(api)
  emptyNode(api, node.id, byId)
  for (const { id } of channels.filter(({ nodeId }) => nodeId === node.id)) channels.remove(id)
  nodes.remove(node.id)
  if (!nodes.find(({ spaceId }) => spaceId === node.spaceId)) spaces.remove(node.spaceId)
}
