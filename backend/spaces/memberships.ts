import { Capacity, isTemporary, Role } from '@/api/space'
import { enums } from '@/common/enums'
import { contractsRepresentedBy, leadsUnsignedContract } from '../contracts/contracts.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { alignChannels } from './channels.ts'
import { acceptSharing, chooseIdentity } from './identities.ts'
import type { ChangeDetail, Identity, Membership, Node } from './records.ts'
import { isGovernor, Spaces } from './spaces.ts'

/* The only writers of memberships. Channels and the change log follow here, and the other areas through the events. */

const { SCANEJOIN, INVITEJOIN, EXEMPTGOVERNANCE, ENHANCEGOVERNANCE, DELETEMEMBER } = enums.CHANGE_DETAIL_TYPE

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
  const { userId, nodeId, role = Role.USER, byId, how = byId ? INVITEJOIN : SCANEJOIN } = joining
  const spaces = new Spaces(api)
  const space = spaces.spaceOf(nodeId)
  const identity = chooseIdentity(api, userId, nodeId, joining.identity)
  const mainNode = spaces.mainNodeOf(space.id)
  if (mainNode.id !== nodeId) join(api, { ...joining, nodeId: mainNode.id, role: isTemporary(role) ? Role.TEMPORARY_USER : Role.USER })

  const known = spaces.memberAt(userId, nodeId)
  if (known) {
    known.isHidden = false
    const isRaised = weakestFirst.indexOf(role) > weakestFirst.indexOf(known.role)
    if (isRaised) changeRole(api, known, role, isTemporary(known.role) ? how : ENHANCEGOVERNANCE, byId)
    return known
  }

  const membership = spaces.memberships.add({ userId, nodeId, spaceId: space.id, role, ...identity, joinTime: Date.now(), isHidden: false })
  if (joining.identity?.isInternal === Capacity.NATURAL_PERSON) acceptSharing(api, userId, space.industryId)
  alignChannels(api, userId, nodeId)
  logChange(api, membership, how, byId)
  api.events.emit('memberJoined', { membership })
  return membership
}

/** Why a governor cannot be dismissed, if he can't. */
export function whyMustGovern(api: Api, membership: Membership): string | undefined {
  const spaces = new Spaces(api)
  if (spaces.getSpace(membership.spaceId).authPersonId === membership.userId) return '该成员是企业的授权人，无法免职或移除'
  const isLast = isGovernor(membership) && spaces.membersOf(membership.nodeId).filter(isGovernor).length === 1
  if (isLast) return '该成员是唯一的治理人，无法免职或移除'
}

/** Appoints a member as governor, or dismisses one. */
export function setRole(api: Api, membership: Membership, role: typeof Role.MANAGER | typeof Role.USER, byId?: number): void {
  if (membership.role === role) return
  if (!new Spaces(api).isFormal(membership)) throw new Refusal('该成员不是空间的正式成员')
  const reason = role === Role.USER && whyMustGovern(api, membership)
  if (reason) throw new Refusal(reason)
  changeRole(api, membership, role, role === Role.MANAGER ? ENHANCEGOVERNANCE : EXEMPTGOVERNANCE, byId)
}

/** Turns an enterprise's external member into an employee. */
export function makeEmployee(api: Api, membership: Membership): void {
  membership.isInternal = Capacity.EMPLOYEE
  membership.entId = membership.nodeId
  alignChannels(api, membership.userId, membership.nodeId)
  api.events.emit('roleChanged', { membership, formerRole: membership.role })
}

/** The memberships that end with this one, itself last: whoever leaves a project's root leaves its work units too. */
export function endingWith(api: Api, membership: Membership): Membership[] {
  const own = new Spaces(api).membershipsOf(membership.userId, membership.spaceId)
  return own[0] === membership ? own.reverse() : [membership]
}

/** Why a member cannot leave or be removed, if he can't. */
export function whyMustStay(api: Api, membership: Membership): string | undefined {
  for (const ending of endingWith(api, membership)) {
    const reason = whyMustGovern(api, ending)
    if (reason) return ending === membership ? reason : `该成员是「${new Spaces(api).getNode(ending.nodeId).name}」唯一的治理人，无法移除`
    if (contractsRepresentedBy(api, ending.userId, ending.nodeId).length) return '该成员是空间内签约频道的签约代表，无法移除'
    if (!isTemporary(ending.role) && leadsUnsignedContract(api, ending.userId, ending.nodeId)) return '该成员发起的合约尚未签署，无法移除'
  }
}

export function leave(api: Api, membership: Membership, byId?: number): void {
  const reason = whyMustStay(api, membership)
  if (reason) throw new Refusal(reason)
  for (const ending of endingWith(api, membership)) endMembership(api, ending, byId)
}

/** A node in which the user is the only governor of other people. */
export function findDependentNode(api: Api, userId: number): Node | undefined {
  const spaces = new Spaces(api)
  const dependsOnHim = ({ nodeId }: Membership) => {
    const others = spaces.membersOf(nodeId).filter(member => member.userId !== userId && spaces.isFormal(member))
    return others.length > 0 && !others.some(isGovernor)
  }
  return spaces.nodes.get(spaces.memberships.filter(member => member.userId === userId && isGovernor(member)).find(dependsOnHim)?.nodeId)
}

/** A cancelled account leaves its spaces. Where it must stay, as a signing representative does, it no longer governs beside others. */
export function giveUpMemberships(api: Api, userId: number): void {
  const spaces = new Spaces(api)
  for (const membership of spaces.memberships.filter(member => member.userId === userId && !isTemporary(member.role)).reverse()) {
    const hasFellowGovernor = spaces.membersOf(membership.nodeId).some(member => member !== membership && isGovernor(member))
    if (!whyMustStay(api, membership)) leave(api, membership)
    else if (isGovernor(membership) && hasFellowGovernor) changeRole(api, membership, Role.USER, EXEMPTGOVERNANCE)
  }
}

/** Ends every membership of a node that is about to be deleted, the last governor's too. */
export function emptyNode(api: Api, nodeId: number, byId?: number): void {
  for (const membership of new Spaces(api).membersOf(nodeId)) endMembership(api, membership, byId)
}

function endMembership(api: Api, membership: Membership, byId?: number) {
  api.world.table('memberships').remove(membership.id)
  alignChannels(api, membership.userId, membership.nodeId)
  logChange(api, membership, DELETEMEMBER, byId)
  api.events.emit('memberLeft', { membership })
}
