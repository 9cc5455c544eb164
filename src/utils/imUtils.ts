/*
 * Turns entries from lists, cards and contracts into an open chat page. An opener makes sure that
 * the group has a chat, then passes the chat's index and scene in the page's link. Where the page
 * needs more context, the opener puts the current channel, contract or talk into a store before it
 * opens the page. Only enterChannel asks the back end for the contract first and may refuse to
 * open anything.
 */
import type { Ref } from 'vue'
import { ChannelType, type ManagerChannel } from '@/api/channel'
import { getContractBaseInfo, type ContractBaseInfo } from '@/api/contract'
import type { Discussion } from '@/api/discussion'
import type { ChatMessage } from '@/api/im'
import type { BusinessTalk } from '@/api/talk'
import type { Id } from '@/common/call'
import { enums, MESSAGE_TYPE } from '@/common/enums'
import { sendEvent } from '@/platform/events'
import { showToast } from '@/platform/feedback'
import { openPage, whileHere } from '@/platform/navigation'
import { removeStorage } from '@/platform/storage'
import { chatStore } from '@/store/chatStore'
import { contractStore } from '@/store/contractStore'
import { fileSentMessage } from '@/store/groupCard'
import { industryStore } from '@/store/industryStore'
import { sendMessage } from '@/store/sending'

/** Opens the chats of channels, contracts and business talks. */

/** An entry of a space's channel list. */
export interface ChannelListItem { id: number, groupId: number, groupName: string, conId?: Id, type: number, status?: number, subType?: Id }
/**
 * `id` is the contract's id and `channelId` the channel's, whereas in a channel list item `id` is
 * the channel's own.
 */
export interface ProjectContractChannel { id: number, groupId: number, contName: string, channelId: number }
/** A talk about a position in a project. */
export interface ConsultingTalk { groupId: number, groupName: string, sendMessage?: boolean }

const { DISCUSS, CONTRACTCHANNEL, SPACECHANNEL, CIRCLE, TRADE_CHANCE } = enums.IM_SENCE
const { PROJECT_CONTRACT, ENTERPRISE_POSITION_CONTRACT, ORGANIZATIONAL_CONTRACT, ORGANIZATIONAL_POSITION_CONTRACT } = enums.CONTRACT_TYPE
/**
 * The status passed on where the channel brings none of its own.
 */
const sceneStatus = enums.CONTRACT_STATUS.ING

/** Creates the group's chat if it is missing, and returns its index, which never changes. */
function openGroupChat(groupId: Id, showName: string, headImage?: string): number {
  const chat = { type: 'GROUP', targetId: groupId, showName, headImage } as const
  // Must come before the lookup, which would otherwise miss a group without a chat.
  chatStore.openChat(chat)
  return chatStore.findChatIdx(chat)
}

/** Any other channel is a discussion. */
const channelTypes: Record<number, { scene: number, contractType?: string }> = {
  [ChannelType.SPACE]: { scene: SPACECHANNEL },
  [ChannelType.PROJECT_CONTRACT]: { scene: CONTRACTCHANNEL, contractType: PROJECT_CONTRACT },
  [ChannelType.ENTERPRISE_POSITION]: { scene: CONTRACTCHANNEL, contractType: ENTERPRISE_POSITION_CONTRACT },
  [ChannelType.ORGANISATION_CONTRACT]: { scene: CONTRACTCHANNEL, contractType: ORGANIZATIONAL_CONTRACT },
  [ChannelType.ORGANISATION_POSITION]: { scene: CONTRACTCHANNEL, contractType: ORGANIZATIONAL_POSITION_CONTRACT },
}

