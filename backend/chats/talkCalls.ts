import type { BusinessTalk, TalkType } from '@/api/talk'
import { enums } from '@/common/enums'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { enterGroup } from './groups.ts'
import type { Group } from './records.ts'
import type { Table } from '../core/world.ts'
import { sendNotice } from '../notices/notices.ts'

/** The group in which two people talk about something that one of them has published. */
interface Talk extends Group { bizType: TalkType, bizId: number, bizName: string, industryId?: number, publisherId: number, askerId: number }
/** What someone wants to talk about, and with whom. */
interface Question { name: string, bizType: TalkType, bizId: number, bizName: string, industryId?: number, recvId: number }

const { CIRCLE, CONSULTING, TRADE_CHANCE } = enums.IM_SENCE
const types: number[] = [CIRCLE, CONSULTING, TRADE_CHANCE]

/** They stand among the other groups. */
const talksOf = ({ world }: Api): Table<Talk> => world.table('groups') as Table<any>

const findTalk = (api: Api, askerId: number, { bizType, bizId, recvId }: Question) => talksOf(api)
  .find(talk => talk.bizType === Number(bizType) && talk.bizId === Number(bizId) && talk.publisherId === Number(recvId) && talk.askerId === askerId)

/** There is one talk between two people about one thing. */
export function openTalk(api: Api, askerId: number, question: Question): Talk {
  const { name, bizType, bizId, bizName, industryId, recvId } = question
  let talk = findTalk(api, askerId, question)
  if (!talk) {
    talk = talksOf(api).add({
      name: String(name || bizName),
      headImageThumb: '',
      bizType: Number(bizType) as TalkType,
      bizId: Number(bizId),
      bizName: String(bizName ?? ''),
      industryId: Number(industryId) || undefined,
      publisherId: Number(recvId),
      askerId,
    })
    const title = `${api.world.table('users').get(askerId)!.nickName}咨询「${talk.bizName}」`
    sendNotice(api, { userId: talk.publisherId, category: 'XMZX', templateType: 'XTXX', title, content: title })
  }
  enterGroup(api, talk.publisherId, talk, true)
  enterGroup(api, askerId, talk)
  return talk
}

export function talkCalls(api: Api): void {
  const { world } = api
  const users = world.table('users')
  const talks = talksOf(api)
  const members = world.table('groupMembers')
  const messages = world.table('messages')

  const toTalk = ({ id, name, bizType, bizId, bizName, industryId, publisherId, askerId }: Talk): BusinessTalk => ({
    id,
    name,
    bizType,
    bizId,
    bizName,
    industryId,
    sendMessage: !messages.find(({ groupId }) => groupId === id),
    inviteHeaderImg: users.get(publisherId)?.headImageUrl,
    replyHeaderImg: users.get(askerId)?.headImageUrl,
  })

  api.post('/im/group/findBusinessTalkAboutGroups', ({ user, body }) => {
    const joined = new Set(members.filter(row => row.userId === user.id && !row.quit).map(({ groupId }) => groupId))
    return talks.filter(({ id, bizType }) => joined.has(id) && (body.bizTypes as number[]).includes(bizType)).map(toTalk)
  })

  api.post('/im/group/checkTradingGroupExist', ({ user, body }) => {
    const talk = findTalk(api, user.id, body)
    return talk && toTalk(talk)
  })

  api.post('/im/group/createBusinessTalkAboutGroup', ({ user, body }) => {
    const publisher = users.get(body.recvId)
    if (!publisher || publisher.deleted) throw new Refusal('用户不存在')
    if (publisher.id === user.id) throw new Refusal('不允许和自己聊天')
    if (!types.includes(Number(body.bizType))) throw new Refusal('无法发起该类沟通')
    return toTalk(openTalk(api, user.id, body))
  })
}
