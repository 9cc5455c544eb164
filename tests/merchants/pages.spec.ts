import type { Demo } from '../../backend/demo/index'
import { testPage } from '../samples'

const inQiming = ({ spaces }: Demo) => ({ space: spaces.qiming.space.id })

testPage('pages/tools/account-management/account-management', ({ demo }) => ({ ...inQiming(demo), shows: '已暂存' }))
testPage('pages/tools/account-management/account-management', 'industries', ({ demo }) =>
  ({ ...inQiming(demo), act: phone => phone.getByLabel('添加').tap(), shows: '已申请' }))

testPage('pages/tools/account-management/merchant-activation-edit', ({ demo }) => ({ ...inQiming(demo), shows: '企业类型：私营企业' }))
testPage('pages/tools/account-management/merchant-activation-edit', 'faults', ({ demo }) =>
  ({ ...inQiming(demo), query: { id: demo.merchants.draft.id }, act: phone => phone.getByText('提交认证').tap(), shows: '请完善营业执照' }))
testPage('pages/tools/account-management/merchant-activation-edit', 'categories', ({ demo }) =>
  ({ ...inQiming(demo), query: { id: demo.merchants.rejected.id }, act: phone => phone.getByText('所属行业').tap(), shows: '工程总承包' }))
testPage('pages/tools/account-management/merchant-activation-edit', 'open', ({ demo }) =>
  ({ ...inQiming(demo), query: { id: demo.merchants.qiming.id }, act: phone => phone.getByText('服务的产业').tap(), shows: '无法更换' }))

testPage('pages/tools/account-management/merchant-activation-see', ({ demo }) => ({ ...inQiming(demo), query: { id: demo.merchants.qiming.id }, shows: '开通成功' }))
testPage('pages/tools/account-management/merchant-activation-see', 'rejected', ({ demo }) => ({ query: { id: demo.merchants.rejected.id }, shows: '不清晰' }))
testPage('pages/tools/account-management/merchant-activation-see', 'change', ({ demo }) =>
  ({ as: '王启明', query: { id: demo.merchants.pendingChange.id, type: 'update' }, shows: '已变更' }))
testPage('pages/tools/account-management/merchant-activation-update-record', ({ demo }) => ({ query: { id: demo.merchants.qiming.id }, shows: '拒签' }))

testPage('pages/tools/account-management/electronic-protocol-signing', ({ demo }) => ({
  ...inQiming(demo),
  from: { path: 'pages/tools/account-management/merchant-activation-edit', query: { id: demo.merchants.qiming.id } },
  async act(phone) {
    await phone.getByLabel('银行账号').fill('990042')
    await phone.getByLabel('同意协议').tap()
    await phone.getByText('提交认证').tap()
  },
  shows: '顾明远',
}))
testPage('pages/tools/account-management/merchantBusiness', ({ demo }) => ({ query: { id: demo.merchants.qiming.id }, shows: '进行中' }))
testPage('pages/tools/account-management/help-list', { shows: '怎样激活收款方式' })
testPage('pages/tools/account-management/help-details', ({ demo }) => ({ query: { id: demo.merchants.helpArticles[0]!.id }, shows: '四角完整' }))
testPage('pages/tools/account-management/industry')
