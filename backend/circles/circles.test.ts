import { afterEach, beforeEach, expect, test } from 'vitest'
import { createCircle, getCircle, getOperatedCircle, getRecommendedCircles, roleIn, updateCircle } from '@/api/circle'
import { applyJoinCircle, exitCircle, getCircleMember, getJoinRequests, removeCircleMember, reviewJoinRequest, ReviewState } from '@/api/circleMember'
import { createPost, deletePost, findPosts, getPost, PostType, setPostTop, updatePost } from '@/api/circlePost'
import { commentOnPost, deletePostComment, findUserComments, getPostComments, replyToComment, setLike } from '@/api/postComment'
import { createBusinessTalk, findBusinessTalks, TalkType } from '@/api/talk'
import { ToolCode } from '@/api/tool'
import { deleteCourse, getCourses, recordTraining } from '@/api/training'
import { ApplyStatus, checkReviewNotice, createWarrantDefinition, getMemberWarrant, getOwnWarrants, getWarrantProgress } from '@/api/warrant'
import { getWarrantRule, getWarrantRules, updateWarrantRule } from '@/api/warrant'
import { reviewMaterials, submitMaterials, WarrantStatus } from '@/api/warrant'
import { startServer, type Backend } from '../server.ts'
import { signContract } from '../signing/signContract.ts'
import { toGrants } from '../signing/toolGrants.ts'
import { callAs, type Caller } from '../testing.ts'
import { membersOf } from './members.ts'
import { coursesOf } from './training.ts'
import { holdsAnyWarrant } from './warrants.ts'

const { APPROVED, REJECTED } = ReviewState

let backend: Backend
let manager: Caller, member: Caller, outsider: Caller
let circleId: number
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  manager = await callAs(backend, '顾明远')
  member = await callAs(backend, '林嘉树')
  outsider = await callAs(backend, '赵一航')
  circleId = backend.demo.circles.builders.id
})
afterEach(() => backend.close())

const postForm = () => ({
  postType: PostType.POST,
  circleIdList: [circleId],
  title: '标题',
  content: '内容',
  imageModelReq: { fileItemList: [] },
  attachModelReq: { fileItemList: [] },
})
const stepsOf = async (person: Caller) => (await person(getWarrantProgress, { circleId }))!.map(({ applyStatus }) => applyStatus)

test('outsiders, members and managers are each held to their own rights', async () => {
  const { users, circles: { builders, posts, request, warrants } } = backend.demo
  const place = { circleId, postId: posts.review.id }
  const membership = membersOf(backend.api, builders)[0]!
  const cases: [string, () => Promise<unknown>][] = [
    ['不是圈子成员', () => outsider(getPost, place)],
    ['不是圈子成员', () => outsider(commentOnPost, { ...place, content: '你好', level: 1 })],
    ['不是圈子成员', () => outsider(setLike, { ...place, commentId: '', likeStsEnum: 'LIKE', likeTypeEnum: 'LIKE_POST' })],
    ['不是圈子成员', () => outsider(recordTraining, { circleId, trainingId: backend.demo.circles.course.id, isPassed: 1 })],
    ['圈主', () => member(createPost, postForm())],
    ['圈主', () => member(setPostTop, { relationId: place.postId, sts: 1 })],
    ['圈主', () => member(deletePost, { relationId: place.postId })],
    ['圈主', () => member(getCircleMember, { id: membership.id })],
    ['圈主', () => member(getCourses, { circleId })],
    ['圈主', () => member(getMemberWarrant, { id: warrants.issued.id })],
    ['圈主', () => member(reviewJoinRequest, { id: request.id, applyState: APPROVED })],
    ['圈主', () => member(reviewMaterials, { id: warrants.pending.id, circleId, reviewState: APPROVED, reviewRemark: '' })],
    ['自己发布', () => member(updatePost, { ...postForm(), postId: place.postId })],
    ['无权查看', () => member(findUserComments, { userId: users.gu.id, current: 1 })],
    ['工具使用权限', () => member(createWarrantDefinition, { credentialName: '名', credentialDesc: '介', industryId: builders.industryId })],
    ['工具使用权限', () => member(createCircle, { ...builders, credentialList: [] })],
    ['圈主不能退出', () => manager(exitCircle, { circleId })],
    ['不存在', () => outsider(createBusinessTalk, { name: '私信', bizType: TalkType.CIRCLE, bizId: circleId, bizName: '', sendId: 0, recvId: users.lin.id })],
  ]
  for (const [refusal, attempt] of cases) await expect(attempt()).rejects.toThrow(refusal)
})

