/*
 * Gives the alliance and qiming their introduction pages and the storage project two bulletins,
 * one of which is edited later. The spaces and gu must be seeded first.
 */
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { editBulletin, publishBulletin } from '../spaceInfo/bulletins.ts'
import type { Demo } from './index.ts'

export function seedSpaceInfo(api: Api, { spaces: { alliance, qiming, storage }, users: { gu } }: Demo) {
  // Both info tables use the id of the space as the row's own id, so a space has one row. entId is
  // qiming's node, the same that operates the alliance in spaces.ts.
  api.world.table('organisationInfos').add({
    id: alliance.space.id,
    entId: qiming.node.id,
    items: [
      { title: '联盟宗旨', content: '联合华东地区的储能设计、制造、施工与运营企业，共建标准，共享项目机会。' },
      { title: '会员服务', content: '政策解读、检测认证对接、季度技术交流与项目撮合。' },
    ],
  })
  api.world.table('enterpriseInfos').add({
    id: qiming.space.id,
    address: '上海市浦东新区环湖西二路 888 号 6 幢',
    album: ['merchant-front', 'merchant-office', 'storage'].map(name => `/static/sample/${name}.png`),
    honours: [],
  })

  const spaceId = storage.space.id
  const safety = happened(120, () => publishBulletin(api, gu.id, {
    spaceId,
    sort: 1,
    title: '施工现场安全须知',
    content: '进入储能区须佩戴安全帽和绝缘手套。\n动火作业提前一天向项目部报备。',
  }))
  // Appends a line to the text as it stands, 90 hours after publication, so it has to follow the
  // publishing step.
  happened(30, () => editBulletin(safety, gu.id, { content: `${safety.content}\n消防通道全天保持畅通，不得堆放材料。` }))
  const meeting = happened(50, () => publishBulletin(api, gu.id, {
    spaceId,
    sort: 2,
    title: '周例会改至周五上午',
    content: '自下周起，项目周例会改为每周五上午十点线上召开，请各工作单元提前提交进度。',
  }))
  return { bulletins: { safety, meeting } }
}
