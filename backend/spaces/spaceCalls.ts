import type { ProjectPost } from '@/api/space'
import type { FinanceAuth } from '@/api/finance'
import { enums } from '@/common/enums'
import { formatTime, pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Kind, Membership, Node, Space } from './records.ts'
import type { User } from '../users/records.ts'
import { Spaces, toSpaceName } from './spaces.ts'
import { countContracts, postsOf } from '../contracts/contractCalls.ts'
import { acceptSharing } from './joiningCalls.ts'

/** Ids of the to-do centre's categories. */

const credentialNames = { 1: '准入凭证', 2: '治理凭证', 3: '运营凭证' }
const accessRules = ['扫码直接加入', '治理人审批后加入']

export function spaceCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const industries = world.table('industries')

  /** The record that the app keeps as its current space. */
  function toContent(user: User, space: Space, { nodeId, role, isInternal }: Membership) {
    const { rootId, name } = spaces.getNode(nodeId)
    const industry = industries.get(space.industryId)
    return {
      id: space.id,
      opeId: nodeId,
      rootOpeId: rootId,
      spaceType: space.kind,
      spaceName: space.name,
      spaceImg: space.picture,
      did: space.did,
      roleKey: role,
      rootRoleKey: spaces.roleAt(user.id, rootId),
      toolOccupantBoo: role === 'MANAGER',
      isModify: space.isModify ? 1 : 0,
      spaceState: space.state,
      authStatus: user.authStatus,
      opeName: name,
      industryId: space.industryId ?? null,
      industryText: industry?.name ?? '',
      industryIdSet: space.industryId ? [space.industryId] : [],
      industryEntId: null,
      isInternal,
    }
  }

  const homes = (userId: number) => [...new Set(spaces.memberships.filter(row => row.userId === userId && !row.isHidden).map(row => row.spaceId))]
    .map(spaceId => ({ space: spaces.getSpace(spaceId), home: spaces.homeOf(userId, spaceId)! }))

  api.get('/zanth-core-biz/app/digital-space/existSpace', ({ user }) => !!spaces.memberships.find(({ userId }) => userId === user.id))

  api.post('/zanth-core-biz/app/digital-space/pageIndex', ({ user, body }) => {
    const rows = homes(user.id)
      .filter(({ space }) => space.kind === Number(body.spaceType))
      .sort((a, b) => (b.home.enterTime ?? b.home.joinTime) - (a.home.enterTime ?? a.home.joinTime))
      .map(({ space, home }) => ({
        id: space.id,
        opeId: home.nodeId,
        spaceName: space.name,
        spaceType: space.kind,
        spaceState: space.state,
        numbers: spaces.peopleOf(space.id).length,
        industryLogo: space.kind === 0 ? industries.get(space.industryId)?.cardImg ?? '' : '',
        opeName: space.kind === 2 && space.state === 0 ? spaces.getNode(home.nodeId).name : '',
        enterTime: home.enterTime ? formatTime(home.enterTime) : null,
      }))
    return pageOf(rows, body)
  })

  api.put('/zanth-core-biz/app/digital-space/hide/:id', ({ user, params }) => {
    for (const member of spaces.membershipsOf(user.id, Number(params.id))) member.isHidden = true
  })

  api.get('/zanth-core-biz/app/digital-space/content/:id', ({ user, params }) => {
    const home = spaces.homeOf(user.id, Number(params.id))
    if (!home) throw new Refusal('您已不在该数字空间内', 71030)
    home.enterTime = Date.now()
    return toContent(user, spaces.getSpace(params.id), home)
  })

  const isEmployee = (user: User, enterpriseId: unknown) =>
    spaces.spaces.get(enterpriseId)?.state === 0 && spaces.membershipsOf(user.id, Number(enterpriseId)).some(row => !row.isInternal)

  api.post('/zanth-core-biz/app/digital-space/create', ({ user, body }) => {
    const kind = Number(body.spaceType) as Kind
    const name = toSpaceName(kind, body.spaceName)
    if (kind === 1 && !industries.get(body.industryId)) throw new Refusal('请选择所属产业生态')
    const isInternal = body.isInternal === 1 ? 1 : 0
    if (kind === 1 && !isInternal && !isEmployee(user, body.enterpriseId)) throw new Refusal('请选择您的身份')
    const parent = kind === 0 ? spaces.homeOf(user.id, Number(body.spaceId)) : undefined
    if (kind === 0) {
      if (!parent) throw new Refusal('您不在该组织空间内')
      spaces.mustGovern(user, parent.nodeId)
    }
    const { space, node } = spaces.create({
      userId: user.id,
      parent: parent && spaces.getNode(parent.nodeId),
      kind,
      name,
      industryId: kind === 1 ? Number(body.industryId) : parent && spaces.getSpace(parent.spaceId).industryId,
      state: [10, 0, 30][kind],
      isInternal,
    })
    if (isInternal) acceptSharing(api, user.id, space.industryId)
    return toContent(user, space, spaces.membersOf(node.id)[0]!)
  })

  /* The governors, what waits, what to announce */

  api.post('/zanth-core-biz/channel/getManagerChannel', ({ user, body }) => {
    const { rootId, spaceId } = spaces.getNode(body.opeId)
    const nodeId = spaces.getSpace(spaceId).kind === 1 ? rootId : Number(body.opeId)
    spaces.mustBeIn(user, spaceId)
    const channel = spaces.governorsChannelOf(nodeId)
    return channel && {
      id: channel.id,
      groupId: channel.groupId,
      channelName: channel.name,
      type: channel.type,
      subType: channel.subType,
      memberList: spaces.membersOf(nodeId).filter(({ role }) => role === 'MANAGER').map(({ userId }) => {
        const { nickName, headImageUrl } = spaces.users.get(userId)!
        return { userId, headImage: headImageUrl, showNickName: nickName, role: enums.COMBIN_AVATAR_ROLE.MANAGER }
      }),
    }
  })

  api.get('/zanth-core-biz/credential/firstDisplay/space/:spaceId', ({ user, params }) => {
    const fresh = spaces.credentials.filter(row => row.userId === user.id && row.spaceId === Number(params.spaceId) && !row.isAnnounced)
    for (const credential of fresh) credential.isAnnounced = true
    world.save()
    const { name } = spaces.getSpace(params.spaceId)
    return fresh.map(({ id, type }) => ({ credentialType: type, credentialId: id, credentialName: `${name}${credentialNames[type]}` }))
  })

  /** A space's money is in the hands of its governors. */
  api.post('/zanth-core-biz/tool-occupant/checkFinanceAuth', ({ user, body }): FinanceAuth => {
    const right = spaces.homeOf(user.id, Number(body.spaceId))?.role === 'MANAGER' ? 1 : 0
    return { hasFinance: right, hasPayment: right, hasRefund: right, hasReceipt: right, hasExamine: right, hasAccount: right }
  })

  /* Work units and structure */

  for (const list of ['myJoinForNotIncludeInternalTaskGroup', 'myJoin']) {
    api.get(`/zanth-core-biz/app/new-pro/${list}/:spaceId`, ({ user, params }) =>
      spaces.membershipsOf(user.id, Number(params.spaceId)).map(({ nodeId, role }) => {
        const { id, spaceId, parentId, name } = spaces.getNode(nodeId)
        return { id, spaceId, parentId, roleKey: role, customProName: name, memberCount: spaces.membersOf(id).length, proPartyId: id }
      }))
  }

  function toTree(user: User, node: Node): Record<string, unknown> {
    const children = spaces.childrenOf(node)
    const isOrganisation = spaces.getSpace(node.spaceId).kind === 0
    return {
      id: node.id,
      spaceId: node.spaceId,
      ...isOrganisation
        ? { orgName: node.name, orgState: node.isSigned ? 0 : 10 }
        : { proName: node.name, proState: node.isSigned ? 0 : 20 },
      roleKey: spaces.roleAt(user.id, node.id),
      childrenSize: children.length,
      memberCount: spaces.membersOf(node.id).length,
      children: children.map(child => toTree(user, child)),
    }
  }

  function withBreadcrumb(user: User, opeId: string | undefined) {
    const breadcrumbPath = []
    for (let node: Node | undefined = spaces.getNode(opeId); node; node = spaces.nodes.get(node.parentId)) {
      breadcrumbPath.unshift({ id: node.id, nodeName: node.name, spaceId: node.spaceId })
    }
    return { ...toTree(user, spaces.getNode(opeId)), breadcrumbPath }
  }
  api.get('/zanth-core-biz/app/new-org/getTreeByOrgIdWithBreadcrumb/:opeId', ({ user, params }) => withBreadcrumb(user, params.opeId))
  api.get('/zanth-core-biz/app/new-pro/getTreeByProIdWithBreadcrumb/:spaceId/:opeId', ({ user, params }) => withBreadcrumb(user, params.opeId))

  const wholeTree = (user: User, opeId: string | undefined) => toTree(user, spaces.getNode(spaces.getNode(opeId).rootId))
  api.get('/zanth-core-biz/app/new-org/getTreeByOrgId/:opeId', ({ user, params }) => wholeTree(user, params.opeId))
  api.get('/zanth-core-biz/app/new-pro/getTreeByProId/:spaceId/:opeId', ({ user, params }) => wholeTree(user, params.opeId))

  /* The public card */

  /** Whoever holds a card may read it; the role is the caller's own. */
  function toCard(user: User, body: { spaceId?: unknown, opeId?: unknown }) {
    const space = spaces.getSpace(body.spaceId)
    const node = spaces.nodes.get(body.opeId) ?? spaces.nodes.find(({ spaceId }) => spaceId === space.id)!
    const root = spaces.getNode(node.rootId)
    const people = spaces.peopleOf(space.id)
    const tree = toTree(user, space.kind === 0 ? node : root)
    return {
      id: space.id,
      opeId: node.id,
      spaceName: space.name,
      spaceImg: space.picture,
      did: space.did,
      roleKey: spaces.homeOf(user.id, space.id)?.role ?? '',
      spaceRegulation: space.regulation,
      governanceModelText: '治理人决断',
      accessRuleText: accessRules[space.needsApproval ? 1 : 0],
      dataShare: space.isDataShared ? 0 : 1,
      isModify: space.isModify ? 1 : 0,
      spaceState: space.state,
      opeName: node.name,
      spaceIntroduce: space.introduction,
      industryIdSet: space.industryId ? [space.industryId] : [],
      industryCount: space.industryId ? 1 : 0,
      memberCount: people.length,
      managerCount: people.filter(({ role }) => role === 'MANAGER').length,
      entCount: spaces.enterprisesOf(space.id).length,
      ...countContracts(api, node),
      [space.kind === 0 ? 'newOrgTreeResp' : 'newProTreeResp']: tree,
    }
  }
  function toPost({ id, contractId, name, userId }: ReturnType<typeof postsOf>[number]): ProjectPost {
    const { did, realName, headImageUrl, vitalityScore } = spaces.users.get(userId)!
    return { id, contractId, postName: name, userId, userDid: did, userInfoResp: { showContractName: realName, headImageUrl, vitalityScore } }
  }
  api.post('/zanth-core-biz/app/digital-space/qr/detail', ({ user, body }) => toCard(user, body))
  api.post('/zanth-core-biz/app/digital-space/detail', ({ user, body }) => {
    const spaceId = Number(body.spaceId)
    spaces.mustBeIn(user, spaceId)
    return { ...toCard(user, body), proPostList: postsOf(api, spaceId).map(toPost) }
  })
}
