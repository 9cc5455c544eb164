/*
 * Brings people into digital spaces, by card, by application or by invitation, lets governors vote
 * on new ones, and lists who is where. An application, an invitation or a vote is stored as a row,
 * and its id goes out with the notices as businessGroup and comes back when someone answers. The
 * answering route checks that the matter is still open, records the answer on the row, and only
 * then lets the person join. The listing routes read the same memberships through Spaces and
 * mostly shape them with toMember.
 */
import { randomUUID } from 'node:crypto'
import type { ActCheck } from '../../src/api/spaceMember.ts'
import type { Industry } from '../../src/api/system.ts'
import { pageOf, Refusal } from '../answers.ts'
import type { Api } from '../api.ts'
import { Spaces, type Membership, type Node, type Space } from '../spaces.ts'
import type { Row } from '../world.ts'
import { postsOf, type Contract, type ContractMember } from './contract.ts'
import type { Ballot } from './discussion.ts'
import type { Friendship } from './im.ts'
import { closeNotices, sendNotice, settleNotices } from './system.ts'
import type { User } from './user.ts'

/** In which capacity someone joins: as an employee of an enterprise (0) or as a natural person (1). */
interface Identity { isInternal?: 0 | 1, entId?: number, enterpriseId?: number }
interface JoinCode extends Row {
  nodeId: number
  code: string
  /** Made by someone who has only seen the card: it admits nobody without a governor. */
  isOutsiders: boolean
}
interface QrContent extends Row { qrContent: string }
/**
 * Without an answer it is still open. The identity is stored along with it because joining happens
 * later, when a governor agrees and the applicant's request is long over.
 */
interface Application extends Row, Identity { userId: number, nodeId: number, answer?: 'agreed' | 'refused' }
/**
 * Open as long as it has no answer; only the person named by userId can give one.
 */
export interface Invitation extends Row { userId: number, nodeId: number, byId: number, answer?: 'agreed' | 'refused' }
/** Who may give their earnings into the hands of the service enterprise, by industry. */
interface SharingConsent extends Row { userId: number, industryId: number }
/** Whether a member becomes a governor; the governors decide by majority. */
export interface RoleVote extends Row { nodeId: number, targetId: number, answers: { [userId: number]: 1 | 2 }, expires: number }

/** The enterprise through which natural persons are paid. */
const serviceEnterprise = { entId: 900, enterpriseId: 900, name: '沃垣灵活用工服务有限公司', did: 'did:wy:ent:SERVICE00000000000900' }

/**
 * Moves the time eight hours ahead and reads the UTC date, which gives the day in UTC+8 whatever
 * zone the server runs in: 17:30 UTC already belongs to the next day.
 */
const dateOf = (time: number) => new Date(time + 8 * 3600_000).toISOString().slice(0, 10)

/**
 * The id may arrive as text from the path, hence the conversion. A missing one becomes NaN and
 * matches no row.
 */
const hasConsented = ({ world }: Api, userId: number, industryId: unknown) =>
  !!world.table<SharingConsent>('sharingConsents').find(row => row.userId === userId && row.industryId === Number(industryId))

/** A natural person accepts the industry's agreement by joining. */
export function acceptSharing(api: Api, userId: number, industryId: number | undefined): void {
  // Nothing is stored for a space without an industry, nor a second time for the same person and
  // industry.
  if (industryId && !hasConsented(api, userId, industryId)) api.world.table<SharingConsent>('sharingConsents').add({ userId, industryId })
}

/**
 * Joins at once, without asking anybody, so callers must have settled the permission. Without
 * isInternal the person counts as an employee; entId and enterpriseId have no influence here.
 */
export function joinAs(api: Api, userId: number, nodeId: number, { isInternal = 0 }: Identity): void {
  const spaces = new Spaces(api)
  // The consent hangs on the industry of the space, which is reached from the node.
  if (isInternal) acceptSharing(api, userId, spaces.getSpace(spaces.getNode(nodeId).spaceId).industryId)
  spaces.join(userId, nodeId, 'USER', isInternal ? 1 : 0)
}

