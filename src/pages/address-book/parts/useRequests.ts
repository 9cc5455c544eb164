import { watch } from 'vue'
import { getFriendRequests, type FriendRequest } from '@/api/friend'
import { useList } from '@/composables/useList'
import { onShow } from '@/platform/navigation'
import { friendStore } from '@/store/friendStore'

/** The friend requests that the user has received or sent, kept up to date. */
export function useRequests(kind: 'received' | 'sent', size: number) {
  const { rows, refresh, renew, list } = useList<FriendRequest>(current => getFriendRequests({ isReceive: kind === 'received', current, size }))
  watch(rows, friendStore.setRequests)
  onShow(refresh)
  // Every change of a request passes through this action, also one that the other person made.
  friendStore.$onAction(({ name, after }) => { if (name === 'removeRequest') after(() => void renew()) })
  return { rows, list }
}
