import { testPage } from '../samples'

testPage('pages/system-message/system-message', { shows: '消息通知' })
testPage('pages/message-item/message-item', { query: { id: 1, title: '消息通知', pageCode: 'XXTZ' } })
testPage('pages/message-item/message-item-vote', { query: { id: 1, title: '待办投票' } })
testPage('pages/message-item/message-item-score', { query: { id: 1, title: '待办评分' } })
testPage('pages/message-item/message-item-form', { query: { id: 1, title: '表单协作' } })
testPage('pages/message-item/message-item-circle', { query: { id: 1, title: '圈子审核' } })