export function channleListToIM(item: ChannelListItem) {
  const { id, groupId, groupName, conId, type, status, subType } = item
  // A type without an entry, such as a discussion's, gets the discussion scene and no contract
  // type.
  const { scene, contractType } = channelTypes[type] ?? { scene: DISCUSS }
  chatStore.setCurrentChannelData({ ...item })
  // For a channel without a contract, the empty id replaces that of a contract opened earlier.
  contractStore.setCurrentContractId(conId ?? '')
  if (contractType) contractStore.setCurrentContractType(contractType)
  const chatIdx = openGroupChat(groupId, groupName)
  // Only a discussion's status counts here. A project contract channel with status 3 passes 0, a
  // discussion with status 3 passes 3.
  const discussStatus = type === ChannelType.DISCUSSION ? status : 0
  return openPage('pages/chat/chat-box', { chatIdx, scene, sceneStatus, discussStatus, subType, id: conId, channelId: id })
}

/** Opens a discussion's chat. The current channel takes the channel's id, so the discussion's own goes under `discussionId`. */
export function toChatBox(discussion: Discussion, channelName: string) {
  const { id: discussionId, groupId, channelId, discussStatus } = discussion
  const chatIdx = openGroupChat(groupId, channelName)
  // The keys after the spread win, so their order matters. A discussion with id 4 and channelId 5
  // is stored with id 5 and discussionId 4.
  chatStore.setCurrentChannelData({ ...discussion, discussionId, channelName, id: channelId })
  return openPage('pages/chat/chat-box', { chatIdx, scene: DISCUSS, discussStatus, channelId, fromPage: 'discussionTool' })
}

/** Opens a space's channel after a card was posted there. */
export function goCommonChannle(message: ChatMessage, channel: Ref<{ channelInfoResp: Omit<ManagerChannel, 'type'> }>) {
  const { id, groupId, channelName, subType } = channel.value.channelInfoResp
  const chatIdx = openGroupChat(groupId, channelName)
  // The chat has to exist by now, so that the card finds one to go into.
  fileSentMessage(message)
  sendEvent('IM_INSERT_CARD_GROUP', message)
  // Moving the chat up leaves its index unchanged, so `chatIdx` still fits the link below.
  chatStore.moveTop(chatIdx)
  return openPage('pages/chat/chat-box', { chatIdx, scene: SPACECHANNEL, sceneStatus, contractType: '', discussStatus: 0, subType, channelId: id })
}

export function goManagersChannle(channel: ManagerChannel) {
  const { id, groupId, channelName, type, subType } = channel
  chatStore.setCurrentChannelData({ ...channel })
  contractStore.setCurrentContractId(id)
  const chatIdx = openGroupChat(groupId, channelName)
  // Type 0 is the space's own channel and opens in its scene. A channel of another type, such as
  // 2, opens as a discussion.
  return openPage('pages/chat/chat-box', { chatIdx, scene: type === ChannelType.SPACE ? SPACECHANNEL : DISCUSS, subType, channelId: id })
}

/** The reasons why a user can't enter a contract, in the order in which they are checked. */
const obstacles = {
  isUserInContract: '未在频道中，无法进入',
  isContractExists: '当前频道已解散，无法进入',
  allowEnterContract: '暂无权限进入',
} as const

/**
 * Enters a contract's channel after reading its current state. The `goContractState` mark outlives
 * this call only if no obstacle is found and the contract could be read.
 */
export async function enterChannel(contractId: Id, tab?: number): Promise<void> {
  const contract = await whileHere(getContractBaseInfo({ id: contractId })).catch((error) => {
    // Left behind, the mark would switch the current space when any other contract is opened next.
    removeStorage('goContractState')
    // Thrown again so that the caller learns of the failure and nothing below runs.
    throw error
  })
  // Object.keys returns these names in the order in which they are written, so the first obstacle
  // wins: with the second and third flags at N, the user reads that the channel is dissolved. Only
  // an explicit N blocks; a missing flag doesn't.
  const obstacle = (Object.keys(obstacles) as (keyof typeof obstacles)[]).find(flag => contract[flag] === 'N')
  if (obstacle) {
    removeStorage('goContractState')
    return showToast(obstacles[obstacle])
  }
  // The cast only satisfies the compiler. It doesn't check at run time that the fields are there.
  const { id, groupId, groupName, sts, contType, channelId } = contract as Required<ContractBaseInfo>
  contractStore.setCurrentContractId(id)
  const chatIdx = openGroupChat(groupId, groupName)
  // The scene's status and contract type come from the contract just read, not from the store.
  await openPage('pages/chat/chat-box', { chatIdx, scene: CONTRACTCHANNEL, sceneStatus: sts, contractType: contType, id, channelId, tab })
}

