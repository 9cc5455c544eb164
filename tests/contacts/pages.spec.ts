import { testPage } from '../samples'

const [zhou, chen, zhao] = [2, 5, 6]

testPage('pages/address-book/address-book')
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
