import { ChangeDetail } from '@/api/memberTool'
import { Capacity, isTemporary, Role } from '@/api/space'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Hold } from '../core/holds.ts'
import { endTodosIn } from '../notices/todos.ts'
import { alignChannels } from './channels.ts'
import { acceptSharing, chooseIdentity } from './identities.ts'
import type { Identity, Membership, Node } from './records.ts'
import { isGovernor, Spaces } from './spaces.ts'

/* The only writers of memberships. Channels and the change log follow here, and the other areas through the events. */

/** Temporary members come and go with their contracts, so the log leaves them out. */
function logChange({ world }: Api, { spaceId, nodeId, userId, role }: Membership, detail: ChangeDetail, byId?: number) {
  if (!isTemporary(role)) world.table('memberChanges').add({ spaceId, nodeId, userId, detail, byId, time: Date.now() })
}

function changeRole(api: Api, membership: Membership, role: Role, detail: ChangeDetail, byId?: number) {
  const formerRole = membership.role
  membership.role = role
  alignChannels(api, membership.userId, membership.nodeId)
  logChange(api, membership, detail, byId)
  api.events.emit('roleChanged', { membership, formerRole })
}

export interface Joining {
  userId: number
  nodeId: number
  role?: Role
  /** See `chooseIdentity`. */
  identity?: Partial<Identity>
  /** What the change log says. Without it the member was invited by `byId`, or came by scanning the space's code. */
  how?: ChangeDetail
  byId?: number
}

const weakestFirst: Role[] = [Role.TEMPORARY_USER, Role.TEMPORARY_MANAGER, Role.USER, Role.MANAGER]

/**
 * Makes someone a member of a node; joining a work unit also joins the project's root.
 * Joining again may raise a role, as when a temporary member has signed, but never lowers one. It brings a hidden space back.
 */
export function join(api: Api, joining: Joining): Membership {
  const { userId, nodeId, role = Role.USER, byId, how = byId ? ChangeDetail.INVITED : ChangeDetail.SCANNED } = joining
  const spaces = new Spaces(api)
  const space = spaces.spaceOf(nodeId)
  const identity = chooseIdentity(api, userId, nodeId, joining.identity)
  const mainNode = spaces.mainNodeOf(space.id)
  if (mainNode.id !== nodeId) join(api, { ...joining, nodeId: mainNode.id, role: isTemporary(role) ? Role.TEMPORARY_USER : Role.USER })

  const known = spaces.memberAt(userId, nodeId)
  if (known) {
    known.isHidden = false
    const isRaised = weakestFirst.indexOf(role) > weakestFirst.indexOf(known.role)
    if (isRaised) changeRole(api, known, role, isTemporary(known.role) ? how : ChangeDetail.APPOINTED, byId)
    return known
  }

  const membership = spaces.memberships.add({ userId, nodeId, spaceId: space.id, role, ...identity, joinTime: Date.now(), isHidden: false })
  if (joining.identity?.isInternal === Capacity.NATURAL_PERSON) acceptSharing(api, userId, space.industryId)
  alignChannels(api, userId, nodeId)
  logChange(api, membership, how, byId)
  api.events.emit('memberJoined', { membership })
  return membership
}

/** Whether people are left behind when someone gives up a node: in it, or below it. */
function hasOthers(api: Api, userId: number, node: Node): boolean {
  const spaces = new Spaces(api)
  return [node, ...spaces.childrenOf(node)].some(({ id }) => spaces.fullMembersOf(id).some(member => member.userId !== userId))
}

/** What keeps a governor in his role. An enterprise's authorised person has another governor as his successor once he is gone. */
function findRoleHold(api: Api, { userId, nodeId, spaceId, role }: Membership): Hold | undefined {
  const spaces = new Spaces(api)
  const node = spaces.getNode(nodeId)
  const isLast = role === Role.MANAGER && spaces.membersOf(nodeId).filter(isGovernor).length === 1
  if (isLast) return { nodeId, reason: `是「${node.name}」唯一的治理人`, remedy: hasOthers(api, userId, node) ? '任命其他治理人' : undefined }
  if (spaces.getSpace(spaceId).authPersonId === userId) return { nodeId, reason: `是「${node.name}」的授权人` }
}

