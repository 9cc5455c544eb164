import { JoinAnswer } from '@/api/joining'
import { BusinessStatus } from '@/api/notice'
import { SpaceType } from '@/api/space'
import type { Api } from '../core/api.ts'
import { sendNotice, settleMatter } from '../notices/notices.ts'
import { raiseTodo } from '../notices/todos.ts'
import { chooseIdentity } from './identities.ts'
import { join } from './memberships.ts'
import type { Application, Identity, Invitation } from './records.ts'
import { Spaces } from './spaces.ts'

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
