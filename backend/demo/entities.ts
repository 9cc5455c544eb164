/*
 * Publishes sample entities by submitting a profile for a project space and then taking it through
 * review decisions, all at dates in the past. The constants above the seeder hold regions and
 * profiles; inside it, `apply` founds a space and submits, `decide` runs the decisions in order,
 * and `publish` joins the two. The storage entity differs in that it uses the existing storage
 * space and is submitted twice.
 */
import { EconomyStatus, type EconomyProfile } from '@/api/economy'
import { SpaceType } from '@/api/space'
import { decideEntity, submitEntity } from '../business/entities.ts'
import type { Entity } from '../business/records.ts'
import type { Api } from '../core/api.ts'
import { daysAgo } from '../core/happened.ts'
import { foundSpace } from '../spaces/structure.ts'
import type { Demo } from './index.ts'

const { AWAITS_REVIEWER, PUBLISHED, REJECTED, TAKEN_DOWN } = EconomyStatus

export const toScenes = (names: string[]): string[] => names.map(name => `/static/scenes/${name}.png`)

/** The codes of a district's province and city follow from its own. */
const toRegion = (districtCode: string, provinceName: string, cityName: string, districtName: string) =>
  ({ provinceCode: `${districtCode.slice(0, 2)}0000`, provinceName, cityCode: `${districtCode.slice(0, 4)}00`, cityName, districtCode, districtName })

/**
 * Only the district code is written out: 320509 gives province 320000 and city 320500. 上海市 stands
 * as both province and city, with the codes 310000 and 310100.
 */
const regions = {
  pudong: toRegion('310115', '上海市', '上海市', '浦东新区'),
  wujiang: toRegion('320509', '江苏省', '苏州市', '吴江区'),
  dafeng: toRegion('320904', '江苏省', '盐城市', '大丰区'),
  anji: toRegion('330523', '浙江省', '湖州市', '安吉县'),
  beilun: toRegion('330206', '浙江省', '宁波市', '北仑区'),
  feixi: toRegion('340123', '安徽省', '合肥市', '肥西县'),
  fuliang: toRegion('360222', '江西省', '景德镇市', '浮梁县'),
}

/**
 * Leaves the video fields empty. A profile with a video spreads this result and sets them after
 * it, as `storage` does.
 */
function toProfile(name: string, region: keyof typeof regions, address: string, tags: string[], scenes: string[], introduce: string): EconomyProfile {
  return { name, ...regions[region], address, tags, files: toScenes(scenes), video: '', videoCover: '', introduce }
}

const profiles = {
  storage: {
    ...toProfile('临港储能示范园', 'pudong', '南汇新城镇沧海路 288 号', ['绿电直供', '税收减免', '并网便利'], ['storage', 'solar', 'grid'], '园区建有 40 MWh 独立储能电站和 12 MW 屋顶光伏，为周边 36 家制造企业提供削峰填谷与备用电源服务。二期正在建设，欢迎设备、施工与运维伙伴加入。'),
    video: '/h5/videos/progress.mp4',
    videoCover: '/static/scenes/solar.png',
  },
  rooftops: toProfile('吴江零碳纺织小镇', 'wujiang', '盛泽镇西二环路 1188 号', ['屋顶资源', '贷款贴息'], ['rooftop', 'charging', 'park', 'solar'], '镇内 120 家纺织企业拥有 85 万平方米可用屋顶，白天用电稳定，适合分布式光伏与工商业储能。'),
  wind: toProfile('大丰沿海风电基地', 'dafeng', '大丰港经济开发区海港路 6 号', ['海上风电', '港口配套'], ['wind', 'grid'], '基地已并网风电 1.2 GW，拥有运维母港和叶片检修车间，正在配建共享储能。'),
  waiting: toProfile('安吉竹海光储村', 'anji', '天荒坪镇竹海路 18 号', ['整村光伏', '资金优惠'], ['village', 'rooftop', 'tea'], '全村 280 户屋顶统一规划光伏，配套村级储能与充电桩，收益用于村集体分红。'),
  submitted: toProfile('肥西充电产业港', 'feixi', '桃花镇繁华大道 99 号', ['充电网络'], ['charging'], '规划 600 个重卡充换电车位，服务合肥西南的物流干线。'),
  rejected: toProfile('北仑港区微电网', 'beilun', '港区迎宾路 8 号', ['港口岸电'], ['grid'], '为集装箱码头提供岸电与应急电源。'),
  takenDown: toProfile('太湖渔光互补园', 'wujiang', '七都镇环湖路 66 号', ['渔光互补'], ['solar'], '3000 亩鱼塘之上建设光伏，水下养殖，水上发电。'),
  robots: toProfile('吴江机器人产业园', 'wujiang', '江陵街道云联南路 1177 号', ['厂房免租', '人才公寓'], ['robots', 'park', 'circuit'], '园区聚集 42 家机器人本体与集成企业，设有共享的测试中心和中试产线。'),
  moulds: toProfile('北仑精密模具小镇', 'beilun', '大碶街道模具路 25 号', ['共享加工', '设备补贴'], ['machining', 'warehouse'], '小镇拥有压铸模具企业 300 余家，可承接从设计、加工到试模的全部工序。'),
  pottery: toProfile('浮梁陶艺村', 'fuliang', '湘湖镇进坑村 1 号', ['非遗手作', '工作室免租'], ['pottery', 'market', 'village'], '村里保留着三座宋代窑址，现有 60 余间陶艺工作室，每月举办一次创意市集。'),
  tea: toProfile('安吉白茶文化村', 'anji', '溪龙乡黄杜村茶山路 9 号', ['茶旅融合', '闲置农房'], ['tea', 'village', 'stage'], '万亩茶园环绕村庄，年接待游客 40 万人次，有 18 栋闲置农房可供合作经营。'),
}

