import type { Ref } from 'vue'
import { ChannelType } from '@/api/channel'
import { getContractBaseInfo, type ContractBaseInfo } from '@/api/contract'
import { answerConfirmation, ConfirmStep, getAmendmentVote, startConfirmation, toAmendCard, type ConfirmType, type ConfirmVote } from '@/api/contractSigning'
import type { Discussion } from '@/api/discussion'
import type { ChatMessage } from '@/api/im'
import type { BusinessTalk } from '@/api/talk'
import type { Id } from '@/common/call'
import { ifUnanswered } from '@/common/catchingUp'
import { enums, MESSAGE_TYPE } from '@/common/enums'
import { isSame } from '@/common/isSame'
import { getUserId } from '@/common/login'
import { isUnanswered } from '@/common/request'
import { sendEvent } from '@/platform/events'
import { showToast } from '@/platform/feedback'
import { openPage, whileHere } from '@/platform/navigation'
import { removeStorage } from '@/platform/storage'
import type { Chat } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { contractStore } from '@/store/contractStore'
import { fileSentMessage, sendGroupCard } from '@/store/groupCard'
import { industryStore, type TalkChat } from '@/store/industryStore'
import { sendMessage } from '@/store/sending'

/** Opens the chats of channels, contracts and business talks. */

/** An entry of a space's channel list. */
export interface ChannelListItem { id: number, groupId: number, groupName: string, conId?: Id, type: number, status?: number, subType?: Id }
/** The channel of a space's governors. */
export interface ManagerChannel { id: number, groupId: number, channelName: string, type: number, subType?: Id }
export interface ProjectContractChannel { id: number, groupId: number, contName: string, channelId: number }
/** A talk about a position in a project. */
export interface ConsultingTalk { groupId: number, groupName: string, sendMessage?: boolean }

const { DISCUSS, CONTRACTCHANNEL, SPACECHANNEL, CIRCLE, TRADE_CHANCE } = enums.IM_SENCE
const { PROJECT_CONTRACT, ENTERPRISE_POSITION_CONTRACT, ORGANIZATIONAL_CONTRACT, ORGANIZATIONAL_POSITION_CONTRACT } = enums.CONTRACT_TYPE
const sceneStatus = enums.CONTRACT_STATUS.ING

/** Creates the group's chat if it is missing, and returns its index, which never changes. */
function openGroupChat(groupId: Id, showName: string, headImage?: string): number {
  const chat = { type: 'GROUP', targetId: groupId, showName, headImage } as const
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
  const { scene, contractType } = channelTypes[type] ?? { scene: DISCUSS }
  chatStore.setCurrentChannelData({ ...item })
  contractStore.setCurrentContractId(conId ?? '')
  if (contractType) contractStore.setCurrentContractType(contractType)
  const chatIdx = openGroupChat(groupId, groupName)
  const discussStatus = type === ChannelType.DISCUSSION ? status : 0
  return openPage('pages/chat/chat-box', { chatIdx, scene, sceneStatus, discussStatus, subType, id: conId, channelId: id })
}

/** Opens a discussion's chat. The current channel takes the channel's id, so the discussion's own goes under `discussionId`. */
export function toChatBox(discussion: Discussion, channelName: string) {
  const { id: discussionId, groupId, channelId, discussStatus } = discussion
  const chatIdx = openGroupChat(groupId, channelName)
  chatStore.setCurrentChannelData({ ...discussion, discussionId, channelName, id: channelId })
  return openPage('pages/chat/chat-box', { chatIdx, scene: DISCUSS, discussStatus, channelId, fromPage: 'discussionTool' })
}

/** Opens a space's channel after a card was posted there. */
export function goCommonChannle(message: ChatMessage, channel: Ref<{ channelInfoResp: Omit<ManagerChannel, 'type'> }>) {
  const { id, groupId, channelName, subType } = channel.value.channelInfoResp
  const chatIdx = openGroupChat(groupId, channelName)
  fileSentMessage(message)
  sendEvent('IM_INSERT_CARD_GROUP', message)
  chatStore.moveTop(chatIdx)
  return openPage('pages/chat/chat-box', { chatIdx, scene: SPACECHANNEL, sceneStatus, contractType: '', discussStatus: 0, subType, channelId: id })
}

