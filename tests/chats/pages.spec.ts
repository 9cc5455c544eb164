import type { Page } from '@playwright/test'
import type { Backend } from '../../backend/server'
import { testPage, type FromAnotherPage } from '../samples'

/** A chat's place in the list is known only to the phone, so chats are opened by a tap on their row. */
const fromList = (name: string): FromAnotherPage => ({
  from: { path: 'pages/chat/chat' },
  act: phone => phone.getByText(name).first().tap(),
})
const weeklyMeeting = ({ demo }: Backend) => ({ query: { id: demo.chats.weeklyMeeting.id } })

testPage('pages/chat/chat', { shows: '储能项目周会' })
/** Writes to 周雅宁 while the send call fails. */
async function failToSend(phone: Page) {
  await phone.route('**/im/message/private/send', route => route.fulfill({ json: { code: 500, message: '服务异常，请稍后重试' } }), { times: 1 })
  await phone.locator('article', { has: phone.getByText('周雅宁', { exact: true }) }).tap()
  await phone.getByLabel('发送消息').fill('图纸已收到 #点赞;')
  await phone.getByRole('button', { name: '发送', exact: true }).tap()
  await phone.getByText('服务异常').waitFor()
}
testPage('pages/chat/chat', 'failed-message', { act: phone => failToSend(phone).then(() => phone.goBack()), shows: '[发送失败]', isFailure: true })
testPage('pages/chat/chat-box', 'failed-message', { from: { path: 'pages/chat/chat' }, act: failToSend, isFailure: true })
testPage('pages/chat/chat-box', 'empty', ({ demo }) => ({
  from: { path: 'pages/common/kz-user-info', query: { id: demo.users.wang.id } },
  act: phone => phone.getByText('开始私聊').tap(),
  shows: '还没有消息',
}))
testPage('pages/chat/chat-single', { shows: '周雅宁' })
testPage('pages/chat/chat-friend', { shows: '周雅宁' })
testPage('pages/chat/chat-pro-consulting')
testPage('pages/chat/chat-box', { ...fromList('储能项目周会'), shows: '好的，我准备检测报告。' })
testPage('pages/chat/chat-box', 'discussion', fromList('并网验收方案议事'))
testPage('pages/chat/chat-box', 'contract', fromList('储能电池采购合同'))
testPage('pages/chat/chat-private', { query: { chatIdx: 0 } })
testPage('pages/chat/chat-box-biz', { query: { chatIdx: 0 } })
testPage('pages/chat/chat-box-consulting', { query: { chatIdx: 0 } })
testPage('pages/chat/chat-history', { query: { chatIdx: 0 } })
testPage('pages/chat/chat-history-file', { query: { chatIdx: 0 } })
testPage('pages/chat/chat-history-image', { query: { chatIdx: 0 } })
testPage('pages/chat/chat-system')
testPage('pages/chat/chat-system-content', { query: { order: 1 } })
testPage('pages/group/group', { shows: '储能项目周会' })
testPage('pages/group/group-info', weeklyMeeting)
testPage('pages/group/group-edit', weeklyMeeting)
testPage('pages/group/group-invite', weeklyMeeting)
testPage('pages/group/group-member', weeklyMeeting)
