import { addChannelMembers, getChannelCandidates, getChannelMembers, removeChannelMembers } from '@/api/channel'
import { enterGroup, findGroupMember, leaveGroup, peopleOfGroup } from '../chats/groups.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { discussionOfChannel, idsOf, mustBeEligible, mustLead, readPeople } from '../discussions/discussions.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { findChannel, mustManage, mustSee } from './rights.ts'

/** Who is in a channel. Governors decide that for the channels that they made, and a promoter for his discussion. */
export function memberCalls(api: Api): void {
  const spaces = new Spaces(api)
  const candidatesOf = (nodeId: number) => spaces.membersOf(nodeId).filter(spaces.isFormal).map(({ userId }) => userId)

  function toPerson(spaceId: number, userId: number) {
    const { nickName, headImageUrl } = spaces.personIn(spaceId, userId)
    return { userId, userNickName: nickName, headImage: headImageUrl }
  }

  function mustDecideMembers(user: User, channelId: number) {
    const channel = findChannel(api, channelId)
    const discussion = discussionOfChannel(api, channelId)
    if (discussion) mustLead(api, user.id, discussion.id)
    else mustManage(api, user, channel)
    return { ...channel, discussion }
  }

  api.answer(getChannelMembers, { id: read.id }, (user, { id }) => {
    const { spaceId, groupId } = mustSee(api, user, findChannel(api, id))
    const promoterId = discussionOfChannel(api, id)?.promoterId
    return peopleOfGroup(api, groupId).map(({ userId }) => ({ ...toPerson(spaceId, userId), channelId: id, isManager: userId === promoterId }))
  })

  api.answer(getChannelCandidates, { opeId: read.id }, (user, { opeId }) => {
    spaces.mustGovern(user, opeId)
    return candidatesOf(opeId).map(userId => toPerson(spaces.getNode(opeId).spaceId, userId))
  })

  api.answer(addChannelMembers, { id: read.id, memberList: readPeople }, (user, { id, memberList }) => {
    const { groupId, nodeId, spaceId, discussion } = mustDecideMembers(user, id)
    const newcomers = idsOf(memberList).filter(userId => !findGroupMember(api, userId, groupId))
    if (discussion) mustBeEligible(api, spaceId, newcomers)
    else if (!newcomers.every(userId => candidatesOf(nodeId).includes(userId))) throw new Refusal('所选成员不是该数字空间的正式成员')
    for (const userId of newcomers) enterGroup(api, userId, groupId)
  })

  api.answer(removeChannelMembers, { id: read.id, userIdList: read.list(read.id) }, (user, { id, userIdList }) => {
    const { groupId, discussion } = mustDecideMembers(user, id)
    if (discussion && userIdList.includes(discussion.promoterId)) throw new Refusal('不能移除议事发起人')
    for (const userId of userIdList) leaveGroup(api, userId, groupId)
  })
}
