import { getContractBaseInfo, type ContractBaseInfo } from '@/api/contract'
import type { Discussion } from '@/api/discussion'
import { type ChatMessage, MessageType } from '@/api/message'
import { TalkSide, TalkType, type BusinessTalk } from '@/api/talk'
import type { Id } from '@/common/call'
import { sendEvent } from '@/platform/events'
import { showToast } from '@/platform/feedback'
import { openPage, whileHere } from '@/platform/navigation'
import { ChatScene, toKey, type ChannelData, type ChatInfo } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { fileSentMessage } from '@/store/groupCard'
import { groupStore } from '@/store/groupStore'
import { sendToChat } from '@/store/sending'

/** What the people of a group work on together. The group's own record tells it; where a back end leaves it out, the chat's last opener has. */
export const findChannel = ({ type, targetId, channelData }: ChatInfo & { channelData?: ChannelData }): ChannelData =>
  type === 'GROUP' ? { ...channelData, ...groupStore.findGroup(targetId)?.channel } : {}

/** How the chat page shows a chat. */
export function findScene(chat: ChatInfo): ChatScene {
  if (chat.type === 'PRIVATE') return ChatScene.PRIVATE
  const { conId, discussionId, type } = findChannel(chat)
  if (conId) return ChatScene.CONTRACT
  return discussionId || type ? ChatScene.DISCUSSION : ChatScene.SPACE
}

/** How the chat of a contract opens. */
export interface ContractOpening {
  /** The view that shows first, of `ContractTab`. */
  tab?: number
  /** The user comes from outside the contract's space, so the space of his own party becomes the current one. */
  isFromOutside?: 1
}

/**
 * The way into every chat. It creates the chat if it is missing; what kind of chat it is, the page finds in the records of the chat and its group.
 * Callers from the chat's own space or contract tell its `channel`. The others are lists that belong to no space.
 */
export function openChat(chat: ChatInfo, channel?: ChannelData, opening?: ContractOpening) {
  chatStore.showInLists(chat)
  const known = channel ?? findChannel(chat)
  const isFromOutside = !channel && known.conId ? 1 : undefined
  // The chat keeps it, since at a start of the app the chats are there before the groups.
  if (chat.type === 'GROUP') chatStore.setCurrentChannelData({ ...known, groupId: Number(chat.targetId) })
  return openPage('pages/chat/chat-box', { ...toKey(chat), isFromOutside, ...opening })
}

export const openChannel = (channel: ChannelData & { groupId: number, channelName: string }, opening?: ContractOpening) =>
  openChat({ type: 'GROUP', targetId: channel.groupId, showName: channel.channelName }, channel, opening)

export const openDiscussion = ({ id: discussionId, groupId, channelId: id, discussStatus, groupName }: Discussion, channelName = groupName) =>
  openChannel({ id, groupId, channelName, discussionId, discussStatus })

/** Opens a channel into which the user has just posted a card. */
export function openWithCard(message: ChatMessage, channel: Parameters<typeof openChannel>[0]) {
  const opening = openChannel(channel)
  fileSentMessage(message)
  chatStore.putFirst({ type: 'GROUP', targetId: channel.groupId })
  sendEvent('IM_INSERT_CARD_GROUP', message)
  return opening
}

/** The reasons why a user can't enter a contract, in the order in which they are checked. */
const obstacles = {
  isUserInContract: '未在频道中，无法进入',
  isContractExists: '当前频道已解散，无法进入',
  allowEnterContract: '暂无权限进入',
} as const

/** Opens a contract's chat by the contract's id alone, unless the user has thought better of it by then. */
export async function enterChannel(contractId: Id, opening?: ContractOpening, isWanted = () => true): Promise<void> {
  const contract = await whileHere(getContractBaseInfo({ id: contractId }))
  if (!isWanted()) return
  const obstacle = (Object.keys(obstacles) as (keyof typeof obstacles)[]).find(flag => contract[flag] === 'N')
  if (obstacle) return showToast(obstacles[obstacle])
  const { id: conId, groupId, groupName: channelName, contType: contractType, channelId: id } = contract as Required<ContractBaseInfo>
  await openChannel({ id, groupId, channelName, conId, contractType }, opening)
}

/** A new business talk begins with a greeting. The page doesn't wait for it. */
export function greet(groupId: number, subject: string): void {
  const content = `你好，我对这个${subject}有兴趣，希望进一步沟通，如方便能否聊聊？`
  void sendToChat({ type: 'GROUP', targetId: groupId }, { type: MessageType.TEXT, content })
}

/** Opens a talk about a circle, a project lead or a trading opportunity. These groups have no channel, but a page of their own. */
export function openTalk({ id, name, bizType, sendMessage: isNew }: BusinessTalk) {
  const chat = { type: 'GROUP', targetId: id, showName: name } as const
  chatStore.showInLists(chat)
  if (isNew && bizType !== TalkType.CIRCLE) greet(id, bizType === TalkType.TRADE_CHANCE ? '交易机会' : '项目')
  return openPage('pages/chat/chat-box-biz', { ...toKey(chat), proInvateType: isNew ? TalkSide.RESPONDER : TalkSide.PUBLISHER })
}
