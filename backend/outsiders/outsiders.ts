import { CircleType } from '@/api/circle'
import { Role, SpaceType } from '@/api/space'
import { AuthStatus } from '@/api/user'
import { enterGroup, leaveGroup } from '../chats/groups.ts'
import { foundCircle } from '../circles/circles.ts'
import { askToJoin, dismiss } from '../circles/joining.ts'
import { admit } from '../circles/members.ts'
import { placeMember } from '../contracts/members.ts'
import type { Api } from '../core/api.ts'
import type { Demo } from '../demo/index.ts'
import { inviteToContract } from '../invitations/invitations.ts'
import { applyToJoin, inviteToSpace } from '../spaces/joining.ts'
import { join, leave } from '../spaces/memberships.ts'
import { Spaces } from '../spaces/spaces.ts'
import { foundSpace } from '../spaces/structure.ts'
import { setStaff } from '../tasks/tasks.ts'
import type { User } from '../users/records.ts'
import { addUser } from '../users/users.ts'

/** `decoys` are fields that he adds to every input: the places in which he does have rights. */
export interface Outsider { user: User, decoys?: object }

/** He was a governor of every space and in all its units, channels and contracts. Then he was removed from the spaces and the circle. */
function removeFromEverything(api: Api, { chats, circles, tasks }: Demo, { id: userId }: User) {
  const { world } = api
  const spaces = new Spaces(api)
  for (const { id: nodeId, spaceId } of spaces.nodes.all()) {
    join(api, { userId, nodeId, role: spaces.mainNodeOf(spaceId).id === nodeId ? Role.MANAGER : Role.USER })
  }
  for (const { groupId } of [...spaces.channels.all(), { groupId: chats.weeklyMeeting.id }]) enterGroup(api, userId, groupId)
  for (const contract of world.table('contracts').filter(({ type }) => type !== 'CONT_INDUSTRY')) placeMember(api, contract, { userId, party: 'PARTY_A' })
  setStaff(api, tasks.hoisting, { executorIds: [...tasks.hoisting.executorIds, userId] })
  admit(api, circles.builders, userId)

  for (const { id } of spaces.spaces.all()) leave(api, spaces.homeOf(userId, id)!)
  leaveGroup(api, userId, chats.weeklyMeeting.id)
  dismiss(api, circles.builders, userId)
}

/** He is invited to every space and contract and has applied to them and to the circle, and nothing of that is answered. */
function keepWaiting(api: Api, { users, circles }: Demo, { id: userId }: User) {
  const byId = users.gu.id
  for (const { id } of api.world.table('nodes').all()) {
    inviteToSpace(api, byId, userId, id)
    applyToJoin(api, userId, id)
  }
  for (const contract of api.world.table('contracts').all()) inviteToContract(api, contract, { userId, byId, party: 'PARTY_A', isAgent: false })
  askToJoin(api, circles.builders, userId)
}

/** He governs a space of each kind and a circle, and so holds every tool, but in another industry. */
function giveOwnPlaces(api: Api, { platform }: Demo, { id: userId }: User) {
  const industryId = platform.industries.culture.id
  const found = (kind: SpaceType) => foundSpace(api, { userId, kind, name: '别家', industryId })
  const [enterprise, organisation, project] = [found(SpaceType.ENTERPRISE), found(SpaceType.ORGANISATION), found(SpaceType.PROJECT)]
  const circle = { circleName: '别家', circleDesc: '', circleAvatar: '', circleType: CircleType.BY_REQUEST, industryId, orgId: organisation.node.id }
  return { spaceId: project.space.id, opeId: project.node.id, entId: enterprise.node.id, circleId: foundCircle(api, { ...circle, createBy: userId }, []).id }
}

/** Adds the people who must get nowhere. Each is named after what he is. */
export function addOutsiders(api: Api, demo: Demo): Outsider[] {
  const [stranger, removed, waiting, rival] = ['stranger', 'removed', 'waiting', 'rival']
    .map((nickName, index) => addUser(api, `1390000000${index}`, { nickName, hasBindInviteCode: true, authStatus: AuthStatus.VERIFIED }))
  removeFromEverything(api, demo, removed!)
  keepWaiting(api, demo, waiting!)
  return [{ user: stranger! }, { user: removed! }, { user: waiting! }, { user: rival!, decoys: giveOwnPlaces(api, demo, rival!) }]
}
