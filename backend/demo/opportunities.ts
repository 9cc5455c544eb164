/*
 * Adds the demo opportunities through the ordinary submit and decide functions, each at a past
 * time. A sample names its category, pictures and warrants in short form; submitting turns these
 * into ids and paths and files the opportunity under the main node of the entity's space. The
 * deciding helpers return the opportunity they were given, so a life of several stages is written
 * as nested calls, the innermost first. Categories, entities and circles must be seeded before.
 */
import { AttachmentType, OpportunityStatus } from '@/api/opportunity'
import { addOpportunity, decideOpportunity } from '../business/opportunities.ts'
import type { Entity, Opportunity } from '../business/records.ts'
import type { Api } from '../core/api.ts'
import { daysAgo } from '../core/happened.ts'
import { sampleDocument } from '../platform/sampleDocument.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { CategoryName } from './categories.ts'
import { toScenes, type seedEntities } from './entities.ts'
import type { Demo } from './index.ts'

const { PUBLISHED, REJECTED, TAKEN_DOWN, TAKEN_DOWN_BY_PLATFORM } = OpportunityStatus

/**
 * Fields that need no conversion, such as name, labels and content, go to addOpportunity as they
 * are. A field added here passes through as well unless submit takes it out.
 */
interface Sample { name: string, category: CategoryName, labels: string[], scenes: string[], content: string, warrants: { id: number }[], fileName?: string }

