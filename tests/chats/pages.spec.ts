import type { Page } from '@playwright/test'
import type { Backend } from '../../backend/server'
import type { PagePath } from '../../src/pages'
import { testPage, type FromAnotherPage } from '../samples'
import { addressOf } from '../world'
import { tapChat } from './tapChat'

const fromList = (text: string, ...buttons: string[]): FromAnotherPage => ({
  from: { path: 'pages/chat/chat' },
  async act(phone) {
    await tapChat(phone, text)
    for (const name of buttons) await phone.getByRole('button', { name, exact: true }).first().tap()
  },
})

/** Opens a page to which no tap leads, for a chat that was opened from the list. */
const byAddress = (path: PagePath, text: string): FromAnotherPage => ({
  from: { path: 'pages/chat/chat' },
  async act(phone) {
    await tapChat(phone, text)
    await phone.goto(addressOf(path, Object.fromEntries(new URLSearchParams(phone.url().split('?').at(-1)))))
  },
})

const privateMessage = '尾款比例建议调到 10%'
const talkMessage = '可以，先发一份 215 kWh 液冷柜的参数表过来。'
const weeklyMeeting = ({ demo }: Backend) => ({ query: { id: demo.chats.weeklyMeeting.id } })

testPage('pages/chat/chat', { shows: '储能项目周会' })
/** Writes to 周雅宁 while the send call fails. */
async function failToSend(phone: Page) {
  await phone.route('**/im/message/private/send', route => route.fulfill({ json: { code: 500, message: '服务异常，请稍后重试' } }), { times: 1 })
  await phone.locator('article', { has: phone.getByRole('button', { name: '周雅宁', exact: true }) }).tap()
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
testPage('pages/chat/chat-private', { ...byAddress('pages/chat/chat-private', privateMessage), shows: privateMessage })
testPage('pages/chat/chat-private', 'named by its place', {
  from: { path: 'pages/chat/chat' },
  act: phone => phone.goto(addressOf('pages/chat/chat-private', { chatIdx: '0' })),
})
testPage('pages/chat/chat-private', 'of the notices', { query: { type: 'SYSTEM', targetId: 0 }, shows: '没有找到该聊天' })
testPage('pages/chat/chat-box-biz', { ...fromList(talkMessage), shows: talkMessage })
testPage('pages/chat/chat-box-consulting', { ...byAddress('pages/chat/chat-box-consulting', talkMessage), shows: talkMessage })
testPage('pages/chat/chat-history', { ...fromList('储能项目周会', '更多', '查找聊天记录'), shows: '好的，我准备检测报告。' })
testPage('pages/chat/chat-history', 'message-gone', ({ demo }) => ({
  query: { type: 'GROUP', targetId: demo.chats.weeklyMeeting.id, order: Number.MAX_SAFE_INTEGER },
  shows: '没有找到该消息',
}))
testPage('pages/chat/chat-history-file', { ...fromList('储能项目周会', '更多', '查找聊天记录', '文件'), shows: '并网验收资料清单.pdf' })
testPage('pages/chat/chat-history-image', {
  ...fromList('储能项目周会'),
  async act(phone) {
    await fromList('储能项目周会', '更多', '查找聊天记录').act!(phone)
    // A picture in the chat has the same name as the way to all of them.
    await phone.getByRole('navigation').getByRole('button', { name: '图片' }).tap()
  },
})
testPage('pages/chat/chat-system')
testPage('pages/chat/chat-system-content', {
  from: { path: 'pages/chat/chat-system' },
  act: phone => phone.getByRole('button', { name: '系统维护' }).tap(),
  shows: '系统维护',
})
testPage('pages/group/group', { shows: '储能项目周会' })
testPage('pages/group/group-info', weeklyMeeting)
testPage('pages/group/group-edit', weeklyMeeting)
testPage('pages/group/group-invite', weeklyMeeting)
testPage('pages/group/group-member', weeklyMeeting)
