import { randomUUID } from 'node:crypto'
import type { ActCheck } from '@/api/spaceMember'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Identity, RoleVote } from './records.ts'
import { Spaces } from './spaces.ts'
import { endMatter, sendNotice, settleMatter } from '../notices/notices.ts'

/** The enterprise through which natural persons are paid. */
const serviceEnterprise = { entId: 900, enterpriseId: 900, name: '沃垣灵活用工服务有限公司', did: 'did:wy:ent:SERVICE00000000000900' }

const hasConsented = ({ world }: Api, userId: number, industryId: unknown) =>
  !!world.table('sharingConsents').find(row => row.userId === userId && row.industryId === Number(industryId))

/** A natural person accepts the industry's agreement by joining. */
export function acceptSharing(api: Api, userId: number, industryId: number | undefined): void {
  if (industryId && !hasConsented(api, userId, industryId)) api.world.table('sharingConsents').add({ userId, industryId })
}

export function joinAs(api: Api, userId: number, nodeId: number, { isInternal = 0 }: Identity): void {
  const spaces = new Spaces(api)
  if (isInternal) acceptSharing(api, userId, spaces.spaceOf(nodeId).industryId)
  spaces.join(userId, nodeId, 'USER', isInternal ? 1 : 0)
}

/** Every governor is asked; the first answer counts. */
export function applyToJoin(api: Api, userId: number, nodeId: number, { entId, enterpriseId, isInternal }: Identity = {}): void {
  const spaces = new Spaces(api)
  const { name } = spaces.spaceOf(nodeId)
  const { id } = api.world.table('applications').add({ userId, nodeId, entId, enterpriseId, isInternal })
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

export function inviteToSpace(api: Api, byId: number, userId: number, nodeId: number): void {
  const spaces = new Spaces(api)
  const space = spaces.spaceOf(nodeId)
  const { id } = api.world.table('invitations').add({ userId, nodeId, byId })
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

/** How people come into a space, and become its governors. */
export function joiningCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const codes = world.table('joinCodes')
  const contents = world.table('qrContents')
  const applications = world.table('applications')
  const invitations = world.table('invitations')
  const roleVotes = world.table('roleVotes')
  const ballots = world.table('ballots')
  const industries = world.table('industries')

  const isGovernor = (userId: number, nodeId: number) => spaces.governorsOf(nodeId).includes(userId)

  /* Identities */

  api.get('/zanth-core-biz/app/new-ent/listUserIdentity', ({ user }) => {
    const jobs = spaces.memberships.filter(row => row.userId === user.id && !row.isInternal && spaces.getSpace(row.spaceId).kind === 2)
    const employee = jobs.map(({ nodeId, spaceId }) => {
      const space = spaces.getSpace(spaceId)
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
    return [...employee, { ...serviceEnterprise, isInternal: 1, entState: 2, spaceName: '', logo: '', memberCount: 0, userId: user.id, industryId: null, industryText: '' }]
  })

  api.get('/zanth-core-biz/app/new-ent/get/:id', ({ params }) => {
    const { id, name, spaceId } = spaces.getNode(params.id)
    return { id, name, spaceId }
  })

  api.get('/zanth-core-biz/app/digital-space/isOpenProtocol/:industryId', ({ user, params }) => hasConsented(api, user.id, params.industryId))

  /* Joining by card */

  api.post('/zanth-core-biz/app/digital-space-qr-code/create', ({ user, body }) => {
    const node = spaces.nodes.get(body.opeId) ?? spaces.getNode(spaces.homeOf(user.id, Number(body.spaceId))?.nodeId)
    const { kind } = spaces.spaceOf(node.id)
    const isFormal = spaces.membershipsOf(user.id, node.spaceId)
      .some(({ role, isInternal }) => !role.startsWith('TEMPORARY') && !(kind === 2 && isInternal))
    const { code } = codes.add({ nodeId: node.id, code: randomUUID().replaceAll('-', ''), isOutsiders: !isFormal })
    return { qrCode: code, spaceId: node.spaceId, opeId: node.id, spaceType: kind, rootOpeId: node.rootId }
  })

  api.post('/zanth-core-biz/qrCodeInfo/insert', ({ body }) => {
    if (typeof body.qrContent !== 'string' || !body.qrContent) throw new Refusal('二维码内容不能为空')
    return contents.add({ qrContent: body.qrContent }).id
  })
  api.get('/zanth-core-biz/qrCodeInfo/get/:id', ({ params }) => {
    const content = contents.get(params.id)
    if (!content) throw new Refusal('二维码已失效')
    return { id: content.id, qrContent: content.qrContent }
  })

  /** 0: joined. 1: the governors decide. */
  api.post('/zanth-core-biz/app/digital-space-member/qrApplyJoin', ({ user, body }) => {
    const code = codes.find(row => row.code === body.qrCode)
    if (!code) throw new Refusal('该二维码已失效，请重新获取')
    const { nodeId } = code
    const space = spaces.spaceOf(nodeId)
    const known = spaces.homeOf(user.id, space.id)
    if (known) {
      // Who is there only to sign stays so.
      spaces.join(user.id, nodeId, known.role.startsWith('TEMPORARY') ? known.role : 'USER', known.isInternal)
      return 0
    }
    if (!space.needsApproval && !code.isOutsiders) {
      joinAs(api, user.id, nodeId, body)
      return 0
    }
    if (applications.find(row => row.userId === user.id && row.nodeId === nodeId && !row.answer)) return 1
    applyToJoin(api, user.id, nodeId, body)
    return 1
  })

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
    const isAgreed = params.result === '0'
    application.answer = isAgreed ? 'agreed' : 'refused'
    settleMatter(api, application.id, { answer: isAgreed ? 1 : 2 })
    const space = spaces.spaceOf(application.nodeId)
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
    const space = spaces.spaceOf(node.id)
    spaces.mustBeIn(user, space.id)
    for (const userId of (body.userIdSet as unknown[]).map(Number)) {
      if (!spaces.users.get(userId) || spaces.roleAt(userId, node.id)) continue
      if (invitations.find(row => row.userId === userId && row.nodeId === node.id && !row.answer)) continue
      inviteToSpace(api, user.id, userId, node.id)
    }
  })

  api.post('/zanth-core-biz/app/digital-space-member/inviteJoinCallback', ({ user, body }) => {
    const invitation = invitations.get(body.inviteId)
    if (!invitation || invitation.userId !== user.id) throw new Refusal('邀请不存在')
    if (invitation.answer) throw new Refusal('该邀请已处理')
    const isAgreed = Number(body.result) === 0
    invitation.answer = isAgreed ? 'agreed' : 'refused'
    if (isAgreed) joinAs(api, user.id, invitation.nodeId, body)
    settleMatter(api, invitation.id, { answer: isAgreed ? 1 : 2 })
  })

  /* Votes on governors */

  const isOver = (vote: RoleVote) => vote.expires < Date.now() || !!decide(vote)
  function decide({ nodeId, answers }: RoleVote): 1 | 2 | undefined {
    const needed = Math.floor(spaces.governorsOf(nodeId).length / 2) + 1
    return ([1, 2] as const).find(option => Object.values(answers).filter(answer => answer === option).length >= needed)
  }

  /** Whether someone may vote now; the app shows why not. */
  function checkVote(isOpen: boolean, isVoter: boolean, hasVoted: boolean): ActCheck {
    if (!isOpen) return { state: 3, message: '该投票已结束' }
    if (!isVoter) return { state: 1, message: '您不是该空间的治理人，无法投票' }
    return hasVoted ? { state: 2, message: '您已投票' } : { state: 0, message: '' }
  }

  api.get('/zanth-core-biz/app/digital-space/before/modifyValidator/:id', ({ user, params }) => {
    const vote = ballots.get(params.id)
    return checkVote(!!vote && vote.expires > Date.now(), !!vote?.voters.includes(user.id), !!vote?.answers[user.id])
  })

  api.get('/zanth-core-biz/app/digital-space-member/before/userRoleModifyVoteValidator/:id', ({ user, params }) => {
    const vote = roleVotes.get(params.id)
    return checkVote(!!vote && !isOver(vote), !!vote && isGovernor(user.id, vote.nodeId), !!vote?.answers[user.id])
  })

  api.post('/zanth-core-biz/app/digital-space-member/userRoleModifyVote', ({ user, body }) => {
    const vote = roleVotes.get(body.businessGroup)
    if (!vote || isOver(vote)) throw new Refusal('该投票已结束')
    if (!isGovernor(user.id, vote.nodeId) || vote.answers[user.id]) throw new Refusal('您无法投票')
    vote.answers[user.id] = Number(body.optionType) === 1 ? 1 : 2
    settleMatter(api, vote.id, { answer: vote.answers[user.id], userId: user.id })
    const result = decide(vote)
    if (result) endMatter(api, vote.id)
    if (result !== 1) return
    spaces.join(vote.targetId, vote.nodeId, 'MANAGER')
    const content = `您已成为「${spaces.getNode(vote.nodeId).name}」的治理人`
    sendNotice(api, { userId: vote.targetId, category: 'XXTZ', templateType: 'SZZLR', title: '治理人任命通过', content })
  })
}
