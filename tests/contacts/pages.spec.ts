import { testPage } from '../samples'

const [zhou, chen, zhao] = [2, 5, 6]

testPage('pages/address-book/address-book')
testPage('pages/space-details/space-details', 'from-address-book', {
  from: { path: 'pages/address-book/address-book' },
  async act(phone) {
    await phone.getByRole('button', { name: '电气安装组' }).tap()
    await phone.getByRole('dialog').getByRole('button', { name: '关闭' }).tap()
    await phone.getByRole('button', { name: '进入空间' }).tap()
  },
  shows: '项目架构',
})
testPage('pages/address-book/friend-add')
testPage('pages/address-book/friend-apply', { shows: '陈思雨' })
testPage('pages/address-book/friend-list', { shows: '周雅宁' })
testPage('pages/friend/friend', { shows: '周雅宁' })
testPage('pages/friend/friend-add')
testPage('pages/friend/friend-apply', { query: { userId: zhao } })
testPage('pages/friend/friend-list', { shows: '周雅宁' })
testPage('pages/friend/friend-remark', { query: { id: zhou } })
testPage('pages/friend/friend-request', { shows: '陈思雨' })
testPage('pages/friend/friend-search')
testPage('pages/common/kz-user-info', { query: { id: zhou }, shows: '周雅宁' })
testPage('pages/common/user-info', { query: { id: chen }, shows: '陈思雨' })