test('a signed position contract makes its holder a manager of the granted circle only', async () => {
  const { api, demo: { contracts, circles: { investors, testers } } } = backend
  const holder = await callAs(backend, '周雅宁')
  const choice = { toolCode: ToolCode.CIRCLE_MANAGE, selectedFlag: 'Y', toolAuths: [{ authKey: String(investors.id), selectedFlag: 'Y' }] }
  contracts.secretary.terms.tools = toGrants(api, contracts.secretary, [choice])
  expect(roleIn(await holder(getCircle, { id: investors.id }))).toBeUndefined()

  signContract(api, contracts.secretary)
  expect(roleIn(await holder(getCircle, { id: investors.id }))).toBe('MANAGER')
  await expect(holder(getOperatedCircle, { id: testers.id })).rejects.toThrow('圈主')
})

test('a join request waits once, needs room, and the first decision counts', async () => {
  const { builders, request } = backend.demo.circles
  await outsider(applyJoinCircle, { circleId, applyReason: '' })
  await expect(outsider(applyJoinCircle, { circleId, applyReason: '' })).rejects.toThrow('已提交申请')
  expect(await manager(getOperatedCircle, { id: circleId })).toMatchObject({ memberApplyCount: 2 })

  builders.memberLimit = membersOf(backend.api, builders).length + 1
  const { id } = (await manager(getJoinRequests, { circleId }))![0]!
  await manager(reviewJoinRequest, { id, applyState: APPROVED })
  expect(roleIn(await outsider(getCircle, { id: circleId }))).toBe('USER')
  await expect(manager(reviewJoinRequest, { id, applyState: REJECTED })).rejects.toThrow('已被处理')
  await expect(manager(reviewJoinRequest, { id: request.id, applyState: APPROVED })).rejects.toThrow('人数已满')
})

test('likes count once, and a deleted comment takes its replies with it', async () => {
  const postId = await manager(createPost, postForm())
  const place = { circleId, postId }
  const like = { postId, commentId: '', likeStsEnum: 'LIKE', likeTypeEnum: 'LIKE_POST' } as const
  await member(setLike, like)
  await member(setLike, like)
  const id = await member(commentOnPost, { ...place, content: '问题', level: 1 })
  const replyId = await manager(replyToComment, { ...place, content: '回答', replyCommentId: id, replyUserId: backend.demo.users.lin.id })
  expect(await member(getPost, place)).toMatchObject({ likeCount: 1, myLikeSts: 1, commentCount: 2 })
  expect((await member(getPostComments, { ...place, pageSize: 1000, isHasChildren: 0 })).data)
    .toMatchObject([{ content: '问题', postCommentRespList: [{ content: '回答', replyUserNickName: '林嘉树' }] }])

  await expect(member(deletePostComment, { id: replyId })).rejects.toThrow('没有删除评论的权限')
  await manager(deletePostComment, { id })
  expect(await manager(getPost, place)).toMatchObject({ myLikeSts: 0, commentCount: 0 })

  const { data } = await outsider(findPosts, { circleId, current: 1 })
  expect(data.slice(0, 2).map(post => post.id)).toEqual([backend.demo.circles.posts.welcome.id, postId])
  await manager(deletePost, { relationId: postId })
  expect(await member(getPost, place)).toBeNull()
})

test('a manager and a member have one private talk, which bears for each the name of the other', async () => {
  const { users: { gu, lin }, circles: { builders: { circleName } } } = backend.demo
  const talk = { name: circleName, bizType: TalkType.CIRCLE, bizId: circleId, bizName: circleName }
  const { id } = await member(createBusinessTalk, { ...talk, sendId: lin.id, recvId: gu.id })
  expect(await manager(createBusinessTalk, { ...talk, sendId: gu.id, recvId: lin.id })).toMatchObject({ id, name: `${circleName}-林嘉树` })
  expect(await member(findBusinessTalks, { bizTypes: [TalkType.CIRCLE] })).toMatchObject([{ id, name: `${circleName}-顾明远` }])
})

