import type { Page } from '@playwright/test'
import { membersOf } from '../../backend/circles/members'
import { coursesOf } from '../../backend/circles/training'
import type { Demo } from '../../backend/demo/index'
import { testPage } from '../samples'

const tap = (...names: (string | RegExp)[]) => async (phone: Page) => {
  for (const name of names) await phone.getByRole('button', { name }).or(phone.getByRole('radio', { name })).or(phone.getByRole('tab', { name })).last().click()
}
const inIndustry = ({ platform }: Demo) => ({ stored: { 'current-industry-data': platform.industries.energy } })
const inAlliance = ({ spaces }: Demo) => ({ space: spaces.alliance.space.id })
const ofBuilders = ({ circles }: Demo) => ({ circleId: circles.builders.id })
const ofReview = (demo: Demo) => ({ ...ofBuilders(demo), postId: demo.circles.posts.review.id })

testPage('pages/circle/work-circle/work-circle', ({ demo }) => ({ ...inIndustry(demo), as: '周雅宁', query: { from: 'leilanIndex' }, shows: '储能投资圈' }))
testPage('pages/leilan/index', 'circles', ({ demo }) => ({ ...inIndustry(demo), act: tap('知道了', /^圈子$/), shows: '储能投资圈' }))
testPage('pages/circle/work-circle/work-circle', 'manufacturing', ({ demo }) =>
  ({ query: { from: 'leilanIndex', industryId: demo.platform.industries.manufacturing.id }, shows: '合格供应商' }))
testPage('pages/circle/work-circle/search-work-circle', ({ demo }) => ({
  ...inIndustry(demo),
  async act(phone) {
    await phone.getByPlaceholder('输入关键词搜索').fill('储能')
    await tap('搜索')(phone)
  },
  shows: '储能工程师圈',
}))
testPage('pages/circle/ranking-list/ranking-list')

testPage('pages/circle/circle-home/index', ({ demo }) => ({ query: { id: demo.circles.builders.id }, shows: '入圈须知' }))
testPage('pages/circle/circle-home/index', 'outsider', ({ demo }) => ({ as: '赵一航', query: { id: demo.circles.testers.id }, shows: '新版储能电池' }))
testPage('pages/circle/circle-home/index', 'forward', ({ demo }) => ({ query: { id: demo.circles.testers.id }, act: tap('转发'), shows: '朋友圈' }))
testPage('pages/circle/circle-home/detail', ({ demo }) => ({ query: ofReview(demo), shows: '展开更多1条回复' }))
testPage('pages/circle/circle-home/detail', 'comments', ({ demo }) => ({ query: ofReview(demo), act: tap('全部评论'), shows: '5条评论' }))
testPage('pages/circle/circle-home/detail', 'input', ({ demo }) => ({ query: ofReview(demo), act: tap('平等表达', '表情'), shows: '/1000' }))
testPage('pages/circle/circle-home/detail', 'actions', ({ demo }) =>
  ({ query: ofReview(demo), act: phone => phone.getByText('检查表很实用').click({ button: 'right' }), shows: '投诉' }))
testPage('pages/circle/circle-publish/circle-publish', ({ demo }) => ({ query: { ...ofReview(demo), type: 'edit' }, shows: '并网验收检查表.pdf' }))
testPage('pages/circle/circle-search/index', ({ demo }) => ({ query: { id: demo.circles.builders.id } }))
testPage('pages/circle/circle-search/result', ({ demo }) => ({ query: { id: demo.circles.builders.id, keyword: '验收' }, shows: '并网验收复盘' }))
testPage('pages/circle/circle-search/result', 'promotion', ({ demo }) => ({ query: { id: demo.circles.builders.id, keyword: '采购' }, shows: '岗位招聘' }))
testPage('pages/circle/circle-share/circle-share', ({ demo }) =>
  ({ query: { id: demo.circles.builders.id }, shows: '邀请您加入新能源储能工程师圈' }))

testPage('pages/circle/manage/list', ({ demo }) => ({ ...inAlliance(demo), shows: '检测认证圈' }))
testPage('pages/circle/manage/create-circle', ({ demo }) => ({ ...inAlliance(demo), query: { id: demo.circles.builders.id }, shows: '安全作业' }))
testPage('pages/circle/manage/choice-warrant', ({ demo }) =>
  ({ ...inAlliance(demo), query: { ids: String(demo.circles.definitions.safety.id) }, act: tap('电站运维'), shows: '并网检测' }))
