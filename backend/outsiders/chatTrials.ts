/*
 * Lists trials for channels, groups, messages and friends, each with a call, the person who makes
 * it, a payload and, where it matters, the people it is not for. Most payloads are plain objects
 * made from demo ids. Where a call needs a state that the demo lacks, the payload is a function
 * that first brings that state about and then returns the fields to send.
 */
import * as channel from '@/api/channel'
import * as friend from '@/api/friend'
import * as group from '@/api/group'
import * as message from '@/api/message'
import { enterGroup, postMessage } from '../chats/groups.ts'
import { placeOf, trial, type Scene, type Trial } from './trial.ts'

/** Channels, groups, messages and friends. */
export function chatTrials({ api, demo, as }: Scene): Trial[] {
  const { gu, zhou, lin, wang } = demo.users
  const project = placeOf(demo.spaces.storage)
  const { safety, archive } = demo.channels
  const groupId = demo.chats.weeklyMeeting.id
  const text = { type: message.MessageType.TEXT, content: '你好', tmpId: 'own' }
  // The largest exact integer as upper bound leaves out no message id, so the history is read from
  // its newest end.
  const newest = { maxId: Number.MAX_SAFE_INTEGER }
  const request = { id: demo.contacts.waitingRequest.id }

  // Only a blocked request can be unblocked, yet approving, rejecting and blocking start from the
  // waiting one. The block is therefore made in the preparation of this one trial and not in the
  // demo data.
  async function blockRequest() {
    await as.gu(friend.blockRequest, request)
    return request
  }

  // Enters chen into the group with the manager flag set, so that the removal has a manager to act
  // on besides gu, who makes the call.
  function addManager() {
    enterGroup(api, demo.users.chen.id, groupId, true)
    return { groupId, userIds: [demo.users.chen.id] }
  }

  // An invitation needs someone outside the group, so wang first leaves it through his own session
  // and is then the one invited.
  async function letWangQuit() {
    await as.wang(group.quitGroup, { id: groupId })
    return { groupId, friendIds: [wang.id] }
  }

  // The recall trials post a fresh message as lin and pass on its id, so there is a message of
  // lin's own to recall. Both are not for gu: neither managing the group nor being the recipient
  // lets someone recall what another person wrote. Functions are handed over uncalled, so building
  // this list posts nothing, blocks nobody and changes no group. Adding a member uses the archive
  // channel, while removing lin uses the safety channel, which lin can read as a member.
  return [
    trial(channel.getManagerChannel, 'lin', project),
    trial(channel.findChannels, 'lin', { ...project, type: channel.ChannelType.SPACE }),
    trial(channel.getChannel, 'lin', { id: safety.id }, { notFor: ['wang'] }),
    trial(channel.getChannelMembers, 'lin', { id: safety.id }, { notFor: ['wang'] }),
    trial(channel.getChannelCandidates, 'gu', project, { notFor: ['zhou'] }),
    trial(channel.createChannel, 'gu', { ...project, channelName: '新频道' }, { notFor: ['zhou'] }),
    trial(channel.updateChannel, 'gu', { id: safety.id, channelName: '新名' }, { notFor: ['zhou'] }),
    trial(channel.dissolveChannel, 'gu', { id: safety.id }, { notFor: ['zhou'] }),
    trial(channel.addChannelMembers, 'gu', { id: archive.id, memberList: [{ userId: gu.id }] }, { notFor: ['zhou'] }),
    trial(channel.removeChannelMembers, 'gu', { id: safety.id, userIdList: [lin.id] }, { notFor: ['zhou'] }),

    trial(group.getGroup, 'lin', { id: safety.groupId }),
    trial(group.getGroupMembers, 'lin', { id: groupId }),
    trial(group.renameGroup, 'gu', { id: groupId, name: '新名' }, { notFor: ['lin'] }),
    trial(group.inviteToGroup, 'gu', letWangQuit),
    trial(group.addGroupManagers, 'gu', { groupId, userIds: [lin.id] }, { notFor: ['lin'] }),
    trial(group.removeGroupManagers, 'gu', addManager, { notFor: ['lin'] }),
    trial(group.quitGroup, 'lin', { id: groupId }),
    trial(group.deleteGroup, 'gu', { id: groupId }, { notFor: ['lin'] }),

    trial(message.sendGroupMessage, 'lin', { ...text, groupId: demo.contracts.purchase.groupId }, { notFor: ['wang'] }),
    trial(message.sendPrivateMessage, 'gu', { ...text, recvId: zhou.id }),
    trial(message.recallGroupMessage, 'lin', () => ({ id: postMessage(api, { ...text, sendId: lin.id, groupId }).id }), { notFor: ['gu'] }),
    trial(message.recallPrivateMessage, 'lin', () => ({ id: postMessage(api, { ...text, sendId: lin.id, recvId: gu.id }).id }), { notFor: ['gu'] }),
    trial(message.getGroupHistory, 'lin', { ...newest, groupId: safety.groupId }, { notFor: ['wang'] }),
    trial(message.getPrivateHistory, 'gu', { ...newest, friendId: zhou.id }, { notFor: ['lin'] }),
    trial(message.markGroupsRead, 'lin', { groupIds: [groupId] }),
    trial(message.markPrivateChatRead, 'gu', { friendId: zhou.id }),

    trial(friend.deleteFriend, 'gu', { id: zhou.id }),
    trial(friend.setFriendRemark, 'gu', { friendId: zhou.id, remarkNickName: '小周' }),
    trial(friend.approveRequest, 'gu', request, { notFor: ['chen'] }),
    trial(friend.rejectRequest, 'gu', request, { notFor: ['chen'] }),
    trial(friend.blockRequest, 'gu', request, { notFor: ['chen'] }),
    trial(friend.unblockRequest, 'gu', blockRequest, { notFor: ['chen'] }),
  ]
}