test('the way to a warrant: training, materials, rejection, second try, expiry', async () => {
  const { api, demo: { users, circles: { builders, request, definitions } } } = backend
  await manager(reviewJoinRequest, { id: request.id, applyState: APPROVED })
  const applicant = await callAs(backend, '陈思雨')
  const { id } = (await applicant(getWarrantProgress, { circleId }))![0]!
  const submit = (applyReason: string) =>
    applicant(submitMaterials, { id, circleId, credentialDefinitionId: definitions.installer.id, applyReason, materialsList: [] })
  const isInstaller = () => holdsAnyWarrant(api, users.chen.id, [definitions.installer.id])

  await expect(submit('说明')).rejects.toThrow('请先完成培训')
  for (const course of coursesOf(api, builders)) await applicant(recordTraining, { circleId, trainingId: course.id, isPassed: 1 })
  expect(await stepsOf(applicant)).toEqual([ApplyStatus.MATERIALS_DUE, ApplyStatus.ISSUED])

  await expect(submit(' ')).rejects.toThrow('请填写申请说明')
  await submit('说明')
  await manager(reviewMaterials, { id, circleId, reviewState: REJECTED, reviewRemark: '缺少证明' })
  expect(await manager(checkReviewNotice, { circleMemberCredentialId: id, circleId })).toMatchObject({ pass: 0 })
  expect(await applicant(getMemberWarrant, { id })).toMatchObject({ reviewState: REJECTED, reviewRemark: '缺少证明', applyReason: '说明' })
  expect(isInstaller()).toBe(false)

  await submit('补充说明')
  const seen = '2026-01-01 00:00:00'
  await expect(manager(reviewMaterials, { id, circleId, reviewState: APPROVED, reviewRemark: '', seen })).rejects.toThrow('已有更新')
  await manager(reviewMaterials, { id, circleId, reviewState: APPROVED, reviewRemark: '' })
  expect(isInstaller()).toBe(true)
  const { obtainTime, expireTime } = (await applicant(getOwnWarrants, {}))![0]!.credentialList[0]!
  expect(expireTime!.slice(10)).toBe(obtainTime.slice(10))

  api.deadlines.end(api.deadlines.all().find(({ matterId }) => matterId === id)!)
  expect(isInstaller()).toBe(false)
  expect(await stepsOf(applicant)).toEqual([ApplyStatus.TRAINING, ApplyStatus.ISSUED])
})

test('a warrant without materials is issued as soon as a course or a rule no longer stands in the way', async () => {
  const { users, circles: { builders, definitions: { installer, safety } } } = backend.demo
  const holds = (userId: number, { id }: typeof installer) => holdsAnyWarrant(backend.api, userId, [id])
  // 顾明远 has done the first of two courses, and 周雅宁 both, but her materials were rejected.
  expect([holds(users.gu.id, safety), holds(users.zhou.id, installer)]).toEqual([false, false])

  const { id } = (await manager(getWarrantRules, { circleId, current: 1, pageSize: 10 }))!.find(rule => rule.credentialDefinitionId === installer.id)!
  const rule = await manager(getWarrantRule, { id })
  await manager(updateWarrantRule, { ...rule, needMaterials: 0 })
  expect(holds(users.zhou.id, installer)).toBe(true)

  await manager(deleteCourse, { id: coursesOf(backend.api, builders)[1]!.id })
  expect(holds(users.gu.id, safety)).toBe(true)
})

test('warrants lapse when the circle gives them up or their holder is removed', async () => {
  const { users, circles: { builders, definitions: { installer, safety } } } = backend.demo
  const holder = await callAs(backend, '王启明')
  const validNames = async () => (await holder(getOwnWarrants, {}))!
    .flatMap(({ credentialList }) => credentialList)
    .filter(({ credentialStatus }) => credentialStatus === WarrantStatus.VALID)
    .map(({ credentialName }) => credentialName)

  await manager(updateCircle, { ...builders, credentialList: [{ credentialDefinitionId: safety.id }] })
  expect(await validNames()).toEqual([safety.credentialName])
  expect(await manager(getOperatedCircle, { id: circleId })).toMatchObject({ credentialApplyCount: 0 })
  expect(await holder(getRecommendedCircles, { credentialIds: [installer.id] })).toEqual([])

  await manager(removeCircleMember, { circleId, userId: users.wang.id })
  expect(await validNames()).toEqual([])
})

test('a new circle without courses hands out no warrant', async () => {
  const { builders, definitions } = backend.demo.circles
  circleId = Number(await manager(createCircle, { ...builders, credentialList: [{ credentialDefinitionId: definitions.operator.id }] }))
  expect(await stepsOf(manager)).toEqual([ApplyStatus.TRAINING])
})