/** Every governor is asked; the first answer counts. */
export function applyToJoin(api: Api, userId: number, nodeId: number, { entId, enterpriseId, isInternal }: Identity = {}): void {
  const spaces = new Spaces(api)
  const { name } = spaces.getSpace(spaces.getNode(nodeId).spaceId)
  // Stored before the notices go out, because each carries this id. It is also what settles them
  // together once one governor has answered.
  const { id } = api.world.table<Application>('applications').add({ userId, nodeId, entId, enterpriseId, isInternal })
  for (const governorId of spaces.governorsOf(nodeId)) {
    sendNotice(api, {
      userId: governorId,
      category: 'DBSH',
      templateType: 'SQJEKJ',
      title: '加入空间申请',
      content: `${spaces.users.get(userId)!.nickName}申请加入「${name}」，请审批`,
      businessGroup: id,
    })
  }
}

/**
 * Only records and announces the invitation. Whether the person is already there or has an open
 * one is for the caller to check.
 */
export function inviteToSpace(api: Api, byId: number, userId: number, nodeId: number): void {
  const spaces = new Spaces(api)
  const space = spaces.getSpace(spaces.getNode(nodeId).spaceId)
  const { id } = api.world.table<Invitation>('invitations').add({ userId, nodeId, byId })
  sendNotice(api, {
    userId,
    category: 'YQXX',
    templateType: 'YQJRKJ',
    title: '邀请加入数字空间',
    content: `${spaces.users.get(byId)!.nickName}邀请您加入「${space.name}」`,
    businessGroup: id,
    contentData: {
      id: space.id,
      spaceId: space.id,
      opeId: nodeId,
      spaceType: space.kind,
      spaceName: space.name,
      industryId: space.industryId ?? null,
      spaceRegulation: space.regulation,
    },
  })
}

