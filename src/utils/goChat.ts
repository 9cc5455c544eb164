import type { GroupChannel } from '@/api/group'
import { enums } from '@/common/enums'
import { openPage, readLink } from '@/platform/navigation'
import { setStorage } from '@/platform/storage'
import type { Chat } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { groupStore } from '@/store/groupStore'

const { PRIVATE, CONTRACTCHANNEL, DISCUSS, SPACECHANNEL } = enums.IM_SENCE

/** Opens a chat in the scene that it belongs to. */
export function goChat(chat: Chat) {
  const chatIdx = chatStore.findChatIdx(chat)
  if (chat.type === 'PRIVATE') return openPage('pages/chat/chat-box', { scene: PRIVATE, chatIdx })
  const channel = groupStore.findGroup(chat.targetId)?.channel
  return channel ? goChannel(chat, chatIdx, channel) : goAgain(chat, chatIdx)
}

function sceneOf({ conId, discussionId }: GroupChannel) {
  if (conId) return CONTRACTCHANNEL
  return discussionId ? DISCUSS : SPACECHANNEL
}

function goChannel({ targetId, showName }: Chat, chatIdx: number, channel: GroupChannel) {
  const { id: channelId, subType, conId, contractType, discussStatus } = channel
  chatStore.setCurrentChannelData({ ...channel, groupId: Number(targetId), channelName: showName })
  // The list of chats belongs to no space, so the contract makes the space of the user's party the current one.
  if (conId) setStorage('goContractState', 1)
  return openPage('pages/chat/chat-box', { chatIdx, scene: sceneOf(channel), contractType, discussStatus, subType, id: conId, channelId })
}

/** Reopens a chat with its remembered link, or else as the channel of a space. */
function goAgain({ link, channelData }: Chat, chatIdx: number) {
  if (channelData) chatStore.setCurrentChannelData(channelData)
  // The chat's place in the list may have changed since the link was kept.
  return openPage('pages/chat/chat-box', { scene: SPACECHANNEL, ...readLink(link ?? '')?.query, chatIdx })
}
