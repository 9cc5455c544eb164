/*
 * Handles how people come into a circle by request and how they leave it. A request starts as
 * pending, is announced to the managers, and ends with one decision, which admits the applicant or
 * not and settles the notices. The request's id ties these steps together. Leaving by choice or
 * removal goes through dismiss with its refusals, while a cancelled account goes through
 * forgetPerson without them; both end in takeOut.
 */
import { CircleType, hasRoom } from '@/api/circle'
import { ReviewState, type ReviewDecision } from '@/api/circleMember'
import { BusinessStatus } from '@/api/notice'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { endMatter, sendNotice, settleMatter } from '../notices/notices.ts'
import { admit, findMember, isManager, managersOf, membersOf, tell } from './members.ts'
import type { Circle, JoinRequest } from './records.ts'
import { forgetTraining } from './training.ts'
import { lapse, warrantsIn } from './warrants.ts'

export const requestsOf = ({ world }: Api, circle: Circle): JoinRequest[] => world.table('circleJoinRequests').filter(({ circleId }) => circleId === circle.id)
export const pendingRequestsOf = (api: Api, circle: Circle): JoinRequest[] => requestsOf(api, circle).filter(({ state }) => state === ReviewState.PENDING)

/**
 * Counts the members at the moment of the call. Pending requests reserve no place, so room is
 * checked both on applying and on approval.
 */
function mustHaveRoom(api: Api, circle: Circle): void {
  if (!hasRoom({ memberLimit: circle.memberLimit, memberCount: membersOf(api, circle).length })) throw new Refusal('圈子人数已满')
}

export function askToJoin(api: Api, circle: Circle, userId: number, reason = ''): JoinRequest {
  // In a public circle findMember enters the user at once, so a request there ends with this
  // refusal and the user is a member.
  if (findMember(api, circle, userId)) throw new Refusal('您已是圈子成员')
  if (pendingRequestsOf(api, circle).some(request => request.userId === userId)) throw new Refusal('您已提交申请，请等待圈主审核')
  mustHaveRoom(api, circle)

  // Stored before the notices are built, because its id becomes their `businessGroup`, by which a
  // decision later settles them.
  const request = api.world.table('circleJoinRequests').add({ circleId: circle.id, userId, reason, state: ReviewState.PENDING, applyTime: Date.now() })
  const notice = {
    templateType: 'RQSHS' as const,
    title: '加入圈子申请',
    content: `${api.world.table('users').get(userId)!.nickName}申请加入「${circle.circleName}」`,
    businessGroup: request.id,
    industryId: circle.industryId,
  }
  for (const managerId of managersOf(api, circle)) sendNotice(api, { ...notice, userId: managerId })
  return request
}

/** The first manager's decision counts. */
export function decideRequest(api: Api, circle: Circle, request: JoinRequest, decision: ReviewDecision): void {
  if (request.state !== ReviewState.PENDING) throw new Refusal('该申请已被处理')
  const isApproved = decision === ReviewState.APPROVED
  // Checked before anything changes, so a refusal for lack of room leaves the request pending and
  // it can be approved later. Someone who became a member in the meantime, for instance as a new
  // manager, takes no further place.
  if (isApproved && !findMember(api, circle, request.userId)) mustHaveRoom(api, circle)

  Object.assign(request, { state: decision, reviewTime: Date.now() })
  if (isApproved) admit(api, circle, request.userId)
  settleMatter(api, request.id, { answer: isApproved ? BusinessStatus.AGREED : BusinessStatus.REFUSED })
  tell(api, circle, request.userId, '圈子申请结果', `您加入「${circle.circleName}」的申请${isApproved ? '已通过' : '未通过'}`)
}

/** Who leaves or is removed loses the circle's warrants, and must train again after coming back. */
export function dismiss(api: Api, circle: Circle, userId: number): void {
  // Has to come before findMember, which would enter the user in a public circle.
  if (circle.circleType === CircleType.PUBLIC) throw new Refusal('公共圈子不支持退出或移除成员')
  if (isManager(api, circle, userId)) throw new Refusal('圈主不能退出')
  if (!findMember(api, circle, userId)) throw new Refusal('该用户不是圈子成员')
  takeOut(api, circle, userId)
}

/**
 * Refuses nothing, so the callers decide whether the person may go. For someone who is no member
 * the first loop does nothing, but warrants and training are still cleared.
 */
function takeOut(api: Api, circle: Circle, userId: number) {
  for (const { id } of membersOf(api, circle).filter(member => member.userId === userId)) api.world.table('circleMembers').remove(id)
  for (const warrant of warrantsIn(api, circle, userId)) lapse(api, warrant)
  forgetTraining(api, circle, userId)
}

/** Nobody reviews what a cancelled account has applied for. */
export function forgetPerson(api: Api, circle: Circle, userId: number): void {
  takeOut(api, circle, userId)
  for (const { id } of pendingRequestsOf(api, circle).filter(request => request.userId === userId)) {
    // The notices are closed without an answer, since no decision was made, and the applicant is
    // told nothing.
    api.world.table('circleJoinRequests').remove(id)
    endMatter(api, id)
  }
}
