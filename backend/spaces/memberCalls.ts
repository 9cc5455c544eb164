/*
 * Answers who belongs to a space or node, which spaces a user has joined, and how an enterprise's
 * people are spread over the spaces of an industry. Calls about one space first check the caller
 * with `mustBeIn`, while the address books start from the caller's own memberships. `toMember`
 * turns a membership into the full answer row for most of the lists, and `sharedSpaces` supplies
 * the three industry calls. Nothing is written here: each answer is computed from the world's
 * tables when it is asked for.
 */
import { formatTime, pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Membership, Node, Space } from './records.ts'
import type { User } from '../users/records.ts'
import { Spaces } from './spaces.ts'
import { findContractMember, postsOf } from '../contracts/contractCalls.ts'
import { findFriendship } from '../contacts/friendCalls.ts'

/** Who is in a space, and in which spaces someone is. */
export function memberCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const industries = world.table('industries')
  const contracts = world.table('contracts')
  const contractMembers = world.table('contractMembers')

  api.post('/zanth-core-biz/app/digital-space-member/list', ({ user, body }) => {
    const userId = Number(body.userId)
    const spaceId = Number(body.spaceId)
    // Users may list their own memberships in any space; asking about someone else requires being
    // in that space.
    if (userId !== user.id) spaces.mustBeIn(user, spaceId)
    return spaces.membershipsOf(userId, spaceId).map(({ id, nodeId, isInternal, role }) => ({ id, userId, entId: nodeId, isInternal, roleKey: role }))
  })

  // Joins a membership with its user, posts, job contracts and credentials. It scans whole tables
  // for each member, so its cost grows with both the list and the tables. The membership's user
  // must still exist, as the `!` takes for granted.
  function toMember({ id, userId, spaceId, nodeId, role, isInternal, joinTime }: Membership) {
    const user = spaces.users.get(userId)!
    const posts = postsOf(api, spaceId).filter(post => post.userId === userId)
    // Finds contracts in which the user stands on side B. Only signed ones of the two job types
    // count, and party A must be a node of this very space, so a job held elsewhere doesn't show
    // up.
    const jobs = contractMembers.filter(row => row.userId === userId && row.party === 'PARTY_B')
      .map(({ contractId }) => contracts.get(contractId)!)
      .filter(({ type, isSigned, partyaId }) => isSigned && ['CONT_ORG_JOB', 'CONT_ENT_JOB'].includes(type) && spaces.nodes.get(partyaId)?.spaceId === spaceId)
    // Posts already carry a `contractId`, but a contract row has its own `id` instead. Copying it
    // over gives both the same shape, with jobs listed before posts.
    const positions = [...jobs.map(job => ({ ...job, contractId: job.id })), ...posts].map(({ contractId, name }) => ({ id: contractId, contName: name }))
    const credentials = (type: number) => spaces.credentials.filter(row => row.userId === userId && row.spaceId === spaceId && row.type === type).length
    // `isAuthPerson` is 0 for a `MANAGER` and 1 for everyone else, so a truthiness test would read
    // it backwards. `contractRespList` is null rather than an empty list when there are no
    // positions.
    return {
      id,
      userId,
      spaceId,
      opeId: nodeId,
      headImageUrl: user.headImageUrl,
      nickName: user.nickName,
      userDid: user.did,
      vitalityValue: user.vitalityScore,
      roleKey: role,
      roleText: role === 'MANAGER' ? '治理人' : '成员',
      isAuthPerson: role === 'MANAGER' ? 0 : 1,
      isInternal,
      joinTime: formatTime(joinTime).slice(0, 10),
      userProPostRespList: posts.map(({ name, notes }) => ({ postName: name, notes })),
      contractRespList: positions.length ? positions : null,
      accessCredentials: credentials(1),
      governanceCredentials: credentials(2),
      operationCredentials: credentials(3),
    }
  }

  api.post('/zanth-core-biz/app/digital-space-member/viewPageList', ({ user, body }) => {
    spaces.mustBeIn(user, Number(body.spaceId))
    const people = spaces.peopleOf(Number(body.spaceId)).filter(({ role }) => !body.roleKey || role === body.roleKey)
    // A `joinTimeSort` of 0 puts the earliest first and 1 the latest. Any other value, or none,
    // gives direction 0: all comparisons are equal, and the stable sort keeps the order of
    // `peopleOf`.
    const direction = { 0: 1, 1: -1 }[String(body.joinTimeSort)] ?? 0
    // Sorting comes before `toMember`, which cuts `joinTime` down to a date string that can't be
    // subtracted. `filter` above has made a new array, so sorting in place doesn't disturb its
    // source.
    return pageOf(people.sort((a, b) => direction * (a.joinTime - b.joinTime)).map(toMember), body)
  })

  /** Whoever stands anywhere in a tree may see who else does. */
  api.post('/zanth-core-biz/app/digital-space-member/addressBookList', ({ user, body }) => {
    const { rootId } = spaces.getNode(body.opeId)
    // One membership under the same root is enough. Someone in one branch may therefore open the
    // list of a node in another.
    const isInTree = spaces.memberships.all().some(row => row.userId === user.id && spaces.getNode(row.nodeId).rootId === rootId)
    if (!isInTree) throw new Refusal('您不在该数字空间内')
    return spaces.membersOf(Number(body.opeId)).map((member) => {
      // Only these fields go out; the credentials and contracts that `toMember` gathers stay
      // behind.
      const { userId, nickName, headImageUrl, roleKey } = toMember(member)
      const isFriend = !!findFriendship(api, user.id, userId)
      // 0 means a friend and 1 means none.
      return { userId, nickName, headImageUrl, roleKey, isFriend: isFriend ? 0 : 1 }
    })
  })

  // The name and the member count are the node's, while the picture and kind are the space's.
  const toEntry = (space: Space, node: Node) => ({
    spaceId: space.id,
    spaceType: space.kind,
    opeId: node.id,
    spaceName: node.name,
    spaceImg: space.picture,
    memberNum: spaces.membersOf(node.id).length,
  })
  // Gives one entry per membership, not per space: someone in two nodes of a space gets two
  // entries.
  const joined = (user: User, kind: number) => spaces.memberships.filter(row => row.userId === user.id)
    .map(({ nodeId }) => spaces.getNode(nodeId)).map(node => ({ node, space: spaces.spaceOf(node.id) })).filter(({ space }) => space.kind === kind)

  api.get('/zanth-core-biz/app/new-pro/addressBook', ({ user }) => joined(user, 1).map(({ space, node }) => toEntry(space, node)))
  api.get('/zanth-core-biz/app/new-ent/addressBook', ({ user }) => joined(user, 2).map(({ space, node }) => toEntry(space, node)))
  api.get('/zanth-core-biz/app/new-org/addressBook', ({ user }) => {
    const own = joined(user, 0)
    // Groups the caller's nodes by tree. With memberships in two nodes under root 5, the set keeps
    // 5 once, and the answer is one entry for the root with two children. The root appears even if
    // the caller has no membership in it.
    return [...new Set(own.map(({ node }) => node.rootId))].map(rootId => spaces.getNode(rootId)).map(root => ({
      ...toEntry(spaces.spaceOf(root.id), root),
      children: own.filter(({ node }) => node.rootId === root.id).map(({ space, node }) => toEntry(space, node)),
    }))
  })

  /* Enterprises and industries of a space */

  api.post('/zanth-core-biz/app/digital-space-member/entMemberList', ({ user, body }) => {
    const spaceId = Number(body.spaceId)
    spaces.mustBeIn(user, spaceId)
    // A contract is listed under an enterprise when it arose in the asked space and at least one
    // party is a node of that enterprise. Nodes that no longer exist match neither condition.
    return spaces.enterprisesOf(spaceId).map(({ enterprise, people }) => ({
      id: enterprise.id,
      spaceImg: enterprise.picture,
      spaceName: enterprise.name,
      memberCount: spaces.peopleOf(enterprise.id).length,
      did: enterprise.did,
      contractRespList: contracts.filter(({ partyaId, partybId, sourceId }) => spaces.nodes.get(sourceId)?.spaceId === spaceId
        && [partyaId, partybId].some(nodeId => spaces.nodes.get(nodeId)?.spaceId === enterprise.id))
        .map(({ id, name, sts }) => ({ id, contName: name, sts })),
      spaceMemberList: people.map(toMember),
    }))
  })

  /** Spaces of an industry in which people of an enterprise work. */
  function sharedSpaces(enterpriseId: number, industryId: number) {
    // Compares by user id, because the same person has a separate membership in each space. If the
    // enterprise has users 1 and 2 and a project has 2 and 3, the project is returned with only
    // the membership of 2. Spaces of kind 2 are passed over, and so are those without a colleague.
    const colleagues = new Set(spaces.peopleOf(enterpriseId).map(({ userId }) => userId))
    return spaces.spaces.filter(space => space.industryId === industryId && space.kind !== 2)
      .map(space => ({ space, people: spaces.peopleOf(space.id).filter(({ userId }) => colleagues.has(userId)) }))
      .filter(row => row.people.length)
  }

  api.post('/zanth-system/app/industry/industryJoined', ({ user, body }) => {
    const spaceId = Number(body.spaceId)
    spaces.mustBeIn(user, spaceId)
    return (body.ids as unknown[] ?? []).map(id => industries.get(id)).filter(industry => !!industry).map((industry) => {
      const shared = sharedSpaces(spaceId, industry.id)
      const own = contracts.filter(row => row.type === 'CONT_INDUSTRY' && [row.partyaId, row.partybId].some(nodeId => spaces.nodes.get(nodeId)?.spaceId === spaceId))
      // Both numbers count people, not spaces or memberships. `spaceNumber` takes in everyone in
      // the industry's spaces, `industryNumber` only the enterprise's people there; someone
      // working in two of them counts once in each.
      return {
        id: industry.id,
        name: industry.name,
        logoImg: industry.cardImg,
        entDid: spaces.getSpace(spaceId).did,
        spaceNumber: new Set(spaces.memberships.filter(row => spaces.getSpace(row.spaceId).industryId === industry.id).map(({ userId }) => userId)).size,
        industryNumber: new Set(shared.flatMap(({ people }) => people.map(({ userId }) => userId))).size,
        contracts: own.map(row => ({
          contractId: row.id,
          contName: row.name,
          signStatus: row.sts,
          hasJoined: findContractMember(api, row.id, user.id) ? 'Y' : 'N',
        })),
        spaceId,
        opeId: body.opeId,
        spaceType: body.spaceType,
      }
    })
  })

  api.post('/zanth-core-biz/app/digital-space-member/spaceMemberList', ({ user, body }) => {
    spaces.mustBeIn(user, Number(body.spaceId))
    // `memberCount` covers the whole space, while `spaceMemberList` holds only the people it
    // shares with the asked one.
    return sharedSpaces(Number(body.spaceId), Number(body.industryId)).map(({ space, people }) => ({
      spaceId: space.id,
      spaceName: space.name,
      spaceImg: space.picture,
      memberCount: spaces.peopleOf(space.id).length,
      spaceMemberList: people.map(toMember),
    }))
  })

  api.post('/zanth-core-biz/app/digital-space-member/industryMemberList', ({ user, body }) => {
    spaces.mustBeIn(user, Number(body.spaceId))
    // Turns the list of spaces with people into a list of people with spaces. The map keeps the
    // order in which people are first met.
    const people = new Map<number, ReturnType<typeof toMember> & { digitalSpaceList: unknown[] }>()
    for (const { space, people: members } of sharedSpaces(Number(body.spaceId), Number(body.industryId))) {
      for (const member of members.map(toMember)) {
        // The first space met supplies the person's own fields, such as role and join time; later
        // ones only add to `digitalSpaceList`. Someone in spaces A and B thus gets A's fields and
        // a list of two.
        const person = people.get(member.userId) ?? { ...member, digitalSpaceList: [] }
        person.digitalSpaceList.push({ spaceName: space.name, spaceImg: space.picture, joinTime: member.joinTime, contractRespList: member.contractRespList })
        people.set(member.userId, person)
      }
    }
    return [...people.values()]
  })
}