export function goManagersChannle(channel: ManagerChannel) {
  const { id, groupId, channelName, type, subType } = channel
  chatStore.setCurrentChannelData({ ...channel })
  contractStore.setCurrentContractId(id)
  const chatIdx = openGroupChat(groupId, channelName)
  return openPage('pages/chat/chat-box', { chatIdx, scene: type === ChannelType.SPACE ? SPACECHANNEL : DISCUSS, subType, channelId: id })
}

/** The reasons why a user can't enter a contract, in the order in which they are checked. */
const obstacles = {
  isUserInContract: '未在频道中，无法进入',
  isContractExists: '当前频道已解散，无法进入',
  allowEnterContract: '暂无权限进入',
} as const

export async function enterChannel(contractId: Id): Promise<void> {
  const contract = await whileHere(getContractBaseInfo({ id: contractId })).catch((error) => {
    // Left behind, the mark would switch the current space when any other contract is opened next.
    removeStorage('goContractState')
    throw error
  })
  const obstacle = (Object.keys(obstacles) as (keyof typeof obstacles)[]).find(flag => contract[flag] === 'N')
  if (obstacle) {
    removeStorage('goContractState')
    return showToast(obstacles[obstacle])
  }
  const { id, groupId, groupName, sts, contType, channelId } = contract as Required<ContractBaseInfo>
  contractStore.setCurrentContractId(id)
  const chatIdx = openGroupChat(groupId, groupName)
  await openPage('pages/chat/chat-box', { chatIdx, scene: CONTRACTCHANNEL, sceneStatus: sts, contractType: contType, id, channelId })
}

export function goProContractChannle(item: ProjectContractChannel) {
  const { id, groupId, contName, channelId } = item
  chatStore.setCurrentChannelData({ ...item })
  contractStore.setCurrentContractId(id)
  contractStore.setCurrentContractType(PROJECT_CONTRACT)
  const chatIdx = openGroupChat(groupId, contName)
  return openPage('pages/chat/chat-box', { chatIdx, scene: CONTRACTCHANNEL, id, channelId })
}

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

export function goConsultingChatIm({ id, groupId, contName, channelId }: ProjectContractChannel) {
  const contractType = PROJECT_CONTRACT
  contractStore.setCurrentContractId(id)
  contractStore.setCurrentContractType(contractType)
  const chatIdx = openGroupChat(groupId, contName)
  return openPage('pages/chat/chat-box', { chatIdx, scene: CONTRACTCHANNEL, sceneStatus, contractType, id, channelId, fromPage: 'trading_opportunity' })
}

/** Sends the opening greeting in the background; the page doesn't wait for it. */
function greet(groupId: number, subject: string) {
  const content = `你好，我对这个${subject}有兴趣，希望进一步沟通，如方便能否聊聊？`
  void sendMessage({ type: 'GROUP', targetId: groupId }, { type: MESSAGE_TYPE.TEXT, content })
}

export function goBizChat(talk: BusinessTalk) {
  const { id, name, bizType } = talk
  const chatIdx = openGroupChat(id, name)
  if (talk.sendMessage && bizType !== CIRCLE) greet(id, bizType === TRADE_CHANCE ? '交易机会' : '项目')
  industryStore.setProTalkData(talk)
  return openPage('pages/chat/chat-box-biz', { chatIdx, scene: bizType, bizType })
}

export function goConsultingChat(talk: ConsultingTalk) {
  const { groupId, groupName } = talk
  const chatIdx = openGroupChat(groupId, groupName)
  if (talk.sendMessage) greet(groupId, '项目岗位')
  industryStore.setProTalkData(talk)
  return openPage('pages/chat/chat-box-consulting', { chatIdx, scene: TRADE_CHANCE, proInvateType: 2, isFirstChat: 1 })
}

