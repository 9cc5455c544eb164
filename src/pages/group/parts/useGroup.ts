/*
 * Loads a group and its members together and derives all that it returns from that one record, so
 * the values change at the same time. Members who have quit are dropped before anything reads the
 * list. Until the first load ends, group and isManager are undefined and members is empty.
 */
import { computed } from 'vue'
import { getGroup, getGroupMembers } from '@/api/group'
import { isSame } from '@/common/isSame'
import { useRecord } from '@/composables/useRecord'
import { onShow, useQuery } from '@/platform/navigation'
import { userStore } from '@/store/userStore'

/** The group that the page was opened for, with its members. */
export function useGroup() {
  const { id = '' } = useQuery<`pages/group/group-${'edit' | 'info' | 'invite' | 'manager' | 'member'}`>()
  const { record, frame, reload } = useRecord(async () => {
    const [group, members] = await Promise.all([getGroup({ id }), getGroupMembers({ id })])
    return { group, members: members.filter(({ quit }) => !quit) }
  })
  // Loading at each show picks up changes made on a page opened from this one.
  onShow(reload)
  return {
    id,
    frame,
    reload,
    group: computed(() => record.value?.group),
    members: computed(() => record.value?.members ?? []),
    isManager: computed(() => record.value?.members.some(({ userId, isManager }) => isManager && isSame(userId, userStore.userInfo.id))),
  }
}
