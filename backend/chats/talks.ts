import type { BusinessTalk, TalkType } from '@/api/talk'
import { hasBlocked } from '../contacts/friends.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { createGroup, enterGroup, peopleOfGroup } from './groups.ts'
import { groupNameFor, personInChat } from './names.ts'
import { findTalkTopic } from './owners.ts'
import type { Talk } from './records.ts'

/** What someone wants to talk about, and with whom. */
interface Question { bizType: TalkType, bizId: number, recvId: number }

export const findTalkOfGroup = ({ world }: Api, groupId: number): Talk | undefined => world.table('talks').find(talk => talk.groupId === groupId)

/** Two people have one talk about one thing, whoever of them began it. A dissolved talk no longer counts, so that its messages don't come back. */
export function findTalk(api: Api, askerId: number, { bizType, bizId, recvId }: Question): Talk | undefined {
  const people = [askerId, recvId]
  return api.world.table('talks')
    .filter(talk => talk.bizType === bizType && talk.bizId === bizId && people.includes(talk.publisherId) && people.includes(talk.askerId))
    .find(({ groupId }) => peopleOfGroup(api, groupId).length > 0)
}

/** Finds or begins a talk, and puts both people into its group. `name` is the name of a new group. */
export function openTalk(api: Api, askerId: number, question: Question & { name?: string, sendEntId?: number }): Talk {
  const { bizType, bizId, recvId, name, sendEntId } = question
  const users = api.world.table('users')
  const publisher = users.get(recvId)
  if (!publisher || publisher.deleted) throw new Refusal('用户不存在')
  if (recvId === askerId) throw new Refusal('不允许和自己聊天')
  if (hasBlocked(api, recvId, askerId)) throw new Refusal('对方已拒收您的消息')
  const topic = findTalkTopic(api, bizType, { bizId, askerId, recvId, sendEntId })
  if (!topic) throw new Refusal('沟通的内容不存在或已下架')

  let talk = findTalk(api, askerId, question)
  if (!talk) {
    const groupId = createGroup(api, name ?? topic.bizName).id
    talk = api.world.table('talks').add({ groupId, bizType, bizId, ...topic, publisherId: recvId, askerId })
    const title = `${personInChat(api, askerId, groupId).nickName}咨询「${topic.bizName}」`
    sendNotice(api, { userId: recvId, category: 'XMZX', templateType: 'XTXX', title, content: title })
  }
  enterGroup(api, talk.publisherId, talk.groupId, true)
  enterGroup(api, talk.askerId, talk.groupId)
  return talk
}

/** A talk as one of its two people sees it. */
export function toTalk(api: Api, { groupId, bizType, bizId, bizName, industryId, publisherId, askerId }: Talk, userId: number): BusinessTalk {
  return {
    id: groupId,
    name: groupNameFor(api, groupId, userId),
    bizType,
    bizId,
    bizName,
    industryId,
    sendMessage: !api.world.table('messages').find(message => message.groupId === groupId),
    inviteHeaderImg: personInChat(api, publisherId, groupId).headImageUrl,
    replyHeaderImg: personInChat(api, askerId, groupId).headImageUrl,
  }
}
