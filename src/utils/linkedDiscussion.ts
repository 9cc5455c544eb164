import { DiscussStatus } from '@/api/discussion'
import type { Id } from '@/common/call'
import { showToast } from '@/platform/feedback'
import { onShow, usePage } from '@/platform/navigation'
import type { ChannelData } from '@/store/chat'
import { leavePage } from './leavePage'

/** The `status` that the members page gives a channel whose discussion it has ended. */
export const ENDED_CHANNEL = 69

/** An entry of a space's channel list carries the discussion's state as `status`, the other ways into the chat as `discussStatus`. */
export function hasDiscussionEnded({ status, discussStatus }: ChannelData): boolean {
  return status ? status === ENDED_CHANNEL || status === DiscussStatus.ENDED : Number(discussStatus) === DiscussStatus.ENDED
}

/** What the link to a page of a discussion names: its channel, the group of that channel, and the discussion itself. */
export interface DiscussionPlace { channelId: Id, groupId: Id, discussionId: Id }

/** The discussion that the page's link names. A page whose link names none is left. */
export function useLinkedDiscussion(): Record<keyof DiscussionPlace, number> | undefined {
  const { channelId, groupId, discussionId } = usePage().query
  if (channelId && groupId && discussionId) return { channelId: Number(channelId), groupId: Number(groupId), discussionId: Number(discussionId) }
  onShow(() => {
    showToast('请先进入议事频道')
    leavePage()
  })
}