/** Published entities in every industry, and in 新能源 one in each other state. */
export function seedEntities(api: Api, { users: { gu, zhou, lin, wang }, spaces, platform: { industries } }: Demo) {
  const { energy, manufacturing, culture } = industries
  // Keyed by industry id, so an entity in an industry that is not listed here would be decided
  // without a reviewer.
  const reviewerIds = { [energy.id]: gu.id, [manufacturing.id]: wang.id, [culture.id]: wang.id }

  /** Each decision follows a few hours after the step before it. */
  function decide(entity: Entity, days: number, ...steps: [status: Parameters<typeof decideEntity>[2], reason?: string][]): Entity {
    for (const [index, [status, reason]] of steps.entries()) {
      // Passing an entity on to the reviewer is not a person's decision, so that step names
      // nobody.
      const byId = status === AWAITS_REVIEWER ? undefined : reviewerIds[entity.industryId]
      // A step takes 0.13 days, about three hours: with 42 days the first falls 41.87 days ago and
      // the second 41.74. `days` must exceed 0.13 times the number of steps, or the last one would
      // lie in the future.
      daysAgo(days - 0.13 * (index + 1), () => decideEntity(api, entity, status, { byId, reason }))
    }
    return entity
  }

  // Founds a new project space for each application, always 120 days ago, so `days` has to stay
  // below 120 for the space to be there first.
  function apply(days: number, userId: number, industryId: number, profile: EconomyProfile): Entity {
    const { space } = daysAgo(120, () => foundSpace(api, { userId, kind: SpaceType.PROJECT, name: `${profile.name}项目`, industryId }))
    return daysAgo(days, () => submitEntity(api, userId, space.id, profile))
  }
  // The same age is passed twice: once as the date of submission, and once as the point from which
  // the decisions count.
  const publish = (days: number, ...application: [userId: number, industryId: number, profile: EconomyProfile]) =>
    decide(apply(days, ...application), days, [AWAITS_REVIEWER], [PUBLISHED])

  const submitStorage = (days: number) => daysAgo(days, () => submitEntity(api, gu.id, spaces.storage.space.id, profiles.storage))
  // The first attempt is rejected 41.74 days ago, before the second is submitted at 40. It must
  // run before the object below, and its entity is not returned.
  decide(submitStorage(42), 42, [AWAITS_REVIEWER], [REJECTED, '请补充园区的实景图片'])

  // The properties are evaluated from top to bottom, so entities are created in this order and not
  // by age. `submitted` gets no decision at all, and `takenDown` is published 80 days ago before a
  // separate step at 29.87 days takes it down.
  return {
    storage: decide(submitStorage(40), 40, [AWAITS_REVIEWER], [PUBLISHED]),
    rooftops: publish(55, wang.id, energy.id, profiles.rooftops),
    wind: publish(70, lin.id, energy.id, profiles.wind),
    submitted: apply(0.1, lin.id, energy.id, profiles.submitted),
    waiting: decide(apply(1, zhou.id, energy.id, profiles.waiting), 1, [AWAITS_REVIEWER]),
    rejected: decide(apply(12, zhou.id, energy.id, profiles.rejected), 12, [AWAITS_REVIEWER], [REJECTED, '简介过于简略，请说明规模与合作需求']),
    takenDown: decide(publish(80, wang.id, energy.id, profiles.takenDown), 30, [TAKEN_DOWN, '项目已暂停，信息不再有效']),
    robots: publish(35, wang.id, manufacturing.id, profiles.robots),
    moulds: publish(48, lin.id, manufacturing.id, profiles.moulds),
    pottery: publish(33, zhou.id, culture.id, profiles.pottery),
    tea: publish(60, lin.id, culture.id, profiles.tea),
  }
}
