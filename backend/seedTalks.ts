/*
 * Adds two demo talks, one about a trading opportunity and one about a project lead, both
 * published by the same person. Each takes the same path: the subject is stored first, `openTalk`
 * then gets its id and name, and the messages go to the group whose id the talk bears.
 */
import type { ProjectLead, TradeOpportunity } from '../src/api/talk.ts'
import { enums } from '../src/common/enums.ts'
import type { Api } from './api.ts'
import type { GroupMember, Message } from './services/im.ts'
import { openTalk } from './services/talk.ts'

const [gu, wang, chen] = [1, 4, 5] as const
const { CONSULTING, TRADE_CHANCE } = enums.IM_SENCE

/** What the demo people have published, and who has asked about it. */
export function seedTalks(api: Api): void {
  const { world } = api
  // Takes the second industry, so at least two must have been added before; with fewer this
  // throws.
  const industryId = world.table('industries').all()[1]!.id
  // Minutes count back from now, so the larger number is the earlier message: the question at 200
  // precedes the answer at 190.
  const say = (groupId: number, sendId: number, content: string, minutesAgo: number) =>
    world.table<Message>('messages').add({ type: 0, content, sendId, groupId, sendTime: Date.now() - minutesAgo * 60_000 })

  const opportunity = world.table<TradeOpportunity>('opportunities')
    .add({ inviteType: 1, inviteName: '工商业储能柜年度采购', createBy: gu, industryId, entName: '上海启明储能科技有限公司' })
  const trade = openTalk(api, wang, { name: '王启明', bizType: TRADE_CHANCE, bizId: opportunity.id, bizName: opportunity.inviteName, industryId, recvId: gu })
  say(trade.id, wang, '你好，我对这个交易机会有兴趣，希望进一步沟通，如方便能否聊聊？', 200)
  say(trade.id, gu, '可以，先发一份 215 kWh 液冷柜的参数表过来。', 190)

  const lead = world.table<ProjectLead>('projectLeads').add({ projectName: '冷链园区储能改造', projectStatus: enums.PROJECT_STATUS.PUBLISHED, createBy: gu, industryId })
  const project = openTalk(api, chen, { name: '冷链园区项目咨询-陈思雨', bizType: CONSULTING, bizId: lead.id, bizName: lead.projectName, industryId, recvId: gu })
  say(project.id, chen, '你好，我对这个项目有兴趣，希望进一步沟通，如方便能否聊聊？', 60)

  // They were there when it was said.
  for (const member of world.table<GroupMember>('groupMembers').filter(({ groupId }) => [trade.id, project.id].includes(groupId))) member.joinedAt = 0
}
