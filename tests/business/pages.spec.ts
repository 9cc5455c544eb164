import type { Page } from '@playwright/test'
import type { Entity } from '../../backend/business/records'
import type { Demo } from '../../backend/demo/index'
import { testPage } from '../samples'

const inProject = ({ spaces: { storage } }: Demo) => ({ space: storage.space.id })
const inEnergy = ({ platform }: Demo) => ({ stored: { 'current-industry-data': { id: platform.industries.energy.id } } })
const toQuery = ({ id, spaceId, status }: Entity) => ({ id, spaceId, status })
const tap = (...texts: string[]) => async (phone: Page) => {
  for (const text of texts) await phone.getByText(text, { exact: true }).filter({ visible: true }).last().tap()
}

testPage('pages/tools/transaction/list', ({ demo }) => ({ ...inProject(demo), shows: '审核中' }))
testPage('pages/tools/transaction/list', 'offline', ({ demo }) => ({ ...inProject(demo), act: phone => phone.getByRole('tab', { name: '已下架' }).tap(), shows: '强制下架' }))
testPage('pages/tools/transaction/view', ({ demo }) => ({ query: { id: demo.business.opportunities.cabinets.id }, shows: '管理' }))
testPage('pages/tools/transaction/create', ({ demo }) => ({ ...inProject(demo), shows: '请选择分类' }))
testPage('pages/tools/transaction/create', 'label', ({ demo }) =>
  ({ query: { id: demo.business.opportunities.cabinets.id }, act: phone => phone.getByLabel('添加标签').tap(), shows: '添加标签' }))
testPage('pages/tools/transaction/classify', ({ demo }) =>
  ({ from: { path: 'pages/tools/transaction/create', query: { id: demo.business.opportunities.cabling.id } }, act: tap('分类'), shows: '产线改造' }))
testPage('pages/tools/transaction/choice-warrant', ({ demo }) => ({
  ...inProject(demo),
  from: { path: 'pages/tools/transaction/create', query: { id: demo.business.opportunities.cabinets.id } },
  act: tap('选择权证'),
  shows: '并网检测',
}))

testPage('pages/leilan/trading-opportunities/trading-opportunities', ({ demo }) => ({ ...inEnergy(demo), shows: '风电场三年期运维外包' }))
testPage('pages/leilan/trading-opportunities/trading-opportunities', 'filter', ({ demo }) =>
  ({ ...inEnergy(demo), act: phone => tap('类型')(phone).then(() => phone.getByRole('listitem').getByText('技术服务').tap()), shows: '检测认证' }))
testPage('pages/leilan/trading-opportunities/opportunities-details', ({ demo }) =>
  ({ query: { id: demo.business.opportunities.inspection.id }, shows: '吴江零碳纺织小镇' }))
testPage('pages/leilan/trading-opportunities/opportunities-details', 'warrants', ({ demo }) =>
  ({ query: { id: demo.business.opportunities.roofLease.id }, act: tap('聊一聊'), shows: '未获取' }))

testPage('pages/tools/economy-entity/become-economy', ({ demo }) => ({ space: demo.settings.harbour.space.id, shows: '提交申请' }))
testPage('pages/tools/economy-entity/become-economy', 'fault', ({ demo }) => ({
  space: demo.settings.harbour.space.id,
  async act(phone) {
    await phone.getByLabel('名称').fill('ab')
    await phone.getByLabel('详细地址').focus()
  },
  shows: '禁止输入英文',
}))
testPage('pages/tools/economy-entity/become-economy', 'rejected', ({ demo }) =>
  ({ as: '周雅宁', space: demo.business.entities.rejected.spaceId, shows: '信息被驳回' }))
testPage('pages/tools/economy-entity/become-economy', 'waiting', ({ demo }) =>
  ({ as: '周雅宁', space: demo.business.entities.waiting.spaceId, shows: '信息已提交，请等待审核' }))
testPage('pages/tools/economy-entity/entity', ({ demo }) => ({ ...inProject(demo), shows: '2000-2600万元' }))
testPage('pages/tools/economy-entity/entity', 'form', ({ demo }) => ({ ...inProject(demo), act: tap('经济体信息', '编辑'), shows: '视频封面' }))
testPage('pages/tools/economy-entity/pro-info-edit', ({ demo }) => ({ ...inProject(demo), shows: '接入方案批复.pdf' }))

testPage('pages/leilan/economy/economyList', ({ demo }) => ({ ...inEnergy(demo), shows: '临港储能示范园' }))
testPage('pages/leilan/economy/economyDetail', ({ demo }) => ({ query: toQuery(demo.business.entities.storage), shows: '工商业储能柜年度采购' }))
testPage('pages/leilan/economy/economyDetail', 'review', ({ demo }) => ({ query: { ...toQuery(demo.business.entities.waiting), isManage: 1 }, shows: '详细介绍' }))
testPage('pages/leilan/economy/economyDetail', 'take-down', ({ demo }) =>
  ({ query: { ...toQuery(demo.business.entities.rooftops), isManage: 1 }, act: tap('管理', '强制下架'), shows: '确定' }))
testPage('pages/leilan/economy/economyOverview', ({ demo }) => ({ query: toQuery(demo.business.entities.rooftops), shows: '详细介绍' }))
testPage('pages/leilan/economy/economyManageList', ({ demo }) => ({ query: { industryId: demo.platform.industries.energy.id }, shows: '驳回原因' }))
testPage('pages/leilan/economy/operateLogList', ({ demo }) => ({ query: { id: demo.business.entities.storage.id }, shows: '请补充园区的实景图片' }))
