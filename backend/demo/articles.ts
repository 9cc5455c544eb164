import { LibraryMode } from '@/api/album'
import { DAY } from '@/common/date'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { html } from '../core/html.ts'
import type { Demo } from './index.ts'
import { scene } from './leads.ts'

const { ALBUM, CASE } = LibraryMode

type Sample = [mode: LibraryMode, type: string, picture: string, title: string, ...paragraphs: string[]]

const samples: Record<keyof Demo['platform']['industries'], Sample[]> = {
  manufacturing: [
    [ALBUM, '自动化', 'robots', '中小工厂的第一台机器人', '先改最累、最单调的那道工序，通常一年半就能收回投入。', '本专辑整理了焊接、码垛与上下料三类工位的选型要点。'],
    [CASE, '仓储物流', 'warehouse', '十四家配件厂共用一座立体仓', '各厂把零散的库房合到一处，仓储面积减少了六成。', '出入库记录实时共享，对账从五天缩短到半天。'],
  ],
  energy: [
    [ALBUM, '储能', 'storage', '工商业储能：从测算到并网', '一座储能电站值不值得建，先看负荷曲线，再看峰谷价差。', '本专辑按测算、设计、施工、并网四个阶段，整理了常见问题与合同要点。'],
    [ALBUM, '光伏', 'solar', '分布式光伏的屋顶怎么选', '产权、荷载与消纳，是踏勘时要问清的三件事。', '彩钢瓦屋顶还要留意剩余寿命，避免中途拆装。'],
    [ALBUM, '风电', 'wind', '分散式风电入门', '连续一年的测风数据，是一切评估的起点。', '机位之外，运输道路往往决定了项目的成败。'],
    [CASE, '储能', 'storage', '临港园区：每年节省电费 118 万元', '园区在配电房旁布置了四台液冷储能柜，每天两充两放。', '业主、设备商与施工方在同一个项目空间里签约和验收，从立项到并网只用了 96 天。'],
    [CASE, '充电', 'charging', '服务区光储充：假日排队少了一半', '车棚光伏白天为储能充电，高峰时再一起供给快充桩。', '变压器没有增容，同时充电的车辆从 8 台增加到 20 台。'],
  ],
  culture: [
    [ALBUM, '乡村运营', 'village', '让老宅重新住进人', '修缮只是开始，村民愿意参与，民宿才留得住客人。', '本专辑收录了流转、分红与日常运营的做法。'],
    [CASE, '非遗', 'pottery', '一口柴窑带活一条街', '工坊把开窑变成每月一次的公开活动。', '一年里，街上新开了十二家小店。'],
  ],
}

export function seedArticles({ world }: Api, demo: Demo) {
  const types = world.table('articleTypes')

  function add(industryId: number, [mode, typeName, picture, caseName, ...paragraphs]: Sample, index: number) {
    const pictureUrl = scene(picture)
    const type = types.add({ industryId, mode, typeName, typeIcon: pictureUrl })
    const caseContent = html`<p>${paragraphs[0]}</p><img src="${pictureUrl}" alt=""><p>${paragraphs[1]}</p>`.text
    const createTime = formatTime(Date.now() - (index + 1) * 6 * DAY).slice(0, 10)
    const entId = mode === CASE && industryId === demo.platform.industries.energy.id ? demo.spaces.qiming.node.id : undefined
    return world.table('articles').add({ industryId, mode, typeIds: [type.id], caseName, pictureUrl, caseContent, createTime, entId })
  }

  const articles = Object.entries(demo.platform.industries)
    .flatMap(([name, { id }]) => samples[name as keyof typeof samples].map((sample, index) => add(id, sample, index)))
  return { album: articles.find(({ mode }) => mode === ALBUM)!, enterpriseCase: articles.find(({ entId }) => entId)! }
}
