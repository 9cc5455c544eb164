import { type FileContent, type ImageContent, MessageType } from '@/api/message'
import { DAY, MINUTE } from '@/common/date'
import { createGroup, enterGroup, postMessage } from '../chats/groups.ts'
import type { Api } from '../core/api.ts'
import { sampleDocument } from '../platform/sampleDocument.ts'
import type { Demo } from './index.ts'

const sitePlan: ImageContent = { originUrl: '/static/sample/site-plan.png', thumbUrl: '/static/sample/site-plan.png', width: 900, height: 600 }
const checklist: FileContent = { name: '并网验收资料清单.pdf', ...sampleDocument }

/** Two private chats and a plain group, all from yesterday. */
export function seedChats(api: Api, demo: Demo) {
  const { gu, zhou, lin, wang } = demo.users
  const yesterday = Date.now() - DAY
  const say = (minutes: number, sendId: number, target: { recvId: number } | { groupId: number }, content: string, type?: number) =>
    postMessage(api, { sendId, ...target, content, type, sendTime: yesterday + minutes * MINUTE })

  say(0, zhou.id, { recvId: gu.id }, '储能区的布置图更新了，消防通道按 6 米留的，您看一下。')
  say(4, gu.id, { recvId: zhou.id }, '收到，下午开会时一起过一遍。')
  say(30, lin.id, { recvId: gu.id }, '尾款比例建议调到 10%，验收后 30 天内付清。')

  const weeklyMeeting = createGroup(api, '储能项目周会')
  const groupId = weeklyMeeting.id
  for (const member of [gu, zhou, lin, wang]) enterGroup(api, member.id, groupId, member === gu)
  weeklyMeeting.topMessageId = say(50, zhou.id, { groupId }, '本周五上午十点线上碰头，议题是并网验收安排。').id
  say(51, zhou.id, { groupId }, JSON.stringify(sitePlan), MessageType.IMAGE)
  say(53, lin.id, { groupId }, JSON.stringify(checklist), MessageType.FILE)
  say(55, wang.id, { groupId }, '好的，我准备检测报告。')
  return { weeklyMeeting }
}
