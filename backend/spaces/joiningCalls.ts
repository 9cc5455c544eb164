/*
 * Registers the calls that make a join code, scan it, and answer an application or an invitation.
 * A scan either ends in `join` at once or leaves an open application, which an approver settles
 * later by its id, passed as `businessGroup`. The calls share no state except the rows of the
 * world's tables, so each one reads its row afresh and checks it before changing anything.
 */
import { randomUUID } from 'node:crypto'
import * as calls from '@/api/joining'
import { JoinAnswer, JoinOutcome } from '@/api/joining'
import { ActState, type ActCheck } from '@/api/notice'
import { AccessRule, isTemporary, Role } from '@/api/space'
import { createJoinCode } from '@/api/spaceCard'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { identityReaders } from './identities.ts'
import { answerApplication, answerInvitation, applyToJoin, isOpen } from './joining.ts'
import { join } from './memberships.ts'
import type { Application, JoinCode } from './records.ts'
import { Spaces } from './spaces.ts'

/** How people come into a space: by its code, with or without approval, or by invitation. */
export function joiningCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const codes = world.table('joinCodes')
  const applications = world.table('applications')
  const invitations = world.table('invitations')

  // `opeId` wins over `spaceId`; without it the code leads to the space's main node. Each call
  // adds a new row, whose code is a UUID without hyphens, 32 characters long.
  api.answer(createJoinCode, { spaceId: read.optional(read.id), opeId: read.optional(read.id) }, (user, { spaceId, opeId }) => {
    const node = opeId ? spaces.getNode(opeId) : spaces.mainNodeOf(spaces.getSpace(spaceId).id)
    const { code } = codes.add({ nodeId: node.id, code: randomUUID().replaceAll('-', ''), byId: user.id })
    return { qrCode: code, spaceId: node.spaceId, opeId: node.id, spaceType: spaces.spaceOf(node.id).kind, rootOpeId: node.rootId }
  })

  /* Applications */

  /** A project's member from another work unit doesn't count: he could otherwise let himself into the other party's unit. */
  function isFromInside({ byId, nodeId }: JoinCode): boolean {
    // The governors are asked as well because a maker may govern the node without a membership in
    // it.
    const maker = spaces.memberAt(byId, nodeId)
    return (!!maker && spaces.isFormal(maker)) || spaces.governorsOf(nodeId).includes(byId)
  }

  api.answer(calls.applyJoin, { qrCode: read.text(100), ...identityReaders }, ({ id: userId }, { qrCode, ...identity }) => {
    const code = codes.find(row => row.code === qrCode)
    if (!code || !spaces.nodes.get(code.nodeId)) throw new Refusal('该二维码已失效，请重新获取')
    const { nodeId } = code
    const space = spaces.spaceOf(nodeId)
    const home = spaces.homeOf(userId, space.id)
    const atNode = spaces.memberAt(userId, nodeId)
    // Someone already at the node goes straight to `join`, whoever made the code. Anyone else
    // needs a code made from inside, and must either be in the space already or find it free to
    // enter.
    if (atNode || (isFromInside(code) && (home || space.accessRule === AccessRule.FREE))) {
      // A scan doesn't make a temporary member a full one.
      join(api, { userId, nodeId, identity, role: isTemporary((atNode ?? home)?.role) ? Role.TEMPORARY_USER : Role.USER })
      return JoinOutcome.JOINED
    }
    // Scanning again while an application is open answers the same outcome without a second
    // application.
    const application = applications.find(row => row.userId === userId && row.nodeId === nodeId && isOpen(row))
    if (!application) applyToJoin(api, userId, nodeId, identity)
    return JoinOutcome.AWAITS_APPROVAL
  })

  function checkApproval(userId: number, application?: Application): ActCheck {
    // A missing application counts as ended, so `ALLOWED` implies that one exists. The answering
    // call relies on this for its `application!`.
    if (!application || !isOpen(application)) return { state: ActState.ENDED, message: '该申请已由其他治理人处理' }
    if (!spaces.approversOf(application.nodeId).includes(userId)) return { state: ActState.NOT_ENTITLED, message: '您不是该空间的审批人，无法审批' }
    return { state: ActState.ALLOWED, message: '' }
  }

  api.answer(calls.checkQrApplyJoin, { businessGroup: read.id }, (user, { businessGroup }) => checkApproval(user.id, applications.get(businessGroup)))

  api.answer(calls.answerQrApplyJoin, { result: read.oneOf(JoinAnswer), businessGroup: read.id }, (user, { result, businessGroup }) => {
    const application = applications.get(businessGroup)
    const { state, message } = checkApproval(user.id, application)
    if (state !== ActState.ALLOWED) throw new Refusal(message)
    answerApplication(api, application!, result)
  })

  /* Invitations */

  const reply = { inviteId: read.id, result: read.oneOf(JoinAnswer), ...identityReaders }
  api.answer(calls.answerSpaceInvitation, reply, (user, { inviteId, result, ...identity }) => {
    const invitation = invitations.get(inviteId)
    // An unknown id gives `undefined`, which never equals the user's id, so it is refused just
    // like someone else's invitation.
    if (invitation?.userId !== user.id) throw new Refusal('邀请不存在')
    if (!isOpen(invitation)) throw new Refusal('该邀请已处理')
    answerInvitation(api, invitation, result, identity)
  })
}
