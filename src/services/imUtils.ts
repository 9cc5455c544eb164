/*
 * Reshapes the records that pages hold about channels, contracts and talks into the arguments of
 * the functions in `openChat`, which do the opening. The channel functions only rename fields and
 * add a contract type where the record has none. The two talk functions first put the talk into
 * `industryStore`, so that it is there when the page opens.
 */
import type { Ref } from 'vue'
import type { ManagerChannel } from '@/api/channel'
import type { ChatMessage } from '@/api/message'
import { TalkSide, type BusinessTalk } from '@/api/talk'
import type { Id } from '@/common/call'
import { openPage } from '@/platform/navigation'
import { toKey } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { industryStore } from '@/store/industryStore'
import { greet, openChannel, openTalk, openWithCard } from '@/utils/openChat'

/** The published service `$imUtils`. Its names are fixed; the app itself calls what they stand for. */

export { addChatData as matchChatData, joinTalksWithChats as getObjectUnion } from '@/store/talkChats'
export { answerAmendment as handleVoteContract, askToAmend as admendConstract } from '@/utils/contractAmendment'
export { enterChannel } from '@/utils/openChat'

/** An entry of a space's channel list. */
export interface ChannelListItem { id: number, groupId: number, groupName: string, conId?: Id, type: number, status?: number, subType?: Id }
export interface ProjectContractChannel { id: number, groupId: number, contName: string, channelId: number }
/** A talk about a position in a project. */
export interface ConsultingTalk { groupId: number, groupName: string, sendMessage?: boolean }

export const channleListToIM = ({ groupName: channelName, ...item }: ChannelListItem) => openChannel({ ...item, channelName })
export const goManagersChannle = (channel: ManagerChannel) => openChannel(channel)
export const goCommonChannle = (message: ChatMessage, channel: Ref<{ channelInfoResp: Omit<ManagerChannel, 'type'> }>) =>
  openWithCard(message, channel.value.channelInfoResp)

/**
 * The record's own id is the contract's, so the ids change places: `{ id: 9, channelId: 5 }`
 * becomes `{ id: 5, conId: 9 }`.
 */
export const goProContractChannle = ({ id: conId, groupId, contName: channelName, channelId: id }: ProjectContractChannel) =>
  openChannel({ id, groupId, channelName, conId, contractType: 'CONT_PRO' })
export const goConsultingChatIm = goProContractChannle
export const goEnvChannle = ({ groupId, channelName }: { groupId: number, channelName: string }, conId: Id) =>
  openChannel({ groupId, channelName, conId, contractType: 'CONT_ENT_JOB' })

export function goBizChat(talk: BusinessTalk) {
  industryStore.setProTalkData(talk)
  return openTalk(talk)
}

export function goConsultingChat(talk: ConsultingTalk) {
  const chat = { type: 'GROUP', targetId: talk.groupId, showName: talk.groupName } as const
  industryStore.setProTalkData(talk)
  chatStore.showInLists(chat)
  // Not awaited, so the page opens without waiting for the message. Without `sendMessage` nothing
  // is sent.
  if (talk.sendMessage) greet(talk.groupId, '项目岗位')
  // `toKey` keeps the name out of the link, which carries only the chat's type and id.
  return openPage('pages/chat/chat-box-consulting', { ...toKey(chat), proInvateType: TalkSide.RESPONDER })
}
