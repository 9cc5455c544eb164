/*
 * Gives testPage the invitation pages of an alliance and of a project, then the public pages that
 * show such invitations. The callbacks pick records from the demo data and turn them into a space,
 * a query or stored data, along with a text that must show. inAlliance, inProject and toCard keep
 * that choice in one place, and tap opens what is folded.
 */
import type { Page } from '@playwright/test'
import type { Demo } from '../../backend/demo/index'
import type { Recruitment } from '../../backend/recruiting/records'
import { testPage } from '../samples'

const inAlliance = ({ spaces }: Demo) => ({ space: spaces.alliance.space.id })
const inProject = ({ spaces: { storage } }: Demo) => ({ space: storage.space.id })
/**
 * The page's query calls the node opeId, while the record calls it nodeId.
 */
const toCard = ({ spaceId, nodeId }: Recruitment) => ({ spaceId, opeId: nodeId })
/**
 * The taps run one after another, since a button may appear only after the one before it was
 * tapped. Names match in part, so a button may say more than the given text.
 */
const tap = (...names: string[]) => async (phone: Page) => {
  for (const name of names) await phone.getByRole('button', { name }).tap()
}

testPage('pages/ecological-invitation/ecological-invitation-list', ({ demo }) => ({ ...inAlliance(demo), shows: '1人已沟通' }))
testPage('pages/ecological-invitation/create-ecological-invitation', ({ demo }) => ({ ...inAlliance(demo), shows: '顾明远' }))
testPage('pages/partner-invitation/partner-invitation-list', ({ demo }) => ({ ...inProject(demo), shows: '2人已沟通' }))
testPage('pages/partner-invitation/create-partner-invitation', ({ demo }) => ({ ...inProject(demo), shows: '上海启明储能科技有限公司' }))
// With an id the creation page opens an existing invitation, and so offers delisting.
testPage('pages/partner-invitation/create-partner-invitation', 'listed', ({ demo }) => ({ query: { id: demo.recruiting.upkeep.id }, shows: '从交易中心下架' }))
testPage('pages/ecological-invitation/communication-records', ({ demo }) => ({ query: { id: demo.recruiting.upkeep.id }, shows: '签约已取消' }))
testPage('pages/ecological-invitation/communication-records', 'opportunity', ({ demo }) =>
  ({ query: { id: demo.business.opportunities.cabinets.id }, shows: '工商业储能柜年度采购' }))

testPage('pages/leilan/ecological-invitation-list/ecological-invitation-list', ({ demo }) =>
  ({ stored: { 'current-industry-data': { id: demo.platform.industries.energy.id } }, shows: '走访长三角' }))
testPage('pages/leilan/ecological-invitation-list/ecological-invitation-detail', ({ demo }) =>
  ({ query: toCard(demo.recruiting.outreach), shows: '园区推广专员' }))
// inviteId names one invitation on top of the space and node that toCard gives.
testPage('pages/leilan/pro-list/pro-details', ({ demo: { recruiting: { upkeep } } }) =>
  ({ query: { ...toCard(upkeep), inviteId: upkeep.id }, shows: '经营业态：电站运维' }))
testPage('pages/leilan/pro-list/pro-details', 'unfolded', ({ demo }) =>
  ({ query: toCard(demo.recruiting.upkeep), act: tap('展开项目空间信息', '数据可信保障'), shows: '空间数据可信保障' }))
