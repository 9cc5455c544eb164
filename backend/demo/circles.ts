import { CircleType } from '@/api/circle'
import { ReviewState } from '@/api/circleMember'
import { ValidityType } from '@/api/warrant'
import { foundCircle } from '../circles/circles.ts'
import { askToJoin, decideRequest } from '../circles/joining.ts'
import { admit } from '../circles/members.ts'
import type { Circle } from '../circles/records.ts'
import { findRule } from '../circles/rules.ts'
import { addCourse, coursesOf, markDone } from '../circles/training.ts'
import { applyForWarrant, issueDue, progressOf, reviewApplication } from '../circles/warrants.ts'
import type { Api } from '../core/api.ts'
import { daysAgo, happened } from '../core/happened.ts'
import { sampleDocument } from '../platform/sampleDocument.ts'
import type { Demo } from './index.ts'
import { seedOtherIndustries } from './otherCircles.ts'
import { seedPosts } from './posts.ts'

function seedDefinitions({ world }: Api, industryId: number) {
  const define = (credentialName: string, credentialDesc: string) => world.table('warrantDefinitions').add({ credentialName, credentialDesc, industryId })
  return {
    installer: define('储能安装', '可承接储能电站的安装与调试'),
    safety: define('安全作业', '已掌握储能现场的安全规程'),
    inspector: define('并网检测', '可承接并网前的检测工作'),
    adviser: define('投资顾问', '可为储能项目提供收益测算'),
    operator: define('电站运维', '可承接储能电站的日常运维'),
  }
}

/** 顾明远 runs the builders' circle, whose members stand at each step of the way to its warrants. 王启明 runs the two others. */
export function seedCircles(api: Api, demo: Demo) {
  const { users, spaces, platform } = demo
  const { gu, zhou, lin, wang, chen } = users
  const industryId = platform.industries.energy.id
  const definitions = { ...seedDefinitions(api, industryId), ...seedOtherIndustries(api, demo) }
  const { installer, safety, inspector, adviser } = definitions

  const shared = { industryId, orgId: spaces.alliance.node.id, circleType: CircleType.BY_REQUEST }
  const found = (cover: string, draft: Pick<Circle, 'circleName' | 'circleDesc' | 'createBy'> & Partial<Circle>, ...warrants: { id: number }[]) =>
    daysAgo(95, () => foundCircle(api, { ...shared, circleAvatar: `/static/sample/circle-${cover}.png`, ...draft }, warrants.map(({ id }) => id)))
  const builders = found('builders', { circleName: '储能工程师圈', circleDesc: '交流储能电站的施工、调试与验收经验', createBy: gu.id, memberLimit: 500 }, installer, safety)
  const testers = found('testers', { circleName: '检测认证圈', circleDesc: '解读检测标准，对接检测机构', createBy: wang.id }, inspector)
  const investors = found('investors', { circleName: '储能投资圈', circleDesc: '电价政策、收益测算与项目融资', createBy: wang.id, memberLimit: 200 }, adviser)
  const square = found('square', { circleName: '新能源广场', circleDesc: '产业公告与活动，人人可看', createBy: gu.id, circleType: CircleType.PUBLIC })
  for (const { id } of Object.values(users)) daysAgo(40, () => admit(api, square, id))

  Object.assign(findRule(api, builders, installer.id)!, {
    validityDays: 2,
    needMaterials: 1,
    materialRequirements: '请说明参与过的储能项目和担任的工作，并上传电工证或业绩证明。',
    needInstructions: 1,
    haveFiles: 1,
  })
  Object.assign(findRule(api, builders, safety.id)!, { validityType: ValidityType.DAYS, validityDays: 90 })
  Object.assign(findRule(api, testers, inspector.id)!, { validityType: ValidityType.UNLIMITED })

  const course = daysAgo(90, () => {
    addCourse(api, testers, '并网检测入门', { url: '/h5/videos/signing.mp4', name: '并网检测入门.mp4' })
    addCourse(api, investors, '收益测算方法', { url: sampleDocument.url, name: '收益测算方法.pdf' })
    addCourse(api, builders, '现场安全规程', { url: sampleDocument.url, name: '现场安全规程.pdf' })
    return addCourse(api, builders, '分阶段施工与验收', { url: '/h5/videos/progress.mp4', name: '分阶段施工与验收.mp4' })
  })

  const join = (circle: Circle, userId: number) => decideRequest(api, circle, askToJoin(api, circle, userId), ReviewState.APPROVED)
  /** Joins and does every course. Returns the way to the circle's first warrant. */
  function joinAndTrain(circle: Circle, userId: number) {
    join(circle, userId)
    for (const each of coursesOf(api, circle)) markDone(api, userId, each)
    issueDue(api, circle, [userId])
    return progressOf(api, circle, userId)[0]!
  }

  const issued = daysAgo(70, () => joinAndTrain(builders, wang.id))
  daysAgo(69, () => applyForWarrant(api, issued, '负责过苏州三个工商业储能项目的安装。', [sampleDocument.url]))
  daysAgo(68, () => reviewApplication(api, issued, ReviewState.APPROVED))
  const rejected = daysAgo(30, () => joinAndTrain(builders, zhou.id))
  daysAgo(9, () => applyForWarrant(api, rejected, '参与临港二期的并网验收。', []))
  daysAgo(8, () => reviewApplication(api, rejected, ReviewState.REJECTED, '请补充电工证或业绩证明'))
  const pending = daysAgo(12, () => joinAndTrain(builders, lin.id))
  daysAgo(2, () => applyForWarrant(api, pending, '在临港二期电气安装组负责电池舱接线与调试。', ['/static/sample/site-plan.png', sampleDocument.url]))
  daysAgo(50, () => joinAndTrain(testers, gu.id))
  daysAgo(20, () => markDone(api, gu.id, coursesOf(api, builders)[0]!))
  const request = happened(26, () => askToJoin(api, builders, chen.id))

  const circles = { builders, testers, investors, square }
  return { ...circles, definitions, course, request, warrants: { issued, rejected, pending }, posts: seedPosts(api, users, circles) }
}
