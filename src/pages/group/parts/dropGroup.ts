import type { Id } from '@/common/call'
import { chatStore } from '@/store/chatStore'
import { groupStore } from '@/store/groupStore'

/** Takes a group that the user has left or dissolved off the phone, with its chat. */
export function dropGroup(id: Id): void {
  groupStore.removeGroup(id)
  chatStore.removeGroupChat(id)
}
