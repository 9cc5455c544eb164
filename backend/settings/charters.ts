/*
 * Builds the charter templates and stores them in the world. Each charter is the shared opening,
 * the template's own clauses and the shared closing, numbered in that order. Seeding walks through
 * the space types and adds one row per title.
 */
import { SpaceType } from '@/api/space'
import type { Api } from '../core/api.ts'

/**
 * The index picks the numeral, so index 2 gives 第三条. There are ten, which limits a charter to ten
 * articles; the templates here use five.
 */
const numerals = '一二三四五六七八九十'

/** Numbers the clauses as the articles of a charter. */
export const writeCharter = (...clauses: string[]): string => clauses.map((clause, index) => `第${numerals[index]}条  ${clause}`).join('\n')

const opening = '本空间成员以真实身份参与协作，对自己的发言、投票和签署负责。'
/**
 * The second clause promises what `changeSettings` does: the model in force at the time governs a
 * change. Keep the two in step.
 */
const closing = ['成员对工作中知悉的商业信息负有保密义务，退出空间后仍然有效。', '本章程的修改按空间当时的治理模式进行，通过后即时生效。']

/** The platform's templates, each with the clauses that set it apart. */
const templates: Record<SpaceType, Record<string, string[]>> = {
  [SpaceType.ORGANISATION]: {
    产业联盟章程: ['联盟由成员企业自愿组成，各成员地位平等。', '联盟每半年召开一次全体会议，审议工作计划与经费使用。'],
    行业协会章程: ['会员按年缴纳会费，享有选举权、表决权和监督权。', '协会发布的团体标准须公开征求意见不少于三十日。'],
    区域分会章程: ['分会在上级组织授权的地域和事项内开展工作。', '分会每季度向上级组织报告目标完成情况。'],
    专业工作组章程: ['工作组围绕一个专业方向开展研究，成果署全体参与者之名。', '连续三次无故缺席会议的成员，视为自动退出。'],
  },
  [SpaceType.PROJECT]: {
    通用项目协作章程: ['项目的范围、工期和预算以已签署的合约为准。', '各工作单元每周通报一次进度，风险须在发现当日提出。'],
    工程建设项目章程: ['安全与质量优先于进度，任何成员均可叫停存在重大隐患的作业。', '设计变更须经相关各方书面确认后方可施工。'],
    联合研发项目章程: ['各方原有的知识产权仍归各方，共同成果按合约约定的比例共有。', '对外发表成果前须征得全体研发方同意。'],
    联合投标项目章程: ['牵头方代表各方对外联络，报价须经全体治理人确认。', '成员不得就同一标的另行投标。'],
    设备采购项目章程: ['供应商不少于三家比选，比选记录向全体成员公开。', '到货验收由采购方与使用方共同完成。'],
    运维服务项目章程: ['故障按等级响应，重大故障须在两小时内到场。', '巡检与检修记录当日归档，保存不少于三年。'],
    咨询服务项目章程: ['阶段成果经委托方确认后，方可进入下一阶段。', '顾问与委托事项存在利益冲突的，应当事先声明。'],
    联合投资项目章程: ['各方按出资比例分享收益、分担风险。', '单笔超过预算百分之十的支出须经投票通过。'],
    软件开发项目章程: ['需求变更统一登记，评估工期影响后再行排期。', '每次发布前须完成测试，并留有回退方案。'],
    供应链协同项目章程: ['各方每月更新一次需求预测与可供产能。', '预计延迟交付的一方须提前七日告知。'],
    示范试点项目章程: ['试点目标和评价指标在启动时确定，中途不作下调。', '试点数据经脱敏后可用于行业推广。'],
    会展活动项目章程: ['对外宣传材料经治理人审定后发布。', '活动结束后十五日内完成结算并公开账目。'],
  },
  [SpaceType.ENTERPRISE]: {
    企业通用章程: ['成员按岗位合约行使职权，不得越权对外承诺。', '对外付款实行申请与审批分离。'],
    合伙企业章程: ['合伙人对重大事项享有平等的表决权。', '接纳新合伙人须经全体合伙人投票。'],
    初创团队章程: ['日常事务由负责人决定，方向性事项由团队共同商定。', '经营数据每月向全体成员公开。'],
  },
}

/**
 * Rows are added without looking for existing ones, so this is meant to run once per world.
 */
export function seedCharterTemplates({ world }: Api): void {
  for (const kind of Object.values(SpaceType)) {
    for (const [title, clauses] of Object.entries(templates[kind])) {
      world.table('charterTemplates').add({ kind, title, content: writeCharter(opening, ...clauses, ...closing) })
    }
  }
}
