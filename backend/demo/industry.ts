/*
 * Fills the industry pages with navigation entries, leads in various states and one application to
 * lead a project. Leads run through nested helpers: `submit` files a sample under its publisher,
 * `seedReviewed` adds the verdict, and `seedPublished` does this for all samples of an industry
 * and hands back the newest. Some of the returned leads are then extended in place with files and
 * details.
 */
import { ProjectFileType } from '@/api/projectRules'
import { TalkType } from '@/api/talk'
import { postMessage } from '../chats/groups.ts'
import { openTalk } from '../chats/talks.ts'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { applyToLead } from '../industry/applications.ts'
import { reviewLead, submitLead, withdrawLead } from '../industry/leads.ts'
import type { Lead } from '../industry/records.ts'
import { seedArticles } from './articles.ts'
import type { Demo } from './index.ts'
import { publishedSamples, scene, toLeadContent, unpublishedSamples, type LeadSample } from './leads.ts'

const navEntries = [
  { name: '项目库', icon: '/static/leilan/nav-projects.png', routerUrl: '/pages/leilan/pro-list/pro-list' },
  { name: '经济体', icon: '/static/leilan/nav-entities.png', routerUrl: '/pages/leilan/economy/economyList' },
  { name: '交易机会', icon: '/static/leilan/nav-opportunities.png', routerUrl: '/pages/leilan/trading-opportunities/trading-opportunities' },
  { name: '圈子', icon: '/static/leilan/nav-circles.png', routerUrl: '/pages/circle/work-circle/work-circle' },
]

/**
 * Shared by the newest lead of three industries, so it is copied before a time is added.
 */
const sitePlan = { fileUrl: '/static/sample/site-plan.png', fileType: ProjectFileType.PICTURE, fileName: '场地平面图.png', size: '86.4KB' }

const villageDetails = {
  contactName: '汪建国',
  contactPhone: '13800000021',
  hamletName: '溪畔村',
  hamletAreaDesc: '明清水圳穿村而过，四周是茶山与油菜田，写生的学生常年不断。',
  hasBusiness: 1,
  hamletDevelopDesc: '道路、污水与停车场已经完工，去年接待游客 6 万人次。',
}

/** What the demo people have published, and who has asked about it. */
export function seedIndustry(api: Api, demo: Demo) {
  const { industries } = demo.platform
  const { gu, chen } = demo.users
  for (const { id } of Object.values(industries)) {
    // The spread gives each industry its own four records, so their clicks are counted apart.
    for (const entry of navEntries) api.world.table('navEntries').add({ ...entry, industryId: id, clickCount: 0 })
  }

  // `sample.by` is a key of `demo.users`, not an id.
  const submit = (industryId: number, sample: LeadSample) => submitLead(api, demo.users[sample.by].id, { ...toLeadContent(sample), industryId })

  /** Its publisher has read the verdict long since. */
  function seedReviewed(hoursAgo: number, industryId: number, sample: LeadSample, rejection?: string): Lead {
    return happened(hoursAgo, () => {
      const lead = submit(industryId, sample)
      reviewLead(api, lead, rejection)
      // Relies on the verdict's notice being the last in the table, so nothing that adds a notice
      // may come between the review and this line.
      api.world.table('notices').all().at(-1)!.isRead = true
      return lead
    })
  }

  function seedPublished(name: keyof typeof industries): Lead {
    // Samples are listed from new to old: the first is 30 hours old, the second 71 and the third
    // 112. This is why `leads[0]` is the newest, and the list must not be empty.
    const leads = publishedSamples[name].map((sample, index) => seedReviewed(30 + index * 41, industries[name].id, sample))
    const newest = leads[0]!
    newest.hamletDevelopFileUrls.push({ ...sitePlan, createTime: newest.createTime.slice(0, 16) })
    return newest
  }

  const warehouse = seedPublished('manufacturing')
  // `Object.assign` changes the stored lead itself and returns it, so `village` is still the
  // record in the world.
  const village = Object.assign(seedPublished('culture'), villageDetails)
  const lead = seedPublished('energy')
  // Put at the front, so the video comes before the files the lead already has.
  lead.hamletAreaFileUrls.unshift({ fileUrl: '/h5/videos/progress.mp4', fileType: ProjectFileType.VIDEO, coverUrl: scene('warehouse') })

  const energyId = industries.energy.id
  // Submitted without a review, which leaves it waiting.
  const underReview = happened(3, () => submit(energyId, unpublishedSamples.underReview))
  const rejected = seedReviewed(52, energyId, unpublishedSamples.rejected, '项目介绍过于简单，请补充负荷规模与合作内容。')
  const offline = seedReviewed(400, energyId, unpublishedSamples.offline)
  // Reviewed without a rejection first, as the withdrawal is meant for a lead that was accepted.
  withdrawLead(api, offline)

  // The talk, the first message and the application share one moment. The talk comes first because
  // the message needs its group.
  const application = happened(1, () => {
    const { groupId } = openTalk(api, chen.id, { name: '冷链园区项目咨询-陈思雨', bizType: TalkType.CONSULTING, bizId: lead.id, recvId: gu.id })
    postMessage(api, { content: '你好，我对这个项目有兴趣，希望进一步沟通，如方便能否聊聊？', sendId: chen.id, groupId })
    return applyToLead(api, chen.id, lead.id, '做过三个冷库储能项目，两周内可以出方案。')
  })

  return { lead, warehouse, village, underReview, rejected, offline, application, ...seedArticles(api, demo) }
}
