import { EconomyStatus, isUnderReview, type EconomyEntity, type EconomyProfile } from '@/api/economy'
import { SpaceType } from '@/api/space'
import { ToolCode } from '@/api/tool'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { Spaces } from '../spaces/spaces.ts'
import { holds } from '../tools/holdings.ts'
import { pictureOf } from '../users/users.ts'
import type { Entity } from './records.ts'

const { AUTO_REVIEW, AWAITS_REVIEWER, PUBLISHED, REJECTED, AUTO_REJECTED, TAKEN_DOWN } = EconomyStatus

export const entityOfSpace = ({ world }: Api, spaceId: number): Entity | undefined => world.table('economyEntities').find(row => row.spaceId === spaceId)

/** The entities of an industry in every state, the last submitted first. */
export const entitiesOf = ({ world }: Api, industryId: number): Entity[] =>
  world.table('economyEntities').filter(row => row.industryId === industryId).sort((a, b) => b.submitTime - a.submitTime || b.id - a.id)

export const publishedEntities = (api: Api, industryId: number): EconomyEntity[] =>
  entitiesOf(api, industryId).filter(({ status }) => status === PUBLISHED).map(entity => toEconomyEntity(api, entity))

/** An industry's reviewers are those who hold the tool in one of its organisations. */
export function isReviewer(api: Api, userId: number, industryId: number): boolean {
  const spaces = new Spaces(api)
  return spaces.memberships.filter(member => member.userId === userId).some(({ spaceId, nodeId }) => {
    const space = spaces.getSpace(spaceId)
    return space.kind === SpaceType.ORGANISATION && space.industryId === industryId && holds(api, userId, nodeId, ToolCode.ORG_ECONOMIC_MANAGE)
  })
}

/** The space's own members and the industry's reviewers see an entity in every state. */
export const isInsider = (api: Api, userId: number, { spaceId, industryId }: Entity): boolean =>
  !!new Spaces(api).homeOf(userId, spaceId) || isReviewer(api, userId, industryId)

export function industryOfProject(api: Api, spaceId: number): number {
  const { kind, industryId } = new Spaces(api).getSpace(spaceId)
  if (kind !== SpaceType.PROJECT || !industryId) throw new Refusal('该数字空间不是产业内的项目空间')
  return industryId
}

function setStatus({ world }: Api, entity: Entity, status: EconomyStatus, { byId, reason = '' }: { byId?: number, reason?: string }) {
  Object.assign(entity, { status, reason })
  world.table('approvalSteps').add({ entityId: entity.id, status, reason, byId, time: Date.now() })
}

/** A first application and a change alike go through both reviews, and the entity is not listed meanwhile. */
export function submitEntity(api: Api, byId: number, spaceId: number, profile: EconomyProfile): Entity {
  const industryId = industryOfProject(api, spaceId)
  const known = entityOfSpace(api, spaceId)
  if (known && isUnderReview(known.status)) throw new Refusal(`${known.submitBy === byId ? '您' : '其他成员'}提交的信息正在审核中，本次修改未提交`)
  const submitted = { profile, submitBy: byId, submitTime: Date.now() }
  const entity = known
    ? Object.assign(known, submitted)
    : api.world.table('economyEntities').add({ ...submitted, spaceId, industryId, status: AUTO_REVIEW, reason: '', viewerIds: [] })
  setStatus(api, entity, AUTO_REVIEW, { byId })
  return entity
}

/** For each decision: the status that it needs, and what the applicant is told. */
const decisions = {
  [AWAITS_REVIEWER]: { from: AUTO_REVIEW, news: undefined },
  [AUTO_REJECTED]: { from: AUTO_REVIEW, news: '未通过审核' },
  [PUBLISHED]: { from: AWAITS_REVIEWER, news: '已通过审核并发布' },
  [REJECTED]: { from: AWAITS_REVIEWER, news: '未通过审核' },
  [TAKEN_DOWN]: { from: PUBLISHED, news: '已被强制下架' },
}

/** Of two reviewers who decide at once, the first counts. */
export function decideEntity(api: Api, entity: Entity, status: keyof typeof decisions, decision: { byId?: number, reason?: string } = {}): void {
  const { from, news } = decisions[status]
  if (entity.status !== from) throw new Refusal('该经济体的状态已变更，请刷新后重试')
  setStatus(api, entity, status, decision)
  if (!news) return
  const content = [`经济体「${entity.profile.name}」${news}`, entity.reason].filter(Boolean).join('：')
  sendNotice(api, { userId: entity.submitBy, industryId: entity.industryId, templateType: 'XTXX', title: `经济体${news}`, content })
}

export function toEconomyEntity({ world }: Api, { id, spaceId, industryId, profile, status, reason, submitBy, submitTime, viewerIds }: Entity): EconomyEntity {
  const applicant = world.table('users').get(submitBy)!
  return {
    ...profile,
    id,
    spaceId,
    industryId,
    status,
    reasonsRejection: reason,
    coverfile: profile.files[0]!,
    tagList: profile.tags,
    fileList: profile.files,
    publisher: applicant.nickName,
    publisherCover: pictureOf(applicant, applicant.nickName),
    createTime: formatTime(submitTime),
    viewNum: viewerIds.length,
  }
}
