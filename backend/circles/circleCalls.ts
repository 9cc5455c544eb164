import { CircleType, createCircle, findCircles, getCircle, getCircleToEdit, getOperatedCircle, getOwnCircles, getRecommendedCircles } from '@/api/circle'
import { MAX_CIRCLE_MEMBERS, MAX_CIRCLE_WARRANTS, updateCircle, updateCircleProfile } from '@/api/circle'
import { getPostTimeText } from '@/common/date'
import { isFound } from '@/common/isFound'
import { toAuthor } from '../comments/comments.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { foundCircle, mustCreateIn, requireCircle, requireManaged, toCircle } from './circles.ts'
import { pendingRequestsOf } from './joining.ts'
import { findMember, isManager, membersOf } from './members.ts'
import { postsOf } from './posts.ts'
import type { Circle } from './records.ts'
import { findRule, getDefinition, setWarrants } from './rules.ts'
import { isUnderReview, issueDue, lapse, warrantsIn } from './warrants.ts'

const inIndustry = { industryId: read.optional(read.id) }
const form = {
  circleName: read.words(10),
  circleDesc: read.words(30),
  circleAvatar: read.optional(read.url, ''),
  memberLimit: read.optional(read.integer(1, MAX_CIRCLE_MEMBERS)),
  credentialList: read.list(read.object({ credentialDefinitionId: read.id }), MAX_CIRCLE_WARRANTS),
}

export function circleCalls(api: Api): void {
  const circles = api.world.table('circles')
  const circlesOf = (industryId?: number) => circles.filter(circle => !industryId || circle.industryId === industryId)

  function toLatestPost(circle: Circle) {
    const [post] = postsOf(api, circle)
    return post && { createByNickName: toAuthor(api, post.userId).createByNickName, title: post.title, updateTimeText: getPostTimeText(post.updateTime) }
  }

  function checkWarrants(industryId: number, list: { credentialDefinitionId: number }[]): number[] {
    const ids = list.map(({ credentialDefinitionId }) => credentialDefinitionId)
    if (ids.some(id => getDefinition(api, id).industryId !== industryId)) throw new Refusal('只能选择本产业的权证')
    return ids
  }

  api.answer(getCircle, { id: read.id }, (user, { id }) => {
    const circle = circles.get(id)
    return circle ? toCircle(api, circle, user.id) : null
  })

  api.answer(getOwnCircles, inIndustry, (user, { industryId }) => circlesOf(industryId)
    .filter(circle => findMember(api, circle, user.id))
    .map(circle => ({ ...toCircle(api, circle, user.id), latestPost: toLatestPost(circle) })))

  api.answer(getRecommendedCircles, { ...inIndustry, credentialIds: read.optional(read.list(read.id), []) }, (user, { industryId, credentialIds }) =>
    circlesOf(industryId)
      .filter(circle => credentialIds.length ? credentialIds.some(id => findRule(api, circle, id)) : !findMember(api, circle, user.id))
      .map(circle => toCircle(api, circle, user.id)))

  const filters = { ...inIndustry, search: read.optional(read.text(200), ''), isMeOperation: read.optional(read.boolean) }
  api.answer(findCircles, filters, (user, { industryId, search, isMeOperation }) => circlesOf(industryId)
    .filter(({ circleName, circleDesc }) => [circleName, circleDesc].some(text => isFound(text, search)))
    .filter(circle => !isMeOperation || isManager(api, circle, user.id))
    .map(circle => toCircle(api, circle, user.id)))

  api.answer(getCircleToEdit, { id: read.id }, (user, { id }) => {
    const circle = requireCircle(api, id)
    mustCreateIn(api, user.id, circle)
    return toCircle(api, circle, user.id)
  })

  api.answer(createCircle, { ...form, industryId: read.id, orgId: read.id }, (user, { credentialList, ...fields }) => {
    mustCreateIn(api, user.id, fields)
    const definitionIds = checkWarrants(fields.industryId, credentialList)
    return foundCircle(api, { ...fields, circleType: CircleType.BY_REQUEST, createBy: user.id }, definitionIds).id
  })

  api.answer(updateCircle, { ...form, id: read.id }, (user, { id, credentialList, memberLimit, ...fields }) => {
    const circle = requireCircle(api, id)
    mustCreateIn(api, user.id, circle)
    const definitionIds = checkWarrants(circle.industryId, credentialList)
    if (memberLimit && memberLimit < membersOf(api, circle).length) throw new Refusal('圈子人数不能少于现有成员数')

    Object.assign(circle, fields, { memberLimit })
    for (const warrant of warrantsIn(api, circle)) {
      if (!definitionIds.includes(warrant.definitionId)) lapse(api, warrant)
    }
    setWarrants(api, circle, definitionIds)
    issueDue(api, circle)
    return true
  })

  api.answer(getOperatedCircle, { id: read.id }, (user, { id }) => {
    const circle = requireManaged(api, user.id, id)
    return {
      ...toCircle(api, circle, user.id),
      memberApplyCount: pendingRequestsOf(api, circle).length,
      credentialApplyCount: warrantsIn(api, circle).filter(isUnderReview).length,
    }
  })

  api.answer(updateCircleProfile, { id: read.id, circleDesc: read.text(30), circleAvatar: form.circleAvatar }, (user, { id, ...profile }) => {
    const circle = requireManaged(api, user.id, id)
    Object.assign(circle, profile)
  })
}