export function membershipService(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const codes = world.table<JoinCode>('joinCodes')
  const contents = world.table<QrContent>('qrContents')
  const applications = world.table<Application>('applications')
  const invitations = world.table<Invitation>('invitations')
  const roleVotes = world.table<RoleVote>('roleVotes')
  const ballots = world.table<Ballot>('ballots')
  const industries = world.table<Industry>('industries')
  const friendships = world.table<Friendship>('friendships')
  const contracts = world.table<Contract>('contracts')
  const contractMembers = world.table<ContractMember>('contractMembers')

  const isGovernor = (userId: number, nodeId: number) => spaces.governorsOf(nodeId).includes(userId)
  const spaceOf = (node: Node) => spaces.getSpace(node.spaceId)

  /* Identities */

  api.get('/zanth-core-biz/app/new-ent/listUserIdentity', ({ user }) => {
    // Employment shows in the memberships themselves: spaces of kind 2 in which the person is not
    // internal. There is one identity per membership, so two nodes of the same enterprise give
    // two.
    const jobs = spaces.memberships.filter(row => row.userId === user.id && !row.isInternal && spaces.getSpace(row.spaceId).kind === 2)
    const employee = jobs.map(({ nodeId, spaceId }) => {
      const space = spaces.getSpace(spaceId)
      // entId is the node where the person stands, enterpriseId the space around it.
      return {
        isInternal: 0,
        entId: nodeId,
        enterpriseId: spaceId,
        entState: space.state === 0 ? 2 : space.state === 31 ? 1 : 0,
        spaceName: space.name,
        name: spaces.getNode(nodeId).name,
        logo: space.picture,
        memberCount: spaces.peopleOf(spaceId).length,
        did: space.did,
        userId: user.id,
        industryId: space.industryId ?? null,
        industryText: industries.get(space.industryId)?.name ?? '',
      }
    })
    // The service enterprise comes last and is there for everybody, so the list is never empty.
    return [...employee, { ...serviceEnterprise, isInternal: 1, entState: 2, spaceName: '', logo: '', memberCount: 0, userId: user.id, industryId: null, industryText: '' }]
  })

  api.get('/zanth-core-biz/app/new-ent/get/:id', ({ params }) => {
    const { id, name, spaceId } = spaces.getNode(params.id)
    return { id, name, spaceId }
  })

  api.get('/zanth-core-biz/app/digital-space/isOpenProtocol/:industryId', ({ user, params }) => hasConsented(api, user.id, params.industryId))

  /* Joining by card */

  api.post('/zanth-core-biz/app/digital-space-qr-code/create', ({ user, body }) => {
    // If opeId names no node, the card leads to the place where its maker is at home in the given
    // space.
    const node = spaces.nodes.get(body.opeId) ?? spaces.getNode(spaces.homeOf(user.id, Number(body.spaceId))?.nodeId)
    // Decided when the card is made and kept with it, so a maker who joins later does not change
    // the cards already handed out.
    const isOutsiders = !spaces.membershipsOf(user.id, node.spaceId).length
    // Without its dashes the UUID is a code of 32 hexadecimal characters.
    const { code } = codes.add({ nodeId: node.id, code: randomUUID().replaceAll('-', ''), isOutsiders })
    return { qrCode: code, spaceId: node.spaceId, opeId: node.id, spaceType: spaceOf(node).kind, rootOpeId: node.rootId }
  })

  api.post('/zanth-core-biz/qrCodeInfo/insert', ({ body }) => {
    if (typeof body.qrContent !== 'string' || !body.qrContent) throw new Refusal('二维码内容不能为空')
    // Only the id is handed out; /h5/openApp looks the text up by it to build the link into the
    // app.
    return contents.add({ qrContent: body.qrContent }).id
  })
  api.get('/zanth-core-biz/qrCodeInfo/get/:id', ({ params }) => {
    const content = contents.get(params.id)
    if (!content) throw new Refusal('二维码已失效')
    return { id: content.id, qrContent: content.qrContent }
  })

  /** 0: joined. 1: the governors decide. */
  api.post('/zanth-core-biz/app/digital-space-member/qrApplyJoin', ({ user, body }) => {
    // Using a code does not use it up: the row stays as it is, and the same card can bring in
    // further people.
    const code = codes.find(row => row.code === body.qrCode)
    if (!code) throw new Refusal('该二维码已失效，请重新获取')
    const { nodeId } = code
    const space = spaceOf(spaces.getNode(nodeId))
    const known = spaces.homeOf(user.id, space.id)
    // Whoever is in the space already reaches a further node without approval, even if the space
    // demands it or the card is an outsider's.
    if (known) {
      // Who is there only to sign stays so.
      spaces.join(user.id, nodeId, known.role.startsWith('TEMPORARY') ? known.role : 'USER', known.isInternal)
      return 0
    }
    // Both conditions are needed. In a space that asks for no approval, a card made by an outsider
    // still leads to an application.
    if (!space.needsApproval && !code.isOutsiders) {
      joinAs(api, user.id, nodeId, body)
      return 0
    }
    // A repeated scan neither adds a row nor asks the governors again while the application is
    // open. After a refusal a new one can be made.
    if (applications.find(row => row.userId === user.id && row.nodeId === nodeId && !row.answer)) return 1
    applyToJoin(api, user.id, nodeId, body)
    return 1
  })

  // Reports as a state what the callback below refuses with an error. The callback has to check
  // again, since another governor may answer between the two calls.
  api.get('/zanth-core-biz/app/digital-space-member/before/qrApplyJoinValidator/:id', ({ user, params }) => {
    const application = applications.get(params.id)
    if (!application || application.answer) return { state: 3, message: '该申请已由其他治理人处理' }
    if (!isGovernor(user.id, application.nodeId)) return { state: 1, message: '您不是该空间的治理人，无法审批' }
    return { state: 0, message: '' }
  })

  api.get('/zanth-core-biz/app/digital-space-member/qrApplyJoinCallback/:result/:id', ({ user, params }) => {
    const application = applications.get(params.id)
    if (!application || application.answer) throw new Refusal('该申请已处理')
    if (!isGovernor(user.id, application.nodeId)) throw new Refusal('您不是该空间的治理人，无法审批')
    // Only "0" agrees; whatever else stands in the path counts as a refusal.
    const isAgreed = params.result === '0'
    // Recorded before anything else happens, so that a second governor's answer ends at the check
    // above.
    application.answer = isAgreed ? 'agreed' : 'refused'
    settleNotices(api, application.id, isAgreed ? 1 : 2)
    const space = spaceOf(spaces.getNode(application.nodeId))
    // The application itself serves as the identity, so the applicant joins in the capacity stated
    // when applying.
    if (isAgreed) joinAs(api, application.userId, application.nodeId, application)
    sendNotice(api, {
      userId: application.userId,
      category: 'XXTZ',
      templateType: isAgreed ? 'SQJRKJ' : 'XTXX',
      title: isAgreed ? '加入空间成功' : '加入空间被拒绝',
      content: isAgreed ? `您已成功加入「${space.name}」` : `「${space.name}」的治理人未通过您的加入申请`,
      contentData: isAgreed ? { spaceId: space.id, id: space.id, opeId: application.nodeId, spaceType: space.kind } : {},
      businessStatus: isAgreed ? 1 : 2,
    })
    world.save()
  })

  /* Invitations */

  api.post('/zanth-core-biz/app/digital-space-member/inviteJoin', ({ user, body }) => {
    const node = spaces.getNode(body.opeId)
    const space = spaceOf(node)
    // Being in the space in any role is enough to invite.
    if (!spaces.membershipsOf(user.id, space.id).length) throw new Refusal('您不在该数字空间内')
    for (const userId of (body.userIdSet as unknown[]).map(Number)) {
      // Unknown people and those who already have a role at this node are passed over without an
      // error, so one such id does not spoil the rest of the list.
      if (!spaces.users.get(userId) || spaces.roleAt(userId, node.id)) continue
      // An open invitation is not repeated, but someone who refused can be invited again.
      if (invitations.find(row => row.userId === userId && row.nodeId === node.id && !row.answer)) continue
      inviteToSpace(api, user.id, userId, node.id)
    }
  })

  api.post('/zanth-core-biz/app/digital-space-member/inviteJoinCallback', ({ user, body }) => {
    const invitation = invitations.get(body.inviteId)
    // An invitation meant for someone else is answered like one that does not exist.
    if (!invitation || invitation.userId !== user.id) throw new Refusal('邀请不存在')
    if (invitation.answer) throw new Refusal('该邀请已处理')
    // Both 0 and "0" agree. A missing result becomes NaN and therefore refuses.
    const isAgreed = Number(body.result) === 0
    invitation.answer = isAgreed ? 'agreed' : 'refused'
    // An invited person joins directly, even where the space otherwise asks for approval. The
    // capacity comes from this request, not from the invitation.
    if (isAgreed) joinAs(api, user.id, invitation.nodeId, body)
    settleNotices(api, invitation.id, isAgreed ? 1 : 2)
  })

  api.post('/zanth-core-biz/app/digital-space-member/list', ({ user, body }) => {
    const userId = Number(body.userId)
    const spaceId = Number(body.spaceId)
    // One's own memberships can be asked for in any space; those of others only from within it.
    if (userId !== user.id && !spaces.membershipsOf(user.id, spaceId).length) throw new Refusal('您不在该数字空间内')
    return spaces.membershipsOf(userId, spaceId).map(({ id, nodeId, isInternal, role }) => ({ id, userId, entId: nodeId, isInternal, roleKey: role }))
  })

  /* Votes on governors */

  const isOver = (vote: RoleVote) => vote.expires < Date.now() || !!decide(vote)
  function decide({ nodeId, answers }: RoleVote): 1 | 2 | undefined {
    // More than half of the present governors must give the same answer: 3 out of 4 as well as 3
    // out of 5. With 4 governors split two against two there is no result, and the vote stays open
    // until it expires. The number is taken anew at each call, so it follows changes among the
    // governors.
    const needed = Math.floor(spaces.governorsOf(nodeId).length / 2) + 1
    return ([1, 2] as const).find(option => Object.values(answers).filter(answer => answer === option).length >= needed)
  }

  /** Whether someone may vote now; the app shows why not. */
  function checkVote(isOpen: boolean, isVoter: boolean, hasVoted: boolean): ActCheck {
    // The order decides which reason is shown: once the vote is closed, even someone without a
    // vote gets state 3 rather than 1.
    if (!isOpen) return { state: 3, message: '该投票已结束' }
    if (!isVoter) return { state: 1, message: '您不是该空间的治理人，无法投票' }
    return hasVoted ? { state: 2, message: '您已投票' } : { state: 0, message: '' }
  }

  api.get('/zanth-core-biz/app/digital-space/before/modifyValidator/:id', ({ user, params }) => {
    const vote = ballots.get(params.id)
    // Here the voters are listed on the ballot itself and only time closes it, whereas a vote on a
    // governor asks who governs now and also ends with a majority.
    return checkVote(!!vote && vote.expires > Date.now(), !!vote?.voters.includes(user.id), !!vote?.answers[user.id])
  })

  api.get('/zanth-core-biz/app/digital-space-member/before/userRoleModifyVoteValidator/:id', ({ user, params }) => {
    const vote = roleVotes.get(params.id)
    return checkVote(!!vote && !isOver(vote), !!vote && isGovernor(user.id, vote.nodeId), !!vote?.answers[user.id])
  })

  api.post('/zanth-core-biz/app/digital-space-member/userRoleModifyVote', ({ user, body }) => {
    const vote = roleVotes.get(body.businessGroup)
    if (!vote || isOver(vote)) throw new Refusal('该投票已结束')
    // Answers are stored as 1 or 2, both truthy, so any earlier answer blocks a second one.
    if (!isGovernor(user.id, vote.nodeId) || vote.answers[user.id]) throw new Refusal('您无法投票')
    // Anything other than 1 counts as a vote against.
    vote.answers[user.id] = Number(body.optionType) === 1 ? 1 : 2
    // Passing the voter's id settles the matter for this governor alone; the notices as a whole
    // are closed below, once there is a majority.
    settleNotices(api, vote.id, vote.answers[user.id]!, user.id)
    const result = decide(vote)
    if (result) closeNotices(api, vote.id)
    // A vote still open and a majority against both end here; only a majority for option 1 makes
    // the person a governor.
    if (result !== 1) return
    spaces.join(vote.targetId, vote.nodeId, 'MANAGER')
    const content = `您已成为「${spaces.getNode(vote.nodeId).name}」的治理人`
    sendNotice(api, { userId: vote.targetId, category: 'XXTZ', templateType: 'SZZLR', title: '治理人任命通过', content })
  })

  /* Members */

  function toMember({ id, userId, spaceId, nodeId, role, isInternal, joinTime }: Membership) {
    const user = spaces.users.get(userId)!
    // The posts are those of the whole space, not just of the node of this membership.
    const posts = postsOf(api, spaceId).filter(post => post.userId === userId)
    // Looks for signed job contracts in which the person is on the side of party B and the node of
    // party A lies in this space.
    const jobs = contractMembers.filter(row => row.userId === userId && row.party === 'PARTY_B')
      .map(({ contractId }) => contracts.get(contractId)!)
      .filter(({ type, isSigned, partyaId }) => isSigned && ['CONT_ORG_JOB', 'CONT_ENT_JOB'].includes(type) && spaces.nodes.get(partyaId)?.spaceId === spaceId)
    // Contracts and posts are brought to one shape first: a contract's own id takes the place of
    // contractId, which posts already have. The signed jobs come before the posts.
    const positions = [...jobs.map(job => ({ ...job, contractId: job.id })), ...posts].map(({ contractId, name }) => ({ id: contractId, contName: name }))
    // Counts what the person holds in this space, separately for each type of credential.
    const credentials = (type: number) => spaces.credentials.filter(row => row.userId === userId && row.spaceId === spaceId && row.type === type).length
    // isAuthPerson is 0 for a governor and 1 for everybody else, so it must not be read as a truth
    // value. Without any position contractRespList is null, not an empty list.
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
      joinTime: dateOf(joinTime),
      userProPostRespList: posts.map(({ name, notes }) => ({ postName: name, notes })),
      contractRespList: positions.length ? positions : null,
      accessCredentials: credentials(1),
      governanceCredentials: credentials(2),
      operationCredentials: credentials(3),
    }
  }

  function mustBeIn(user: User, spaceId: number) {
    if (!spaces.membershipsOf(user.id, spaceId).length) throw new Refusal('您不在该数字空间内')
  }

  api.post('/zanth-core-biz/app/digital-space-member/viewPageList', ({ user, body }) => {
    mustBeIn(user, Number(body.spaceId))
    // Without a roleKey everyone is listed.
    const people = spaces.peopleOf(Number(body.spaceId)).filter(({ role }) => !body.roleKey || role === body.roleKey)
    // 0 sorts the earliest first and 1 the latest first. Any other value gives a direction of 0,
    // which makes all entries equal and leaves their order as it was.
    const direction = { 0: 1, 1: -1 }[String(body.joinTimeSort)] ?? 0
    return pageOf(people.sort((a, b) => direction * (a.joinTime - b.joinTime)).map(toMember), body)
  })

  /** Whoever stands anywhere in a tree may see who else does. */
  api.post('/zanth-core-biz/app/digital-space-member/addressBookList', ({ user, body }) => {
    const { rootId } = spaces.getNode(body.opeId)
    const isInTree = spaces.memberships.all().some(row => row.userId === user.id && spaces.getNode(row.nodeId).rootId === rootId)
    if (!isInTree) throw new Refusal('您不在该数字空间内')
    // toMember yields far more than is passed on; only these few fields leave the route.
    return spaces.membersOf(Number(body.opeId)).map((member) => {
      const { userId, nickName, headImageUrl, roleKey } = toMember(member)
      const isFriend = !!friendships.find(row => row.userId === user.id && row.friendId === userId)
      // As with isAuthPerson, 0 is the positive answer: it marks a friend of the caller.
      return { userId, nickName, headImageUrl, roleKey, isFriend: isFriend ? 0 : 1 }
    })
  })

  // Name and number of members are those of the node, while kind and picture come from the space
  // it belongs to.
  const toEntry = (space: Space, node: Node) => ({
    spaceId: space.id,
    spaceType: space.kind,
    opeId: node.id,
    spaceName: node.name,
    spaceImg: space.picture,
    memberNum: spaces.membersOf(node.id).length,
  })
  // Gives one entry per membership, so a person standing at two nodes of a space appears with
  // both.
  const joined = (user: User, kind: number) => spaces.memberships.filter(row => row.userId === user.id)
    .map(({ nodeId }) => spaces.getNode(nodeId)).map(node => ({ node, space: spaceOf(node) })).filter(({ space }) => space.kind === kind)

  api.get('/zanth-core-biz/app/new-pro/addressBook', ({ user }) => joined(user, 1).map(({ space, node }) => toEntry(space, node)))
  api.get('/zanth-core-biz/app/new-ent/addressBook', ({ user }) => joined(user, 2).map(({ space, node }) => toEntry(space, node)))
  api.get('/zanth-core-biz/app/new-org/addressBook', ({ user }) => {
    const own = joined(user, 0)
    // The set leaves each tree once, however many of its nodes the user stands at: three nodes
    // under one root give a single entry with three children. The root heads the entry even if the
    // user is not a member there.
    return [...new Set(own.map(({ node }) => node.rootId))].map(rootId => spaces.getNode(rootId)).map(root => ({
      ...toEntry(spaceOf(root), root),
      children: own.filter(({ node }) => node.rootId === root.id).map(({ space, node }) => toEntry(space, node)),
    }))
  })

  /* Enterprises and industries of a space */

  api.post('/zanth-core-biz/app/digital-space-member/entMemberList', ({ user, body }) => {
    const spaceId = Number(body.spaceId)
    mustBeIn(user, spaceId)
    // memberCount covers the whole enterprise, whereas spaceMemberList holds just the people found
    // for it in this space. The contracts are those that originate in this space and have the
    // enterprise on either side.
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
    // A set of user ids makes the comparison per person, whatever node or role someone has in the
    // other space.
    const colleagues = new Set(spaces.peopleOf(enterpriseId).map(({ userId }) => userId))
    // Spaces of kind 2 are enterprises and are left out, as are spaces in which no colleague is
    // found.
    return spaces.spaces.filter(space => space.industryId === industryId && space.kind !== 2)
      .map(space => ({ space, people: spaces.peopleOf(space.id).filter(({ userId }) => colleagues.has(userId)) }))
      .filter(row => row.people.length)
  }

  api.post('/zanth-system/app/industry/industryJoined', ({ user, body }) => {
    const spaceId = Number(body.spaceId)
    mustBeIn(user, spaceId)
    // A missing list counts as empty, and ids of unknown industries are dropped, so the answer can
    // be shorter than the question.
    return (body.ids as unknown[] ?? []).map(id => industries.get(id)).filter(industry => !!industry).map((industry) => {
      // The spaceId of the request is the enterprise's here, which is what sharedSpaces expects
      // first.
      const shared = sharedSpaces(spaceId, industry.id)
      const own = contracts.filter(row => row.type === 'CONT_INDUSTRY' && [row.partyaId, row.partybId].some(nodeId => spaces.nodes.get(nodeId)?.spaceId === spaceId))
      // Both numbers count people, each once. spaceNumber takes everyone in any space of the
      // industry, industryNumber only the colleagues from this enterprise: a colleague in two of
      // its spaces adds one to each.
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
          hasJoined: contractMembers.find(member => member.contractId === row.id && member.userId === user.id) ? 'Y' : 'N',
        })),
        spaceId,
        opeId: body.opeId,
        spaceType: body.spaceType,
      }
    })
  })

  api.post('/zanth-core-biz/app/digital-space-member/spaceMemberList', ({ user, body }) => {
    mustBeIn(user, Number(body.spaceId))
    // memberCount is the size of the whole space, while spaceMemberList shows only those who also
    // belong to the enterprise asking.
    return sharedSpaces(Number(body.spaceId), Number(body.industryId)).map(({ space, people }) => ({
      spaceId: space.id,
      spaceName: space.name,
      spaceImg: space.picture,
      memberCount: spaces.peopleOf(space.id).length,
      spaceMemberList: people.map(toMember),
    }))
  })

  api.post('/zanth-core-biz/app/digital-space-member/industryMemberList', ({ user, body }) => {
    mustBeIn(user, Number(body.spaceId))
    // Turns the grouping of the route above around: not people by space, but spaces by person,
    // keyed by user id.
    const people = new Map<number, ReturnType<typeof toMember> & { digitalSpaceList: unknown[] }>()
    for (const { space, people: members } of sharedSpaces(Number(body.spaceId), Number(body.industryId))) {
      for (const member of members.map(toMember)) {
        // The first space in which a person turns up supplies the general fields such as role and
        // joinTime; later ones only add to digitalSpaceList. A colleague in two spaces thus
        // becomes one entry with a list of two.
        const person = people.get(member.userId) ?? { ...member, digitalSpaceList: [] }
        // joinTime and contracts are kept per space here, because toMember works them out for one
        // membership at a time.
        person.digitalSpaceList.push({ spaceName: space.name, spaceImg: space.picture, joinTime: member.joinTime, contractRespList: member.contractRespList })
        people.set(member.userId, person)
      }
    }
    // A Map keeps the order of insertion, so people come in the order in which they were first
    // met.
    return [...people.values()]
  })
}
