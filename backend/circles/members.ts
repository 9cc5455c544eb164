import { CircleType } from '@/api/circle'
import type { CirclePerson } from '@/api/circleMember'
import { ToolCode } from '@/api/tool'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { holdersOf } from '../tools/holdings.ts'
import { byNickname } from '../users/users.ts'
import type { Circle, Member } from './records.ts'

/** The creator, and whoever was granted this circle with the managing tool of its organisation. */
export function managersOf(api: Api, circle: Circle): number[] {
  const nodes = api.world.table('nodes').filter(({ rootId }) => rootId === circle.orgId)
  return [...new Set([circle.createBy, ...nodes.flatMap(node => holdersOf(api, node.id, ToolCode.CIRCLE_MANAGE, String(circle.id)))])]
}

export const isManager = (api: Api, circle: Circle, userId: number): boolean => managersOf(api, circle).includes(userId)

export const membersOf = ({ world }: Api, circle: Circle): Member[] => world.table('circleMembers').filter(({ circleId }) => circleId === circle.id)

export function admit(api: Api, circle: Circle, userId: number): Member {
  return membersOf(api, circle).find(member => member.userId === userId)
    ?? api.world.table('circleMembers').add({ circleId: circle.id, userId, joinTime: Date.now() })
}

/** A position contract can make someone a manager who was not in the circle before. */
export function admitNewManagers(api: Api): void {
  api.events.on('contractSigned', () => {
    for (const circle of api.world.table('circles').all()) {
      for (const userId of managersOf(api, circle)) admit(api, circle, userId)
    }
  })
}

/** Everybody belongs to a public circle, and is entered in it on first meeting it. */
export function findMember(api: Api, circle: Circle, userId: number): Member | undefined {
  return circle.circleType === CircleType.PUBLIC ? admit(api, circle, userId) : membersOf(api, circle).find(member => member.userId === userId)
}

export function mustBeMember(api: Api, circle: Circle, userId: number): void {
  if (!findMember(api, circle, userId)) throw new Refusal('您还不是圈子成员，请先加入圈子！')
}

export function mustManage(api: Api, circle: Circle, userId: number): void {
  if (!isManager(api, circle, userId)) throw new Refusal('该操作仅向圈主开放')
}

/** Sends one person a plain notice about a circle. */
export function tell(api: Api, circle: Circle, userId: number, title: string, content: string): void {
  sendNotice(api, { userId, templateType: 'XTXX', industryId: circle.industryId, title, content })
}

export function toPerson({ world }: Api, circle: Circle, userId: number): CirclePerson {
  const user = world.table('users').get(userId)!
  const { provinceName, cityName, vitalityScore } = user
  const { id: circleId, circleName, industryId } = circle
  return { userId, ...byNickname(user), provinceName, cityName, vitalityValue: vitalityScore, circleId, circleName, industryId }
}
