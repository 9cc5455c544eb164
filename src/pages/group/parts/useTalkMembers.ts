/*
 * Starts loading the members of the group in the page's query as soon as it is called, and returns
 * the group's id with the frame.
 */
import { getGroupMembers } from '@/api/group'
import { useRecord } from '@/composables/useRecord'
import { useQuery } from '@/platform/navigation'

/** The members of the page's business talk. */
export function useTalkMembers() {
  const { id: groupId } = useQuery<'pages/group/zixun-members' | 'pages/group/biz-circle-member'>()
  const { reload, frame } = useRecord(() => getGroupMembers({ id: groupId }))
  void reload()
  return { groupId, frame }
}
