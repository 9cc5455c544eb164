import type { Ref } from 'vue'
import type { ManagerChannel } from '@/api/channel'
import type { ChatMessage } from '@/api/im'
import { TalkSide, type BusinessTalk } from '@/api/talk'
import type { Id } from '@/common/call'
import { enums } from '@/common/enums'
import { openPage } from '@/platform/navigation'
import { toKey } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { industryStore } from '@/store/industryStore'
import { greet, openChannel, openTalk, openWithCard } from './openChat'

/** The published service `$imUtils`. Its names are fixed; the app itself calls what they stand for. */

export { getObjectUnion, matchChatData } from '@/store/talkChats'
export { askToAmend as admendConstract, handleVoteContract } from './contractAmendment'
export { enterChannel } from './openChat'

/** An entry of a space's channel list. */
export interface ChannelListItem { id: number, groupId: number, groupName: string, conId?: Id, type: number, status?: number, subType?: Id }
export interface ProjectContractChannel { id: number, groupId: number, contName: string, channelId: number }
/** A talk about a position in a project. */
export interface ConsultingTalk { groupId: number, groupName: string, sendMessage?: boolean }

const { PROJECT_CONTRACT, ENTERPRISE_POSITION_CONTRACT } = enums.CONTRACT_TYPE

export const channleListToIM = ({ groupName: channelName, ...item }: ChannelListItem) => openChannel({ ...item, channelName })
export const goManagersChannle = (channel: ManagerChannel) => openChannel(channel)
export const goCommonChannle = (message: ChatMessage, channel: Ref<{ channelInfoResp: Omit<ManagerChannel, 'type'> }>) =>
  openWithCard(message, channel.value.channelInfoResp)

export const goProContractChannle = ({ id: conId, groupId, contName: channelName, channelId: id }: ProjectContractChannel) =>
  openChannel({ id, groupId, channelName, conId, contractType: PROJECT_CONTRACT })
export const goConsultingChatIm = goProContractChannle
export const goEnvChannle = ({ groupId, channelName }: { groupId: number, channelName: string }, conId: Id) =>
  openChannel({ groupId, channelName, conId, contractType: ENTERPRISE_POSITION_CONTRACT })

export function goBizChat(talk: BusinessTalk) {
  industryStore.setProTalkData(talk)
  return openTalk(talk)
}

export function goConsultingChat(talk: ConsultingTalk) {
  const chat = { type: 'GROUP', targetId: talk.groupId, showName: talk.groupName } as const
  industryStore.setProTalkData(talk)
  chatStore.showInLists(chat)
  if (talk.sendMessage) greet(talk.groupId, '项目岗位')
  return openPage('pages/chat/chat-box-consulting', { ...toKey(chat), proInvateType: TalkSide.RESPONDER })
}
