/** The one table against which a discussion scores a project. The back end checks filed sheets against it too. */

export interface ScoreOption { title: string, value: number }
/**
 * The prefix keeps the index signature of `SheetScores` apart from `totalScore` and `itemsScore`,
 * which don't match it.
 */
export type ScoreKey = `cellScore_${string}`
/** `type` is the key of the score on a sheet. */
export interface ScoreItem { type: ScoreKey, title: string, criteria: string[], options: ScoreOption[] }
/**
 * `type` is the key of the section's sum, which is worked out from the items and not chosen.
 */
export interface ScoreSection { type: ScoreKey, sortNum: string, title: string, items: ScoreItem[] }

/** Points by key: "cellScore_2_1" is the first item of the second section, "cellScore_2" that section's sum. */
export type Scores = Record<string, number | undefined>

/** An option's label begins with its points. */
type ItemTexts = [title: string, options: string[], criteria: string[]]

/**
 * Keys come from positions here. Inserting or moving a section or item shifts the keys of those
 * behind it, so scores kept under the old keys would then belong to other items.
 */
const texts: [title: string, items: ItemTexts[]][] = [
  ['项目类型研判', [
    ['项目类型', ['1分：不明确或无特色', '3分：符合政策但特色不足', '5分：定位清晰且差异化显著'], ['是否契合乡村振兴政策方向', '是否具有地方特色或差异化优势', '项目类型是否清晰（如文旅、农业、加工）']],
    ['项目业态', ['1分：单一业态或不可持续', '3分：部分融合但创新不足', '5分：多业态协调且技术/资源可持续'], ['业态组合是否合理（一二三产融合）', '业态能否持续（资源依赖、技术门槛）']],
    ['项目进入阶段', ['1分：阶段不匹配或竞争激烈', '3分：阶段基本匹配但风险可控', '5分：阶段契合且市场潜力大'], ['是否适应区域发展阶段（基础设施、消费水平）', '是否存在市场空白或竞争风险']],
  ]],
  ['项目市场研判', [
    ['市场规模', ['1分：容量小或预测无依据', '3分：容量中等且预测合理', '5分：容量大且增长潜力明确'], ['市场容量测算是否准确（本地、周边、全国）', '增长与市场空间的预测是否合理']],
    ['市场需求', ['1分：需求模糊或无数据支持', '3分：需求部分匹配但数据有限', '5分：需求精准且数据详实'], ['是否切中需求（游客或消费者的痛点）', '是否有调研支撑（问卷、访谈、竞品分析）']],
    ['目标客群', ['1分：客群模糊或无触达方案', '3分：客群明确但触达成本高', '5分：客群精准且渠道高效'], ['客群画像是否清晰（年龄、收入、习惯）', '触达方式是否可行（线上、线下）']],
    ['项目定位', ['1分：定位模糊或同质化', '3分：定位明确但差异化不足', '5分：定位独特且市场验证可行'], ['是否对应市场空白或升级需求', '差异化程度如何（高端、大众、生态）']],
  ]],
  ['项目产品研判', [
    ['产品定位', ['1分：定位与需求脱节', '3分：定位合理但卖点模糊', '6分：定位精准且卖点突出'], ['是否与市场需求相符', '核心卖点是否清晰（价格、功能、文化）']],
    ['产品设计', ['1分：设计粗糙或缺乏创新', '3分：功能达标但创新有限', '6分：设计人性化且创新显著'], ['是否实用（农旅体验、农产品加工）', '是否有创新（技术、模式、包装）']],
    ['产品成本', ['1分：成本过高或不可控', '3分：成本可控但利润空间小', '6分：成本优化且利润空间充足'], ['成本控制是否合理（原料、人工、物流）', '成本是否与市场价格相称']],
    ['产品计划', ['1分：计划混乱或资源不足', '3分：计划可行但资源有限', '6分：计划高效且资源整合到位'], ['开发周期是否合理', '能否整合资源（供应链、合作伙伴）']],
    ['产品输出', ['1分：产能不足或质量风险高', '3分：产能匹配但质量体系待完善', '6分：产能弹性大且质量保障完善'], ['产能规划是否与需求相符', '质量管控是否完备']],
  ]],
  ['项目运营研判', [
    ['入市安排', ['1分：时机不当或渠道单一', '3分：时机合理但渠道待优化', '5分：时机精准且渠道多元化'], ['入市时机是否得当（季节、政策窗口）', '销售渠道是否完整（直销、线上、合作方）']],
    ['营销策略', ['1分：策略空洞或预算超支', '3分：策略可行但效果待验证', '5分：策略创新且ROI预期高'], ['推广方案是否有效（品牌建设、社交媒体）', '预算分配是否合理']],
    ['推广措施', ['1分：推广脱离世纪或文化冲突', '3分：推广可行但文化结合不足', '5分：推广接地气且文化赋能'], ['能否触达本地（地推、节庆活动）', '品牌故事是否融入当地文化']],
    ['运营数据', ['1分：无数据检测或僵化运营', '3分：有基础检测但调整滞后', '5分：数据驱动且快速响应'], ['数据监测是否完整（客流、复购率）', '运营调整是否灵活']],
    ['回报周期', ['1分：周期过长或现金流断裂风险高', '3分：周期合理但现金流波动', '5分：周期短且现金流稳定'], ['投资回收期长短（3年以内、3至5年、5年以上）', '现金流是否稳定']],
    ['投资回报率（ROI）', ['1分：ROI低于行业或无风控', '3分：ROI达标但风控待完善', '5分：ROI优势显著且风险可控'], ['回报测算是否严谨（净现值、内部收益率）', '风险敏感性分析是否完整']],
  ]],
  ['项目整体研判', [
    ['综合可行性', ['1分：协同性差或资源错配', '2分：协同高效且资源高度匹配'], ['类型、市场、产品与运营是否协同', '政策、资源、技术与团队是否匹配']],
    ['风险等级', ['1分：高风险且无预案', '2分：低风险且预案完备'], ['外部风险（政策、市场）', '内部风险（资金、管理）']],
    ['可持续发展性', ['1分：可持续性弱', '2分：可持续性强'], ['考察长期盈利能力（生态可持续、社区参与、政策延续），能力越强得分越高。']],
    ['社会效益与生态效益', ['1分：效益型弱', '2分：效益型强'], ['考察带动就业、改善民生与保护环境的成效，效益越显著得分越高。']],
    ['创新与示范性', ['1分：创新性弱', '2分：创新性强'], ['考察模式是否创新（数字化转型、产业链整合）或可以复制，创新越强得分越高。']],
  ]],
]

