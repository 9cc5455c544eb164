import { DiscussStatus } from '@/api/discussion'
import { showToast } from '@/platform/feedback'
import { onShow } from '@/platform/navigation'
import type { ChannelData } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { leavePage } from './leavePage'

/** The `status` that the members page gives a channel whose discussion it has ended. */
export const ENDED_CHANNEL = 69

/** An entry of a space's channel list carries the discussion's state as `status`, the other ways into the chat as `discussStatus`. */
export function hasDiscussionEnded({ status, discussStatus }: ChannelData): boolean {
  return status ? status === ENDED_CHANNEL || status === DiscussStatus.ENDED : Number(discussStatus) === DiscussStatus.ENDED
}

/** `id` is the channel's. */
export interface DiscussionChannel extends ChannelData { id: number, groupId: number, discussionId: number }

/** The discussion whose chat has opened this page. A page that was opened by its address has none, and is left. */
export function useCurrentDiscussion(): DiscussionChannel | undefined {
  const channel = chatStore.currentChannelData
  if (channel.id && channel.groupId && channel.discussionId) return channel as DiscussionChannel
  onShow(() => {
    showToast('请先进入议事频道')
    leavePage()
  })
}