/** The business talks that have a chat, in the order of the chats. `proInvateType` is 1 for the publisher's view and 2 for the responder's. */
export function getObjectUnion(list: BusinessTalk[], chats: Chat[], proInvateType?: number): TalkChat[] {
  const talks = new Map(list.map(talk => [String(talk.id), talk]))
  return chats.flatMap((chat) => {
    const talk = talks.get(String(chat.targetId))
    if (!talk) return []
    const { type, targetId, lastSendTime, messages, sendNickName, lastContent, isDnd, unreadCount, atMe, atAll } = chat
    const showImg = proInvateType === 1 ? talk.inviteHeaderImg : proInvateType === 2 ? talk.replyHeaderImg : (talk as TalkChat).showImg
    return Object.assign(talk, {
      type,
      targetId,
      lastSendTime: Number(lastSendTime),
      messages,
      sendNickName,
      lastContent,
      isDnd,
      unreadCount,
      atMe,
      atAll,
      proInvateType,
      showImg,
    })
  })
}

/** Merges each entry with the fields of its chat. */
export function matchChatData<Item extends { id: Id }>(chats: Chat[], list: Item[]): (Item & Partial<Chat>)[] {
  return list.map((item) => {
    const chat = chats.find(({ targetId }) => isSame(targetId, item.id))
    return chat ? { ...item, ...chat } : item
  })
}

/* Changing a signed contract: both parties are asked, and a card in their chat shows how it stands. */

/** The contracts in whose amendment the user may have taken a step that no card tells yet. */
const untoldSteps = new Set<string>()

/**
 * The other party learns of a step only by its card, and the back end refuses a step that is sent twice.
 * So after a lost answer, or a failure before the card, the vote is asked whether it holds the step already.
 * `send` resolves with whether the step has counted.
 */
async function takeAmendmentStep(groupId: number, send: () => Promise<unknown>, isTaken: (vote: ConfirmVote) => boolean): Promise<void> {
  const id = contractStore.currentContractId
  const key = `${getUserId()} ${id}`
  const findTaken = () => getAmendmentVote.quietly({ id }).then(vote => isTaken(vote) ? vote : undefined, () => undefined)

  let vote = untoldSteps.has(key) ? await findTaken() : undefined
  try {
    if (!vote && !await send()) return
    untoldSteps.add(key)
  }
  catch (reason) {
    if (!isUnanswered(reason)) throw reason
    untoldSteps.add(key)
    vote = await findTaken()
    if (!vote) throw reason
  }
  vote ??= await getAmendmentVote({ id })
  untoldSteps.delete(key)
  await sendGroupCard({ groupId, type: MESSAGE_TYPE.MSG_CARD_CONTRACT_AMEND, content: JSON.stringify(toAmendCard(id, vote)) })
}

export function admendConstract(groupId: number, confirmType: ConfirmType = 'REDIT_CONFIRM'): Promise<void> {
  const contractId = contractStore.currentContractId
  const send = () => startConfirmation({ contractId, confirmType }).then(() => true)
  return takeAmendmentStep(groupId, send, ({ sts, confirmMeInfo }) => sts === 'PROCESSING' && confirmMeInfo?.sts === 'APPROVED')
}

export function handleVoteContract(vote: { confirmPartyId: Id, sts: 'APPROVED' | 'FAILED' }, groupId: number): Promise<void> {
  const tellOthers = () => contractStore.sendContractMessage('startConfirm', 'global', { type: ConfirmStep.REFRESH })
  async function send() {
    const isCounted = await answerConfirmation(vote).catch(ifUnanswered(tellOthers))
    tellOthers()
    return isCounted
  }
  return takeAmendmentStep(groupId, send, ({ confirmMeInfo }) => confirmMeInfo?.sts === vote.sts)
}
