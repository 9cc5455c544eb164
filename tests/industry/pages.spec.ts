import type { Page } from '@playwright/test'
import type { Demo } from '../../backend/demo/index'
import { testPage } from '../samples'

const inIndustry = ({ platform }: Demo, name: keyof Demo['platform']['industries'] = 'energy') =>
  ({ stored: { 'current-industry-data': platform.industries[name], isNoFirstLeilan: true } })

/** Taps the buttons or tabs with these names, one after the other. */
const tap = (...names: (string | RegExp)[]) => async (phone: Page) => {
  for (const name of names) await phone.getByRole('button', { name }).or(phone.getByRole('tab', { name })).last().tap()
}

testPage('pages/leilan/index', ({ demo }) => ({ ...inIndustry(demo, 'manufacturing'), shows: demo.industry.warehouse.projectName }))
testPage('pages/leilan/index', 'energy', ({ demo }) => ({ ...inIndustry(demo), shows: demo.industry.lead.projectName }))
testPage('pages/leilan/index', 'introduction', ({ demo }) => ({ stored: { 'current-industry-data': demo.platform.industries.culture }, shows: '垒岚乡村' }))
testPage('pages/leilan/index', 'circles', ({ demo }) => ({ ...inIndustry(demo), act: tap('圈子') }))
testPage('pages/leilan/index', 'publish', ({ demo }) => ({ ...inIndustry(demo, 'culture'), act: tap('发布项目'), shows: '一定比例的丰厚奖励' }))
testPage('pages/leilan/index', 'notices', ({ demo }) => ({ ...inIndustry(demo), act: tap('消息', '通知'), shows: '申请理由' }))
testPage('pages/leilan/index', 'mine', ({ demo }) => ({ ...inIndustry(demo), act: tap('我的'), shows: '我的权证' }))
testPage('pages/leilan/message-biz/index', ({ demo }) => ({ ...inIndustry(demo), shows: '冷链园区' }))
testPage('pages/leilan/message-biz/kz-message', { shows: '冷链园区' })
testPage('pages/leilan/my/my-warrants', ({ demo }) => inIndustry(demo))
testPage('pages/leilan/my/my-publish-project', ({ demo }) => ({ ...inIndustry(demo), shows: '驳回原因' }))
testPage('pages/leilan/my/my-publish-project', 'actions', ({ demo }) => ({ ...inIndustry(demo), act: tap('更多'), shows: '删除' }))

testPage('pages/leilan/pro-list/pro-list', ({ demo }) => ({ ...inIndustry(demo), shows: '- 已加载全部 -' }))
testPage('pages/leilan/pro-list/pro-list', 'filter', ({ demo }) => ({ ...inIndustry(demo), act: tap(/^项目预算$/), shows: '500万以上' }))
testPage('pages/leilan/pro-list/improve-pro-info-edit', ({ demo }) => inIndustry(demo))
testPage('pages/leilan/pro-list/improve-pro-info-edit', 'own', ({ demo }) => ({ query: { id: demo.industry.lead.id }, shows: '场地平面图.png' }))
testPage('pages/leilan/pro-list/improve-pro-info-detail', ({ demo }) => ({ as: '赵一航', query: { id: demo.industry.lead.id }, shows: '项目预算：300-500万' }))
testPage('pages/leilan/pro-list/improve-pro-info-detail', 'own', ({ demo }) => ({ query: { id: demo.industry.offline.id, fromOrigin: 'myPublish' }, shows: '更多' }))
testPage('pages/leilan/pro-list/improve-pro-info-detail', 'launch', ({ demo }) => ({ query: { id: demo.industry.village.id }, act: tap('启动项目'), shows: '等待批准' }))
testPage('pages/leilan/pro-list/improve-pro-info-detail', 'poster', ({ demo }) => ({
  query: { id: demo.industry.village.id },
  act: tap('分享', '生成图片'),
  shows: '分享海报',
}))
testPage('pages/leilan/economy/economyDetail', 'poster', ({ demo }) => ({
  query: { id: demo.business.entities.storage.id, status: 1 },
  act: async (phone) => {
    await tap('更多')(phone)
    await phone.getByText('分享', { exact: true }).tap()
    await tap('生成图片')(phone)
  },
  shows: '分享海报',
}))
testPage('pages/leilan/trading-opportunities/opportunities-details', 'poster', ({ demo }) => ({
  query: { id: demo.business.opportunities.cabinets.id },
  act: tap('分享', '生成图片'),
  shows: '分享海报',
}))
testPage('pages/leilan/pro-list/improve-pro-info-see', ({ demo }) => ({ query: { id: demo.industry.village.id }, shows: '溪畔村' }))
testPage('pages/leilan/pro-list/videoList', { query: { url: '/h5/videos/partners.mp4' } })
testPage('pages/leilan/no-content/no-content', ({ demo }) => ({
  as: '赵一航',
  from: { path: 'pages/leilan/pro-list/improve-pro-info-detail', query: { id: demo.industry.offline.id } },
  isFailure: true,
  shows: '抱歉，你来晚了一步~',
}))

testPage('pages/leilan/search-list', ({ demo }) => ({ ...inIndustry(demo), query: { searchType: 0, keyword: '储能' }, shows: '冷链园区储能改造' }))
testPage('pages/leilan/search-list', 'opportunities', ({ demo }) => ({ ...inIndustry(demo), query: { searchType: 3, keyword: '储能' }, shows: '已加载全部' }))
testPage('pages/leilan/search-page', async ({ demo, api }) => {
  const { id: industryId } = demo.platform.industries.energy
  for (const keyword of ['屋顶光伏', '换电站']) api.world.table('searchWords').add({ userId: demo.users.gu.id, industryId, keyword })
  return { query: { searchType: 0, industryId }, act: tap('删除历史搜索'), shows: '全部删除' }
})

testPage('pages/leilan/album-list/album-list', ({ demo }) => ({ ...inIndustry(demo), shows: '分散式风电入门' }))
testPage('pages/leilan/case-list/case-list', ({ demo }) => ({ ...inIndustry(demo), shows: demo.industry.enterpriseCase.caseName }))
testPage('pages/leilan/album-list/album-and-case-detail', ({ demo }) => ({
  query: { id: demo.industry.enterpriseCase.id, mode: 2 },
  act: tap('数据可信保障'),
  shows: '空间数据可信保障',
}))
