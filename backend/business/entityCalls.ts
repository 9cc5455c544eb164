import { entityAddressRule, entityNameRule } from '@/api/businessRules'
import { EconomyStatus, findEconomyEntities, getApprovalRecords, getEconomyAreas, getEconomyEntity, getEconomyOfProject } from '@/api/economy'
import { getEconomyOfSpace, getRecommendedEntities, reviewEconomyEntity, saveEconomyEntity, takeDownEconomyEntity } from '@/api/economy'
import { ToolCode } from '@/api/tool'
import { formatTime, mustHaveSeen, pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import { holds } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import { pictureOf } from '../users/users.ts'
import { decideEntity, entitiesOf, entityOfSpace, isInsider, isReviewer, publishedEntities, submitEntity, toEconomyEntity } from './entities.ts'
import { readByRule, readLabels, readPictures } from './readers.ts'
import type { Entity } from './records.ts'

const { PUBLISHED, REJECTED, TAKEN_DOWN } = EconomyStatus
const { areaCode: districtCode, areaName: districtName, ...readCity } = read.region

const readProfile = {
  ...readCity,
  districtCode,
  districtName,
  name: readByRule(20, entityNameRule),
  address: readByRule(100, entityAddressRule),
  tags: readLabels.min(1),
  files: readPictures,
  video: read.optional(read.url, ''),
  videoCover: read.optional(read.url, ''),
  introduce: read.words(1000),
}

export function entityCalls(api: Api): void {
  const spaces = new Spaces(api)
  const entities = api.world.table('economyEntities')

  function show(user: User, entity?: Entity) {
    if (!entity) return null
    if (!isInsider(api, user.id, entity)) {
      if (entity.status !== PUBLISHED) return null
      if (!entity.viewerIds.includes(user.id)) entity.viewerIds.push(user.id)
    }
    return toEconomyEntity(api, entity)
  }

  api.answer(getEconomyEntity, { id: read.id }, (user, { id }) => show(user, entities.get(id)))
  for (const call of [getEconomyOfSpace, getEconomyOfProject]) {
    api.answer(call, { spaceId: read.id }, (user, { spaceId }) => show(user, entityOfSpace(api, spaceId)))
  }

  api.answer(saveEconomyEntity, { id: read.optional(read.id), spaceId: read.id, ...readProfile }, (user, { id, spaceId, ...profile }) => {
    const mayApply = spaces.membershipsOf(user.id, spaceId).some(({ nodeId }) => holds(api, user.id, nodeId, ToolCode.PROJECT_ECONOMIC_APPLICATION))
    if (!mayApply) throw new Refusal('您暂无成为经济体工具使用权限')
    const known = entityOfSpace(api, spaceId)
    // A form that was opened before somebody else applied must not overwrite that application.
    if (known?.id !== id) throw new Refusal('该空间的经济体信息已变更，请重新进入')
    if (known?.status === PUBLISHED) spaces.mustGovern(user, spaces.mainNodeOf(spaceId).id)
    if (profile.video && !profile.videoCover) throw new Refusal('请上传视频封面')
    submitEntity(api, user.id, spaceId, { ...profile, videoCover: profile.video && profile.videoCover })
  })

  api.answer(getRecommendedEntities, { industryId: read.id }, (_user, { industryId }) =>
    publishedEntities(api, industryId).sort((a, b) => b.viewNum - a.viewNum).slice(0, 5))

  api.answer(getEconomyAreas, { industryId: read.id }, (_user, { industryId }) => {
    const names = new Map(publishedEntities(api, industryId).map(({ provinceCode, provinceName }) => [provinceCode, provinceName]))
    return [...names].sort().map(([provinceCode, provinceName]) => ({ provinceCode, provinceName }))
  })

  function mustReview(user: User, industryId: number) {
    if (!isReviewer(api, user.id, industryId)) throw new Refusal('您暂无经济体管理工具使用权限')
  }

  const filter = { industryId: read.id, status: read.optional(read.list(read.oneOf(EconomyStatus))), provinceCode: read.optional(read.text(6)) }
  api.answer(findEconomyEntities, { ...filter, ...read.paging }, (user, { industryId, status, provinceCode, ...paging }) => {
    if (!status?.every(code => code === PUBLISHED)) mustReview(user, industryId)
    const found = entitiesOf(api, industryId)
      .filter(entity => (!status || status.includes(entity.status)) && (!provinceCode || entity.profile.provinceCode === provinceCode))
    return pageOf(found.map(entity => toEconomyEntity(api, entity)), paging)
  })

  function getForReview(user: User, spaceId: number, seen?: string): Entity {
    const entity = entityOfSpace(api, spaceId)
    if (!entity) throw new Refusal('经济体不存在')
    mustReview(user, entity.industryId)
    mustHaveSeen(toEconomyEntity(api, entity).createTime, seen)
    return entity
  }

  const decision = { spaceId: read.id, reasonsRejection: read.optional(read.text(200).trim(), ''), seen: read.optional(read.time) }
  api.answer(reviewEconomyEntity, { ...decision, status: read.oneOf([PUBLISHED, REJECTED]) }, (user, { spaceId, status, reasonsRejection, seen }) => {
    decideEntity(api, getForReview(user, spaceId, seen), status, { byId: user.id, reason: status === REJECTED ? reasonsRejection : '' })
  })
  api.answer(takeDownEconomyEntity, decision, (user, { spaceId, reasonsRejection, seen }) => {
    decideEntity(api, getForReview(user, spaceId, seen), TAKEN_DOWN, { byId: user.id, reason: reasonsRejection })
  })

  api.answer(getApprovalRecords, { economicId: read.id }, (user, { economicId }) => {
    const entity = entities.get(economicId)
    if (!entity || !isInsider(api, user.id, entity)) throw new Refusal('您无权查看该经济体的操作日志')
    return api.world.table('approvalSteps').filter(({ entityId }) => entityId === entity.id).reverse().map(({ id, status, reason, byId, time }) => {
      const by = spaces.users.get(byId)
      return { id, status, description: reason, createTime: formatTime(time), nickName: by?.nickName ?? '自动审核', avatar: by ? pictureOf(by, by.nickName) : '' }
    })
  })
}
