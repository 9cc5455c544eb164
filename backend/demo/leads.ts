/*
 * Holds the demo leads in a short notation and expands an entry into the full content that a lead
 * needs. An entry carries only a district code, a mode label and bare picture names; the
 * conversion derives the rest from the area list and the cooperation modes. Nothing is stored
 * here: the entries are plain data, and the caller decides when and in what state a lead is
 * created.
 */
import { areaList } from '@vant/area-data'
import { PublisherIdentity, type LeadContent } from '@/api/lead'
import { BudgetType, cooperationModes, ProjectFileType } from '@/api/projectRules'
import type { Demo } from './index.ts'

export interface LeadSample {
  /**
   * The key of the demo user who publishes the lead. toLeadContent does not copy it, so the caller
   * has to read it from the sample.
   */
  by: keyof Demo['users']
  name: string
  /** The district's code, and the address in it. */
  place: [areaCode: string, address: string]
  /**
   * Each label must equal a label in cooperationModes exactly. toLeadContent searches by it and
   * reads the value of the match without a check, so a label that is missing there throws.
   */
  mode: '资源入股' | '合作经营' | '寻求投资' | '顾问咨询'
  /**
   * One figure is a fixed budget and two are a range, so [0, 10] runs from 0 to 10. Without a
   * budget the lead gets a fixed budget of 0. An upper bound of 0 counts as none.
   */
  budget?: [amount: number, upperBound?: number]
  /**
   * Bare picture names without folder or extension; their order is kept in the lead.
   */
  scenes: string[]
  text: string
}

/**
 * Builds the path from the name alone, so 'park' becomes /static/scenes/park.png. Whether the
 * picture exists is not checked.
 */
export const scene = (name: string): string => `/static/scenes/${name}.png`

/**
 * Expands a sample without touching any stored data. The area and mode lookups use non-null
 * assertions, so the compiler won't report a code or label that is absent from those lists.
 */
export function toLeadContent({ name, place: [areaCode, hamletAddress], mode, budget = [0], scenes, text }: LeadSample): LeadContent {
  // A district code has six digits: two for the province, two for the city and two for the
  // district. Filling up with zeros gives the parents, so '330206' yields '330000' and '330200'.
  // An unknown code does not throw here; its name just becomes undefined.
  const [provinceCode, cityCode] = [`${areaCode.slice(0, 2)}0000`, `${areaCode.slice(0, 4)}00`]
  // The mode is stored twice, as enum value and as label, and also sets the identity: only 顾问咨询
  // makes the publisher an informant. For the budget, [500, 1000] gives RANGE with 500 and 1000,
  // while [680] gives FIXED with 680 and a maximum of 0.
  return {
    projectName: name,
    provinceCode,
    provinceName: areaList.province_list[provinceCode]!,
    cityCode,
    cityName: areaList.city_list[cityCode]!,
    areaCode,
    areaName: areaList.county_list[areaCode]!,
    hamletAddress,
    hamletAreaFileUrls: scenes.map(picture => ({ fileUrl: scene(picture), fileType: ProjectFileType.PICTURE })),
    hamletBusinessDesc: text,
    cooperationNeedsType: cooperationModes.find(({ label }) => label === mode)!.value,
    cooperationNeeds: mode,
    createUserIdentity: mode === '顾问咨询' ? PublisherIdentity.INFORMANT : PublisherIdentity.RESOURCE_HOLDER,
    budgetType: budget[1] ? BudgetType.RANGE : BudgetType.FIXED,
    budget: budget[0],
    budgetMax: budget[1] ?? 0,
    hamletDevelopFileUrls: [],
  }
}

