/*
 * Runs one-to-one talks about a published item as ordinary rows in the shared groups, members and
 * messages tables. Creating a talk first looks for one with the same item, publisher and asker,
 * adds it if there is none, and then makes sure both people are in it. Whoever newly enters is
 * told over the hub. The calls that list, check and create talks answer in the same shape, built
 * from the stored row.
 */
import type { BusinessTalk, TalkType } from '../../src/api/talk.ts'
import { enums, MESSAGE_TYPE } from '../../src/common/enums.ts'
import { WS_CMD } from '../../src/common/commands.ts'
import { Refusal, type Api } from '../api.ts'
import type { Group, GroupMember, Message } from './im.ts'
import type { User } from './user.ts'

/** The group in which two people talk about something that one of them has published. */
interface Talk extends Group { bizType: TalkType, bizId: number, bizName: string, publisherId: number, askerId: number }

const { CIRCLE, CONSULTING, TRADE_CHANCE } = enums.IM_SENCE
const types: number[] = [CIRCLE, CONSULTING, TRADE_CHANCE]

/** What someone wants to talk about, and with whom. Who asks is known from the login. */
interface Question { name: string, bizType: TalkType, bizId: number, bizName: string, industryId?: number, recvId: number }

export function talkService(api: Api): void {
  const { world, hub } = api
  const users = world.table<User>('users')
  const talks = world.table<Talk>('groups')
  const members = world.table<GroupMember>('groupMembers')
  const messages = world.table<Message>('messages')

  // `sendMessage` is true only while the group holds no message, so it turns false once either
  // side has written.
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

  // Ids from the request pass through `Number`, so "12" matches a stored 12. The asker is the
  // logged-in user, so the same two people with roles swapped have a separate talk.
  const find = (user: User, { bizType, bizId, recvId }: Question) => talks.find(talk => talk.bizType === Number(bizType)
    && talk.bizId === Number(bizId) && talk.publisherId === Number(recvId) && talk.askerId === user.id)

  function enter(userId: number, { id, name, headImageThumb }: Talk, isManager: boolean) {
    const member = members.find(row => row.groupId === id && row.userId === userId)
    // Someone already present gets no second notice, which makes repeated create calls harmless to
    // members.
    if (member && !member.quit) return
    // A person who quit gets the old row back, with its `isManager` and `joinedAt` unchanged.
    if (member) member.quit = false
    else members.add({ groupId: id, userId, isManager, quit: false, joinedAt: Date.now() })
    const content = JSON.stringify({ id, name, showGroupName: name, headImageThumb, quit: false })
    hub.send(userId, WS_CMD.GROUP_MESSAGE, { type: MESSAGE_TYPE.GROUP_NEW, groupId: id, sendId: userId, content })
  }

  api.post('/im/group/findBusinessTalkAboutGroups', ({ user, body }) => {
    // Rows marked `quit` don't count, so a talk the user has left drops out of the list until they
    // enter it again.
    const joined = new Set(members.filter(row => row.userId === user.id && !row.quit).map(({ groupId }) => groupId))
    return talks.filter(({ id, bizType }) => joined.has(id) && (body.bizTypes as number[]).includes(bizType)).map(toTalk)
  })

  api.post('/im/group/checkTradingGroupExist', ({ user, body }) => {
    const talk = find(user, body)
    return talk && toTalk(talk)
  })

  api.post('/im/group/createBusinessTalkAboutGroup', ({ user, body }: { user: User, body: Question }) => {
    const publisher = users.get(body.recvId)
    if (!publisher || publisher.deleted) throw new Refusal('用户不存在')
    if (publisher.id === user.id) throw new Refusal('不允许和自己聊天')
    if (!types.includes(Number(body.bizType))) throw new Refusal('无法发起该类沟通')
    // The refusals above come first, so a refused request leaves no group behind. An `industryId`
    // that is missing, 0 or not a number is stored as undefined.
    const talk = find(user, body) ?? talks.add({
      name: String(body.name || body.bizName),
      headImageThumb: '',
      bizType: Number(body.bizType) as TalkType,
      bizId: Number(body.bizId),
      bizName: String(body.bizName ?? ''),
      industryId: Number(body.industryId) || undefined,
      publisherId: publisher.id,
      askerId: user.id,
    })
    // This also runs for a talk that was found, which brings back either person who had quit.
    enter(publisher.id, talk, true)
    enter(user.id, talk, false)
    return toTalk(talk)
  })
}
