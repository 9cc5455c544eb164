/*
 * Registers samples of the pages with a space's information, targets and bulletins. A small helper
 * turns a demo space and its node into the query these pages expect, and the samples add a person,
 * a page to come from or some taps to it.
 */
import type { Node, Space } from '../../backend/spaces/records'
import { testPage } from '../samples'

/**
 * The result is spread into a sample or taken apart, so its keys must stay those that a sample
 * uses.
 */
const inSpace = ({ space, node }: { space: Space, node: Node }) => ({ space: space.id, query: { spaceId: space.id, opeId: node.id, spaceType: space.kind } })

testPage('pages/space-details/space-info', 'organisation', ({ demo }) => ({ ...inSpace(demo.spaces.alliance), shows: '联盟宗旨' }))
testPage('pages/space-details/space-info', 'enterprise', ({ demo }) => ({ ...inSpace(demo.spaces.qiming), shows: '保存' }))
testPage('pages/space-details/space-info', 'member', ({ demo }) => ({ ...inSpace(demo.spaces.qiming), as: '周雅宁', shows: '暂未添加荣誉' }))
testPage('pages/space-details/org-space-info-edit', ({ demo }) => ({
  space: demo.spaces.alliance.space.id,
  from: { path: 'pages/space-details/space-info', query: inSpace(demo.spaces.alliance).query },
  // The edit page is reached by way of the information page given in `from`, so the first tap
  // happens there.
  async act(phone) {
    await phone.getByLabel('编辑').tap()
    await phone.getByRole('button', { name: '上海启明储能科技有限公司' }).tap()
  },
  shows: '本空间无运营企业',
}))
// Extends the query instead of replacing it, as the page needs the place of the space besides
// `isAdmin`.
testPage('pages/space-details/org-target', ({ demo }) => {
  const { space, query } = inSpace(demo.spaces.shanghai)
  return { space, query: { ...query, isAdmin: 1 }, act: phone => phone.getByLabel('设置目标1').tap(), shows: '设置目标' }
})
testPage('pages/space-details/components/pro/bulletin/bulletin-detail', ({ demo }) => ({ query: { id: demo.spaceInfo.bulletins.safety.id }, shows: '安全帽' }))
testPage('pages/space-details/components/pro/bulletin/create-bulletin', ({ demo }) => ({ query: { id: demo.spaceInfo.bulletins.safety.id }, shows: '编辑了公告' }))
