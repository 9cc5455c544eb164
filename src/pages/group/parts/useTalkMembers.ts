import { getGroupMembers } from '@/api/group'
import { useRecord } from '@/composables/useRecord'
import { groupStore } from '@/store/groupStore'

/** The members of the business talk whose chat has opened this page. A page that was opened by its address has no talk to show. */
export function useTalkMembers() {
  const groupId = groupStore.currentProGroup.id
  const { reload, frame } = useRecord(async () => groupId ? getGroupMembers({ id: groupId }) : null)
  void reload()
  return { groupId, frame }
}