/**
 * Opens a project contract's channel with neither status nor contract type in the link; the type
 * goes into the store alone.
 */
export function goProContractChannle(item: ProjectContractChannel) {
  const { id, groupId, contName, channelId } = item
  chatStore.setCurrentChannelData({ ...item })
  contractStore.setCurrentContractId(id)
  contractStore.setCurrentContractType(PROJECT_CONTRACT)
  const chatIdx = openGroupChat(groupId, contName)
  return openPage('pages/chat/chat-box', { chatIdx, scene: CONTRACTCHANNEL, id, channelId })
}

/**
 * With `mode` set to 'new', the link carries the editing status whatever `sts` says: a channel in
 * SIGNING opens as EDITING. Otherwise `sts` is passed on as it is.
 */
export function goEnvChannle(channel: { groupId: number, channelName: string, headImage?: string, sts?: string }, contractId: Id, mode?: string) {
  const { groupId, channelName, headImage, sts } = channel
  const contractType = ENTERPRISE_POSITION_CONTRACT
  contractStore.setCurrentContractId(contractId)
  contractStore.setCurrentContractType(contractType)
  const chatIdx = openGroupChat(groupId, channelName, headImage)
  return openPage('pages/chat/chat-box', {
    chatIdx,
    scene: CONTRACTCHANNEL,
    sceneStatus: mode === 'new' ? sceneStatus : sts,
    contractType,
    id: contractId,
  })
}

/**
 * Unlike goProContractChannle, this leaves the current channel data alone, and its link names the
 * status, the contract type and the page of origin.
 */
export function goConsultingChatIm({ id, groupId, contName, channelId }: ProjectContractChannel) {
  const contractType = PROJECT_CONTRACT
  contractStore.setCurrentContractId(id)
  contractStore.setCurrentContractType(contractType)
  const chatIdx = openGroupChat(groupId, contName)
  return openPage('pages/chat/chat-box', { chatIdx, scene: CONTRACTCHANNEL, sceneStatus, contractType, id, channelId, fromPage: 'trading_opportunity' })
}

/** Sends the opening greeting in the background; the page doesn't wait for it. */
function greet(groupId: number, subject: string) {
  // The subject completes the sentence: 项目 gives 我对这个项目有兴趣.
  const content = `你好，我对这个${subject}有兴趣，希望进一步沟通，如方便能否聊聊？`
  void sendMessage({ type: 'GROUP', targetId: groupId }, { type: MESSAGE_TYPE.TEXT, content })
}

/**
 * The talk's id is also the id of its group, so it serves as the chat's target.
 */
export function goBizChat(talk: BusinessTalk) {
  const { id, name, bizType } = talk
  const chatIdx = openGroupChat(id, name)
  // A circle gets no greeting even if one is asked for. Of the other kinds, 3000 is greeted as
  // 交易机会 and 2000 as 项目.
  if (talk.sendMessage && bizType !== CIRCLE) greet(id, bizType === TRADE_CHANCE ? '交易机会' : '项目')
  industryStore.setProTalkData(talk)
  // The kind of talk doubles as the scene, so a circle's link carries 1000 for both.
  return openPage('pages/chat/chat-box-biz', { chatIdx, scene: bizType, bizType })
}

export function goConsultingChat(talk: ConsultingTalk) {
  const { groupId, groupName } = talk
  const chatIdx = openGroupChat(groupId, groupName)
  // Sent only if the talk asks for it, while `isFirstChat` is 1 in either case.
  if (talk.sendMessage) greet(groupId, '项目岗位')
  // Stored before the page opens, so that the talk is in place when the page starts.
  industryStore.setProTalkData(talk)
  return openPage('pages/chat/chat-box-consulting', { chatIdx, scene: TRADE_CHANCE, proInvateType: 2, isFirstChat: 1 })
}
