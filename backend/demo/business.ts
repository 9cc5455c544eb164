import { BudgetType, cooperationModes, ProjectFileType } from '@/api/projectRules'
import { TalkType } from '@/api/talk'
import { keepProjectInfo } from '../business/projectInfos.ts'
import type { Entity, Opportunity } from '../business/records.ts'
import { postMessage } from '../chats/groups.ts'
import { openTalk } from '../chats/talks.ts'
import { publish } from '../circles/posts.ts'
import type { Api } from '../core/api.ts'
import { daysAgo, happened } from '../core/happened.ts'
import { sampleDocument } from '../platform/sampleDocument.ts'
import { seedCategories } from './categories.ts'
import { seedEntities, toScenes } from './entities.ts'
import type { Demo } from './index.ts'
import { seedOpportunities } from './opportunities.ts'

function seedProjectInfo(api: Api, { users: { zhou } }: Demo, { spaceId, profile }: Entity) {
  const cooperation = cooperationModes[1]!
  return keepProjectInfo(api, spaceId, {
    projectName: '临港储能电站二期',
    developmentStatus: '二期新建 20 MWh 储能，与一期共用升压站，接入方案已获批复。土建已完成，正在安装电气设备。',
    villageAreaDescriptionAttachment: toScenes(['storage', 'grid', 'solar']).map(fileUrl => ({ fileUrl, fileType: ProjectFileType.PICTURE })),
    villageDomainProvinceCode: profile.provinceCode,
    villageDomainProvinceText: profile.provinceName,
    villageDomainCityCode: profile.cityCode,
    villageDomainCityText: profile.cityName,
    villageDomainDistrictCode: profile.districtCode,
    villageDomainDistrictText: profile.districtName,
    villageDomainLocation: '南汇新城镇沧海路288号',
    contactPerson: zhou.nickName,
    contactPhone: zhou.phoneNo,
    cooperationNeedsType: cooperation.value,
    cooperationNeeds: cooperation.label,
    budgetType: BudgetType.RANGE,
    budget: 2000,
    budgetMax: 2600,
    developmentStatusAttachment: [{ fileUrl: sampleDocument.url, fileType: ProjectFileType.DOCUMENT, fileName: '接入方案批复.pdf', size: '1.02KB' }],
  })
}

/** The opportunity is promoted in a circle, and 王启明, who holds its warrant, has asked about it. */
function seedInterest(api: Api, { users: { wang }, circles }: Demo, { id, name, content, createBy, pictureUrls }: Opportunity) {
  daysAgo(8, () => publish(api, circles.builders, { userId: createBy, title: name, content, opportunityId: id, pictures: [{ url: pictureUrls[0]!, fileId: 'cover' }] }))
  const { groupId } = happened(3.4, () => openTalk(api, wang.id, { bizType: TalkType.TRADE_CHANCE, bizId: id, recvId: createBy }))
  happened(3.3, () => postMessage(api, { groupId, sendId: wang.id, content: '你好，我对这个交易机会有兴趣，希望进一步沟通，如方便能否聊聊？' }))
  happened(3.1, () => postMessage(api, { groupId, sendId: createBy, content: '可以，先发一份 215 kWh 液冷柜的参数表过来。' }))
}

export function seedBusiness(api: Api, demo: Demo) {
  const categoryIds = seedCategories(api)
  const entities = seedEntities(api, demo)
  const opportunities = seedOpportunities(api, demo, categoryIds, entities)
  seedInterest(api, demo, opportunities.cabinets)
  return { categoryIds, entities, opportunities, projectInfo: seedProjectInfo(api, demo, entities.storage) }
}