/**
 * Indexes start at 0 and keys at 1: the second item of the third section gets "cellScore_3_2", and
 * its section the `sortNum` "03". `parseInt` stops at the first character that isn't a digit, so
 * "6分：…" gives 6. A label without leading digits would give NaN and spoil each sum it enters.
 */
export const projectScoreTemplate = {
  voteStrategyId: 0,
  title: '乡村经济体项目评价标准及打分机制',
  sections: texts.map(([title, items], section): ScoreSection => ({
    type: `cellScore_${section + 1}`,
    sortNum: `0${section + 1}`,
    title,
    items: items.map(([title, labels, criteria], item) => ({
      type: `cellScore_${section + 1}_${item + 1}`,
      title,
      criteria,
      options: labels.map(label => ({ title: label, value: Number.parseInt(label) })),
    })),
  })),
} as const

/**
 * Holds items only, without the section keys, so that a total doesn't count points twice.
 */
export const scoreItems = projectScoreTemplate.sections.flatMap(({ items }) => items)

/**
 * Reads only the keys of `items` and takes a missing score as 0. Section sums among `scores` are
 * ignored: with cellScore_1 = 8, cellScore_1_1 = 5 and cellScore_1_2 = 3 the result is 8, not 16.
 */
export const sumScores = (scores: Scores, items: ScoreItem[] = scoreItems): number => items.reduce((sum, { type }) => sum + (scores[type] ?? 0), 0)
/**
 * A score of 0 counts as not given, just like a missing one. No option is lost by this, as the
 * lowest is worth 1 point.
 */
export const countScored = (scores: Scores): number => scoreItems.filter(({ type }) => scores[type]).length

/**
 * `itemsScore` is the number of items scored, not a sum of points.
 */
export interface SheetScores { totalScore: number, itemsScore: number, [key: ScoreKey]: number }

/** Writes out a sheet: the totals, and then each section's sum followed by its items. */
export function toSheetScores(scores: Scores): SheetScores {
  // Section sums are computed afresh, whatever `scores` holds under their keys. An unscored item
  // adds nothing to its sum but keeps its key, with the value undefined.
  const cells = projectScoreTemplate.sections.flatMap(({ type, items }) =>
    [[type, sumScores(scores, items)], ...items.map(item => [item.type, scores[item.type]])])
  // Keys keep the order in which they are written here, which the test checks: two totals, then
  // cellScore_1, cellScore_1_1 and so on.
  return { totalScore: sumScores(scores), itemsScore: countScored(scores), ...Object.fromEntries(cells) }
}
