/*
 * Fills the tables that belong to no single space (agreements, industries and videos) and returns
 * the new rows under fixed keys, so that a later seeder can pick one by key, as spaces.ts does
 * with industries.energy. The demo users have to exist first, because each agreement records their
 * consent as soon as it is stored. Consents and the second privacy text go through the platform's
 * own functions, while industries and videos are plain rows.
 */
import { AgreementTag } from '@/api/agreement'
import type { Api } from '../core/api.ts'
import { html } from '../core/html.ts'
import type { World } from '../core/world.ts'
import { publishNextVersion, recordConsent } from '../platform/agreements.ts'
import type { Demo } from './index.ts'

export function seedPlatform(api: Api, demo: Demo) {
  const addIndustry = (name: string, picture: string) => api.world.table('industries').add({ name, cardImg: `/static/sample/industry-${picture}.png` })
  return {
    agreements: seedAgreements(api, demo),
    industries: {
      manufacturing: addIndustry('智能制造', 'factory'),
      energy: addIndustry('新能源', 'energy'),
      culture: addIndustry('文化创意', 'culture'),
    },
    videos: seedVideos(api.world),
  }
}

/** The demo people have agreed to everything but the newest privacy policy. */
function seedAgreements(api: Api, { users }: Demo) {
  // Stores the first version of an agreement, then records the consent of each demo user to
  // exactly that row.
  function add(name: string, usageScenarios: string, tag: AgreementTag) {
    // Taken before the row exists, because a first version carries the same number as its own id
    // and as agreementId.
    const id = api.world.takeId()
    const contents = html`<h3>${name}</h3><p>本文是开发环境的示例文本。正式文本由各部署方在平台后台维护。</p>`.text
    const text = api.world.table('agreements').add({ id, agreementId: id, version: '1.0', name, usageScenarios, tag, contents })
    for (const user of Object.values(users)) recordConsent(api, user.id, text)
    return text
  }
  // For privacy, add runs as the inner call, so the consents go to version 1.0; the text published
  // after it gets none here.
  return {
    terms: add('用户协议', '注册与登录', AgreementTag.LOGIN),
    privacy: publishNextVersion(api, add('隐私政策', '注册与登录', AgreementTag.LOGIN), '补充了证件照片的用途与保存期限。'),
    disclaimer: add('免责声明', '使用平台服务', AgreementTag.LOGIN),
    flexibleWork: add('灵活用工共享服务协议', '以自然人身份加入空间', AgreementTag.FLEXIBLE_WORK),
    realName: add('实名认证服务协议', '个人实名认证', AgreementTag.REAL_NAME),
    enterprise: add('企业认证服务协议', '企业认证', AgreementTag.ENTERPRISE),
    merchant: add('支付服务协议', '开通收款账户', AgreementTag.MERCHANT),
    cancellation: add('账号注销须知', '注销账号', AgreementTag.CANCELLATION),
  }
}

/** More than one page of them, so that the list has an end to reach. */
function seedVideos(world: World) {
  const videos: [file: string, title: string, subTitle: string][] = [
    ['partners', '什么是数字空间', '三分钟认识项目、组织与企业空间'],
    ['signing', '当面签约', '合同逐条商议，双方同时在线'],
    ['progress', '任务与验收', '按阶段提交成果，逐项验收'],
    ['partners', '创建第一个项目空间', '从名称、规则到邀请成员'],
    ['signing', '怎样修改合同条款', '每一处改动都有记录'],
    ['progress', '付款申请与审批', '金额、账户与合同自动核对'],
    ['partners', '邀请伙伴加入', '用空间名片或二维码邀请'],
    ['signing', '更换签约代表', '投票通过后立即生效'],
    ['progress', '读懂空间状态', '正常、预警与危险各表示什么'],
    ['partners', '数字身份DID有什么用', '您在数字空间的唯一身份标识'],
    ['signing', '议事频道里的投票与评分', '重要事项由成员共同决定'],
    ['progress', '待办事项在哪里', '审批、投票和签约集中处理'],
  ]
  // Views fall by 21 from row to row: 320 for the first, 320 - 11 * 21 = 89 for the twelfth. A
  // seventeenth row would go below zero.
  return videos.map(([file, title, subTitle], i) =>
    world.table('videos').add({ title, subTitle, videoUrl: `/h5/videos/${file}.mp4`, coverImg: `/h5/videos/${file}.jpg`, viewNum: 320 - i * 21 }))
}