/** Why a governor cannot be dismissed, if he can't. */
export function whyMustGovern(api: Api, membership: Membership): string | undefined {
  const hold = findRoleHold(api, membership)
  return hold && `该成员${hold.reason}，无法免职或移除`
}

/** Appoints a member as governor, or dismisses one. */
export function setRole(api: Api, membership: Membership, role: typeof Role.MANAGER | typeof Role.USER, byId?: number): void {
  if (membership.role === role) return
  if (!new Spaces(api).isFormal(membership)) throw new Refusal('该成员不是空间的正式成员')
  const reason = role === Role.USER && whyMustGovern(api, membership)
  if (reason) throw new Refusal(reason)
  changeRole(api, membership, role, role === Role.MANAGER ? ChangeDetail.APPOINTED : ChangeDetail.DISMISSED, byId)
}

/** Turns an enterprise's external member into an employee. */
export function makeEmployee(api: Api, membership: Membership): void {
  membership.isInternal = Capacity.EMPLOYEE
  membership.entId = membership.nodeId
  alignChannels(api, membership.userId, membership.nodeId)
  api.events.emit('roleChanged', { membership, formerRole: membership.role })
}

/** The memberships that end with this one, itself last: whoever leaves a project's root leaves its work units too. */
function endingWith(api: Api, membership: Membership): Membership[] {
  const own = new Spaces(api).membershipsOf(membership.userId, membership.spaceId)
  return own[0] === membership ? own.reverse() : [membership]
}

/** What keeps a member where he is. Temporary members come and go with their contracts. */
export function holdsOn(api: Api, membership: Membership): Hold[] {
  if (isTemporary(membership.role)) return []
  const nodeIds = endingWith(api, membership).map(({ nodeId }) => nodeId)
  return api.holds.of(membership.userId).filter(({ nodeId }) => nodeId && nodeIds.includes(nodeId))
}

/** Why a member cannot leave or be removed, if he can't. */
export function whyMustStay(api: Api, membership: Membership): string | undefined {
  const [hold] = holdsOn(api, membership)
  return hold && `该成员${hold.reason}，无法移除`
}

export function leave(api: Api, membership: Membership, byId?: number): void {
  const reason = whyMustStay(api, membership)
  if (reason) throw new Refusal(reason)
  for (const ending of endingWith(api, membership)) endMembership(api, ending, byId)
}

export function followCancellations(api: Api): void {
  const spaces = new Spaces(api)
  const membershipsOf = (id: number) => spaces.memberships.filter(({ userId }) => userId === id)
  api.holds.add(userId => membershipsOf(userId).flatMap(membership => findRoleHold(api, membership) ?? []))

  api.events.on('accountCancelled', ({ userId }) => {
    for (const space of spaces.spaces.filter(({ authPersonId }) => authPersonId === userId)) {
      space.authPersonId = spaces.governorsOf(spaces.mainNodeOf(space.id).id).find(id => id !== userId)
    }
    // Work units end before their project, which was joined first.
    for (const membership of membershipsOf(userId).reverse()) {
      if (spaces.memberships.get(membership.id)) endMembership(api, membership)
    }
  })
}

/** Ends every membership of a node that is about to be deleted, the last governor's too. */
export function emptyNode(api: Api, nodeId: number, byId?: number): void {
  for (const membership of new Spaces(api).membersOf(nodeId)) endMembership(api, membership, byId)
}

function endMembership(api: Api, membership: Membership, byId?: number) {
  const { id, userId, nodeId, spaceId } = membership
  api.world.table('memberships').remove(id)
  alignChannels(api, userId, nodeId)
  logChange(api, membership, ChangeDetail.REMOVED, byId)
  api.events.emit('memberLeft', { membership })
  // Leaving one work unit of a project changes nothing.
  if (!new Spaces(api).homeOf(userId, spaceId)) endTodosIn(api, userId, spaceId)
}