testPage('pages/circle/warrant/list', ({ demo }) => ({ ...inAlliance(demo), shows: '并网检测' }))
testPage('pages/circle/warrant/create-warrant', ({ demo }) => ({ ...inAlliance(demo), query: { id: demo.circles.definitions.safety.id }, shows: '12/20' }))
testPage('pages/circle/warrant/setting', ({ demo }) => ({ query: ofBuilders(demo), shows: '安全作业' }))
testPage('pages/circle/warrant/setting', 'form', ({ demo }) => ({ query: ofBuilders(demo), act: tap('储能安装', '下一步'), shows: '设置需要提交的资料' }))

testPage('pages/circle/operations/list', ({ demo }) => ({ ...inAlliance(demo), shows: '储能工程师圈' }))
testPage('pages/circle/operations/circle-operation', ({ demo }) => ({ query: ofBuilders(demo), shows: '培训设置' }))
testPage('pages/circle/operations/circle-operation', 'no-course', ({ api, demo: { circles } }) => {
  for (const { id } of coursesOf(api, circles.investors)) api.world.table('courses').remove(id)
  return { as: '王启明', query: { circleId: circles.investors.id }, shows: '成员暂时无法获得' }
})
testPage('pages/circle/operations/circle-member', ({ demo }) => ({ query: ofBuilders(demo), shows: '王启明' }))
testPage('pages/circle/operations/circle-review', ({ demo }) => ({ query: ofBuilders(demo), shows: '陈思雨' }))
testPage('pages/circle/operations/warrant-approval-review', ({ demo }) => ({ query: ofBuilders(demo), act: tap('已审核'), shows: '已拒绝' }))
testPage('pages/circle/operations/circle-profile-editing', ({ demo }) => ({ query: ofBuilders(demo), shows: '更换' }))
testPage('pages/circle/operations/personal', 'member', ({ api, demo }) => {
  const { id } = membersOf(api, demo.circles.builders).find(({ userId }) => userId === demo.users.lin.id)!
  return { query: { ...ofBuilders(demo), id, isCertifyPersonalCenter: 0 }, shows: '多谢两位' }
})
testPage('pages/circle/operations/personal', ({ demo }) => ({ query: { ...ofBuilders(demo), id: demo.circles.warrants.pending.id }, shows: '电池舱接线' }))
testPage('pages/circle/operations/personal', 'reject', ({ demo }) =>
  ({ query: { ...ofBuilders(demo), id: demo.circles.warrants.pending.id }, act: tap('拒绝'), shows: '请输入拒绝理由' }))
testPage('pages/circle/operations/training-setting', ({ demo }) => ({ query: ofBuilders(demo), shows: '现场安全规程' }))
testPage('pages/circle/operations/create-course', ({ demo }) =>
  ({ query: { ...ofBuilders(demo), type: 'edit', courseId: demo.circles.course.id }, shows: '分阶段施工与验收.mp4' }))

testPage('pages/circle/training/training', ({ demo }) => ({ query: { id: demo.circles.builders.id }, shows: '50%' }))
testPage('pages/circle/training/training', 'materials-due', ({ demo }) => ({ as: '周雅宁', query: { id: demo.circles.builders.id }, shows: '100%' }))
testPage('pages/circle/training/training-steps')
testPage('pages/circle/training/warrant-application', ({ demo }) =>
  ({ as: '周雅宁', query: { ...ofBuilders(demo), id: demo.circles.warrants.rejected.id }, shows: '驳回原因' }))
testPage('pages/circle/training/preview-files', { query: { url: '/h5/videos/progress.mp4', trainingType: 'MP4' } })

testPage('pages/leilan/my/my-circle', ({ demo }) => ({ ...inIndustry(demo), query: { userId: demo.users.gu.id }, shows: '退出圈子' }))
testPage('pages/leilan/my/my-circle', 'likes', ({ demo }) =>
  ({ ...inIndustry(demo), as: '林嘉树', query: { userId: demo.users.lin.id }, act: tap('赞过'), shows: '入圈须知' }))