/** The published leads of each industry, the newest first. */
export const publishedSamples: Record<keyof Demo['platform']['industries'], LeadSample[]> = {
  manufacturing: [
    {
      by: 'zhou',
      name: '家电配件智能立体仓',
      place: ['330206', '春晓大道16号'],
      mode: '寻求投资',
      budget: [680],
      scenes: ['warehouse', 'park'],
      text: '规划 1.2 万个货位，配 30 台搬运机器人。周边 14 家配件厂已签订仓储意向，预计四年收回投资。',
    },
    {
      by: 'lin',
      name: '汽车焊装线机器人改造',
      place: ['320583', '前进东路88号'],
      mode: '合作经营',
      budget: [500, 1000],
      scenes: ['assembly', 'welding', 'robots'],
      text: '两条人工焊装线计划改为机器人工作站，目标节拍 60 秒。厂房与供电已经到位，寻找有整车厂交付经验的集成商共同建设，按产量分成。',
    },
    {
      by: 'gu',
      name: '控制板产线视觉质检',
      place: ['320214', '硕放街道民益路201号'],
      mode: '顾问咨询',
      budget: [45],
      scenes: ['circuit'],
      text: '贴片产线日产控制板 8000 片，目前依靠人工目检。希望有团队评估视觉检测方案，把漏检率降到万分之一以下。',
    },
    {
      by: 'chen',
      name: '老纺织厂智造园更新',
      place: ['330603', '安昌街道齐大路5号'],
      mode: '寻求投资',
      budget: [1000, 2000],
      scenes: ['park', 'rooftop'],
      text: '占地 86 亩，产权清晰，已列入区级更新计划。拟改建为面向中小制造企业的标准厂房与中试基地。',
    },
    {
      by: 'wang',
      name: '精密零件共享加工中心',
      place: ['320505', '科技城锦峰路9号'],
      mode: '资源入股',
      budget: [200, 500],
      scenes: ['machining', 'robots'],
      text: '现有 3000 平方米恒温车间，欢迎以五轴机床或订单入股，为医疗器械企业提供小批量快速加工。',
    },
  ],
  energy: [
    {
      by: 'gu',
      name: '冷链园区储能改造',
      place: ['320585', '浮桥镇飞马路66号'],
      mode: '合作经营',
      budget: [300, 500],
      scenes: ['grid', 'storage', 'rooftop'],
      text: '园区有冷库 6 座，年用电 920 万度，峰谷价差明显。场地与并网条件已经确认，拟配置 2 MW/4 MWh 储能，寻找负责建设与运营的伙伴，收益按比例分成。',
    },
    {
      by: 'wang',
      name: '沿海滩涂渔光互补电站',
      place: ['320904', '东海村滨海路1号'],
      mode: '寻求投资',
      budget: [1000, 2000],
      scenes: ['solar', 'wind', 'grid'],
      text: '村集体 600 亩鱼塘连片出租，距变电站 2 公里，年有效日照约 1250 小时。水上发电、水下养殖，已完成备案。',
    },
    {
      by: 'zhou',
      name: '高速服务区光储充一体站',
      place: ['330421', '姚庄镇服务区北侧'],
      mode: '资源入股',
      budget: [260],
      scenes: ['charging', 'storage'],
      text: '日均车流 1.8 万辆，节假日充电排队严重。可提供 40 个车位十年使用权，欢迎以设备或资金入股。',
    },
    {
      by: 'lin',
      name: '工业园屋顶光伏二期',
      place: ['320506', '胥口镇时进路18号'],
      mode: '合作经营',
      budget: [200, 500],
      scenes: ['rooftop', 'solar'],
      text: '一期 1.6 MW 已稳定运行两年。二期可用屋顶 2.4 万平方米，荷载复核合格，自用比例预计 85%。',
    },
    {
      by: 'zhao',
      name: '山地分散式风电选址',
      place: ['331023', '石梁镇龙皇堂村'],
      mode: '顾问咨询',
      scenes: ['wind'],
      text: '山脊测风一年，平均风速 6.2 米每秒。村里希望请专业团队评估机位、道路与接入方案。',
    },
  ],
  culture: [
    {
      by: 'chen',
      name: '徽州古村民宿集群',
      place: ['341023', '碧阳镇溪畔村'],
      mode: '合作经营',
      budget: [200, 500],
      scenes: ['village', 'tea', 'market'],
      text: '临水老宅 11 栋已完成结构修缮，村集体统一流转二十年。距高铁站 15 分钟，寻找有内容能力的民宿品牌整体运营。',
    },
    {
      by: 'zhao',
      name: '高山茶园研学营地',
      place: ['330523', '溪龙乡云岭村'],
      mode: '资源入股',
      budget: [120],
      scenes: ['tea', 'village'],
      text: '300 亩有机茶园和一座闲置小学可作价入股，适合开发采茶、制茶与自然教育课程。',
    },
    {
      by: 'zhou',
      name: '青瓷工坊与文创品牌',
      place: ['331181', '上垟镇窑前街12号'],
      mode: '寻求投资',
      budget: [50, 100],
      scenes: ['pottery', 'market'],
      text: '三代传承的柴窑工坊，现有匠人 9 位。计划推出日用器物系列，并开设体验课堂。',
    },
    {
      by: 'gu',
      name: '古戏台夜游演艺',
      place: ['330683', '崇仁镇老街7号'],
      mode: '顾问咨询',
      budget: [30],
      scenes: ['stage', 'village'],
      text: '清代戏台保存完好，镇上有两个业余剧团。希望策划一台 40 分钟的驻场演出，把白天的游客留到夜里。',
    },
    {
      by: 'lin',
      name: '运河老街周末市集',
      place: ['320509', '平望镇司前街'],
      mode: '合作经营',
      budget: [0, 10],
      scenes: ['market', 'pottery'],
      text: '沿河 400 米步行街可设摊位 80 个，水电齐备。寻找市集主理人，共同经营手作与风物主题。',
    },
  ],
}

/** The first demo person's leads in the other states. */
export const unpublishedSamples = {
  underReview: {
    by: 'gu',
    name: '港区重卡换电站',
    place: ['330206', '穿山港区3号门'],
    mode: '寻求投资',
    budget: [800],
    scenes: ['charging'],
    text: '港区短驳重卡 120 台，已有两家车队同意电动化，场地可租十五年。',
  },
  rejected: {
    by: 'gu',
    name: '社区虚拟电厂试点',
    place: ['330108', '长河街道江虹路'],
    mode: '顾问咨询',
    scenes: ['grid'],
    text: '聚合社区的充电桩与空调负荷，参与需求响应。',
  },
  offline: {
    by: 'gu',
    name: '物流园光伏车棚',
    place: ['330402', '大桥镇物流大道1200号'],
    mode: '合作经营',
    budget: [50, 100],
    scenes: ['rooftop'],
    text: '园区 260 个露天车位可加建光伏车棚，所发电量就地消纳。',
  },
} satisfies Record<string, LeadSample>