/** Published opportunities in every industry, and in 顾明远's project one in each other state. */
export function seedOpportunities(api: Api, { circles }: Demo, categoryIds: Record<CategoryName, number>, entities: ReturnType<typeof seedEntities>) {
  // Each is the definition of a warrant; the samples refer to them as objects and submit stores
  // only their ids.
  const { installer, safety, inspector, adviser, supplier, partner } = circles.definitions

  // Leaves the opportunity undecided. The entity supplies both the space and the user who submits.
  function submit(days: number, { spaceId, submitBy }: Entity, { category, scenes, warrants, fileName, ...texts }: Sample): Opportunity {
    // All attachments share one sample document, so the size fits the file behind the link and
    // only the shown name differs. Without a file name the list is empty.
    const attachments = fileName ? [{ fileName, fileUrl: sampleDocument.url, size: sampleDocument.size, fileType: AttachmentType.DOCUMENT }] : []
    // The spread carries the untouched texts; the other keys replace the short forms by what the
    // store expects.
    const offer = { ...texts, attachments, categoryId: categoryIds[category], pictureUrls: toScenes(scenes), warrantIds: warrants.map(({ id }) => id) }
    // The callback runs at the past moment, so the main node is looked up then too.
    return daysAgo(days, () => addOpportunity(api, submitBy, new Spaces(api).mainNodeOf(spaceId).id, offer))
  }

  // The status type is taken from decideOpportunity, so only states which that function accepts
  // can be passed.
  function decide(days: number, opportunity: Opportunity, status: Parameters<typeof decideOpportunity>[2], reason?: string): Opportunity {
    // The number of days must be smaller than that of the step before, or the decision would
    // precede it. The rejected sample, for instance, is submitted 11.4 days ago and decided 11
    // days ago.
    daysAgo(days, () => decideOpportunity(api, opportunity, status, reason))
    return opportunity
  }
  // Submits 0.2 days, or 4.8 hours, before publishing: publish(9.1, …) submits 9.3 days ago and
  // publishes 9.1 days ago.
  const publish = (days: number, entity: Entity, sample: Sample) => decide(days, submit(days + 0.2, entity, sample), PUBLISHED)

  const { storage, rooftops, wind, robots, moulds, pottery, tea } = entities
  // The entries run from top to bottom, so rows are added in this order and not by date. For
  // takenDown the nested calls give three moments: submitted 34.2 days ago, published 34 days ago
  // and taken down 20 days ago. Only the rejection and the removal by the platform carry a reason.
  return {
    cabinets: publish(9.1, storage, {
      name: '工商业储能柜年度采购',
      category: '储能设备',
      labels: ['年度框架', '账期短'],
      scenes: ['storage', 'grid', 'solar'],
      content: '全年计划采购 215 kWh 液冷储能柜 80 台，分四批交付，首批在 3 月底前到场。\n要求整柜质保 5 年，提供第三方检测报告，并负责现场调试。验收后 30 天付款。',
      warrants: [installer, safety],
      fileName: '储能柜技术规格书.pdf',
    }),
    cabling: publish(16.3, storage, {
      name: '二期电缆敷设与接线分包',
      category: '电气安装',
      labels: ['工期两月'],
      scenes: ['grid'],
      content: '10 kV 电缆约 3.2 公里，含 24 个电池舱的二次接线，需自带持证电工不少于 12 人。',
      warrants: [installer],
    }),
    underReview: submit(0.2, storage, {
      name: '园区充电桩采购与安装',
      category: '充电设施',
      labels: ['含安装'],
      scenes: ['charging'],
      content: '采购 120 kW 双枪直流桩 16 台，需接入园区的能量管理系统。',
      warrants: [installer],
    }),
    rejected: decide(11, submit(11.4, storage, {
      name: '三期项目寻找投资方',
      category: '项目融资',
      labels: [],
      scenes: ['park'],
      content: '三期规划 60 MWh，寻找长期投资方。',
      warrants: [adviser],
    }), REJECTED, '请补充融资金额与合作方式'),
    takenDown: decide(20, publish(34, storage, {
      name: '储能舱基础施工',
      category: '土建施工',
      labels: ['包工包料'],
      scenes: ['warehouse'],
      content: '24 座储能舱的混凝土基础与电缆沟，工期 45 天。',
      warrants: [safety],
    }), TAKEN_DOWN),
    removed: decide(25, publish(30, storage, {
      name: '车棚光伏组件采购',
      category: '光伏组件',
      labels: [],
      scenes: ['solar'],
      content: '采购 580 W 双面组件 1200 块，送货到场。',
      warrants: [installer],
    }), TAKEN_DOWN_BY_PLATFORM, '采购数量与附带的证明不符'),
    inspection: publish(2.2, rooftops, {
      name: '18 座屋顶电站并网检测',
      category: '检测认证',
      labels: ['批量委托', '长期合作'],
      scenes: ['rooftop', 'grid'],
      content: '18 座分布式电站共 26 MW，需在两个月内完成电能质量与防孤岛检测，并出具报告。',
      warrants: [inspector],
    }),
    roofLease: publish(6.4, rooftops, {
      name: '20 万平方米厂房屋顶合作',
      category: '场地合作',
      labels: ['产权清晰', '自用率高'],
      scenes: ['park', 'rooftop'],
      content: '屋顶荷载已复核，企业自用比例在 85% 以上，可租赁，也可按电价折扣分成。',
      warrants: [adviser, installer],
    }),
    upkeep: publish(13.5, wind, {
      name: '风电场三年期运维外包',
      category: '电站运维',
      labels: ['三年合同'],
      scenes: ['wind'],
      content: '48 台陆上风机的定检与消缺，要求 2 小时内到场，年可利用率不低于 98%。',
      warrants: [safety],
    }),
    welding: publish(3.3, robots, {
      name: '焊接机器人工作站采购',
      category: '自动化设备',
      labels: ['设备补贴', '含培训'],
      scenes: ['welding', 'robots'],
      content: '采购六轴焊接工作站 12 套，含变位机、夹具与操作培训，分两批交付。',
      warrants: [supplier],
    }),
    warehouse: publish(8.6, robots, {
      name: '立体仓库调度系统开发',
      category: '软件与数据',
      labels: ['分期付款'],
      scenes: ['control', 'warehouse'],
      content: '为 6000 个货位的立体仓库开发调度系统，需对接现有的 24 台搬运机器人。',
      warrants: [supplier],
    }),
    housings: publish(5.7, moulds, {
      name: '铝合金壳体精加工外协',
      category: '精密加工',
      labels: ['订单稳定'],
      scenes: ['parts', 'machining'],
      content: '每月约 2 万件，来料加工，公差 0.02 毫米，需有五轴设备与三坐标检测。',
      warrants: [supplier],
    }),
    teaSets: publish(4.4, pottery, {
      name: '青白瓷茶器联名设计',
      category: '文创设计',
      labels: ['销售分成', '非遗手作'],
      scenes: ['tea', 'pottery'],
      content: '邀请设计团队与村里的工作室共同开发一组茶器，打样由我方承担，按销售额分成。',
      warrants: [partner],
    }),
    guesthouses: publish(7.8, tea, {
      name: '茶山民宿整体运营招募',
      category: '民宿运营',
      labels: ['首年免租'],
      scenes: ['tea', 'village'],
      content: '6 栋农房已改造完成，共 42 间客房，寻找有品牌和客源的运营团队。',
      warrants: [partner],
    }),
  }
}
