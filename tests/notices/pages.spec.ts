/*
 * Opens the message centre and its category pages directly, with fixed ids and titles, and expects
 * on each a text that tells its content from that of the others.
 */
import { testPage } from '../samples'

testPage('pages/system-message/system-message', { shows: '消息通知' })
testPage('pages/message-item/message-item', { query: { id: 1, title: '消息通知', pageCode: 'XXTZ' }, shows: '项目负责人确认' })
testPage('pages/message-item/message-item-vote', { query: { id: 6, title: '待办投票' }, shows: '任命治理人投票' })
testPage('pages/message-item/message-item-score', { query: { id: 9, title: '待办评分' }, shows: '并网检测单位的服务' })
testPage('pages/message-item/message-item-form', { query: { id: 8, title: '表单协作' }, shows: '二期并网项目信息' })
testPage('pages/message-item/message-item-circle', { query: { id: 10, title: '圈子审核' }, shows: '前往审核' })
