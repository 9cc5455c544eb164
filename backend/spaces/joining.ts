import { JoinAnswer } from '@/api/joining'
import { BusinessStatus, NoticeStatus } from '@/api/notice'
import { isTemporary, SpaceType } from '@/api/space'
import type { Api } from '../core/api.ts'
import { endMatter, sendNotice, settleMatter } from '../notices/notices.ts'
import { raiseTodo } from '../notices/todos.ts'
import { chooseIdentity } from './identities.ts'
import { join } from './memberships.ts'
import type { Application, Identity, Invitation, Membership } from './records.ts'
import { Spaces } from './spaces.ts'

/** An application or an invitation that waits for its answer. */
export const isOpen = ({ answer }: Application | Invitation): boolean => answer === undefined

const toStatus = (answer: JoinAnswer) => answer === JoinAnswer.AGREE ? BusinessStatus.AGREED : BusinessStatus.REFUSED

/** Every approver is asked, and the first answer counts. */
export function applyToJoin(api: Api, userId: number, nodeId: number, wish?: Partial<Identity>): Application {
  const application = api.world.table('applications').add({ userId, nodeId, identity: chooseIdentity(api, userId, nodeId, wish) })
  askApprovers(api, application)
  return application
}

/** Those who have been asked already are not asked again. */
export function askApprovers(api: Api, { id, userId, nodeId }: Application): void {
  const spaces = new Spaces(api)
  const space = spaces.spaceOf(nodeId)
  raiseTodo(api, {
    code: 'SQJEKJ',
    userIds: spaces.approversOf(nodeId),
    spaceId: space.id,
    businessGroup: id,
    title: '加入空间申请',
    content: `${spaces.personIn(space.id, userId).nickName}申请加入「${space.name}」，请审批`,
  })
}

export function answerApplication(api: Api, application: Application, answer: JoinAnswer): void {
  const { id, userId, nodeId, identity } = application
  const space = new Spaces(api).spaceOf(nodeId)
  const isAgreed = answer === JoinAnswer.AGREE
  if (isAgreed) join(api, { userId, nodeId, identity })
  application.answer = answer
  settleMatter(api, id, { answer: toStatus(answer) })

  const contentData = { spaceId: space.id, opeId: nodeId, spaceType: space.kind }
  const outcome = isAgreed
    ? { templateType: 'SQJRKJ' as const, title: '加入空间成功', content: `您已成功加入「${space.name}」`, contentData }
    : { templateType: 'XTXX' as const, title: '加入空间被拒绝', content: `「${space.name}」的治理人未通过您的加入申请` }
  sendNotice(api, { userId, businessStatus: toStatus(answer), ...outcome })
}

export function inviteToSpace(api: Api, byId: number, userId: number, nodeId: number): Invitation {
  const spaces = new Spaces(api)
  const space = spaces.spaceOf(nodeId)
  const node = spaces.getNode(nodeId)
  const unit = space.kind === SpaceType.PROJECT && node.id !== node.rootId ? `的工作单元「${node.name}」` : ''
  const invitation = api.world.table('invitations').add({ userId, nodeId, byId })
  sendNotice(api, {
    userId,
    templateType: 'YQJRKJ',
    title: '邀请加入数字空间',
    content: `${spaces.personIn(space.id, byId).nickName}邀请您加入「${space.name}」${unit}`,
    businessGroup: invitation.id,
    contentData: { id: space.id, spaceType: space.kind, industryId: space.industryId, spaceRegulation: space.regulation },
  })
  return invitation
}

export function answerInvitation(api: Api, invitation: Invitation, answer: JoinAnswer, identity?: Partial<Identity>): void {
  const { id, userId, nodeId, byId } = invitation
  if (answer === JoinAnswer.AGREE) join(api, { userId, nodeId, identity, byId })
  invitation.answer = answer
  settleMatter(api, id, { answer: toStatus(answer) })
}

/** Applications and invitations follow the people and the settings of their spaces. */
export function followSpaces(api: Api): void {
  const spaces = new Spaces(api)
  const applications = api.world.table('applications')
  const invitations = api.world.table('invitations')

  /** A waiting application goes to whoever approves now, and is taken from those who no longer do. */
  function followApprovers(spaceId: number) {
    for (const application of applications.filter(row => isOpen(row) && spaces.nodes.get(row.nodeId)?.spaceId === spaceId)) {
      const approverIds = spaces.approversOf(application.nodeId)
      for (const { userId } of spaces.peopleOf(spaceId)) {
        if (!approverIds.includes(userId)) endMatter(api, application.id, NoticeStatus.VOID, { userId })
      }
      askApprovers(api, application)
    }
  }

  /** Whoever has come in needs no approval any more, and must not keep an invitation with which to return after a removal. */
  function settleWaysIn({ membership: { userId, nodeId, role } }: { membership: Membership }) {
    if (isTemporary(role)) return
    for (const way of [...applications.all(), ...invitations.all()].filter(row => row.userId === userId && row.nodeId === nodeId && isOpen(row))) {
      way.answer = JoinAnswer.AGREE
      settleMatter(api, way.id)
    }
  }
  api.events.on('memberJoined', settleWaysIn)
  api.events.on('roleChanged', settleWaysIn)
  api.events.on('roleChanged', ({ membership }) => followApprovers(membership.spaceId))
  api.events.on('memberLeft', ({ membership }) => followApprovers(membership.spaceId))
  api.events.on('settingsChanged', ({ space }) => followApprovers(space.id))

  api.events.on('accountCancelled', ({ userId }) => {
    for (const way of [...applications.all(), ...invitations.all()].filter(row => row.userId === userId && isOpen(row))) {
      way.answer = JoinAnswer.REFUSE
      endMatter(api, way.id)
    }
  })
}
