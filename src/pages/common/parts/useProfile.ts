import { computed } from 'vue'
import { getProfile, type PublicProfile } from '@/api/friend'
import { personName } from '@/common/personName'
import { useRecord } from '@/composables/useRecord'
import { useQuery } from '@/platform/navigation'
import { friendStore } from '@/store/friendStore'
import { userStore } from '@/store/userStore'
import { updateFriendEverywhere } from '@/utils/friendship'

/** Updates the stored friend from the profile, whose name and picture may be newer. */
function followProfile({ id, nickName, headImageThumb }: PublicProfile) {
  const friend = friendStore.findFriend(id)
  if (friend && !friend.deleted) updateFriendEverywhere({ ...friend, nickName, headImage: headImageThumb, showNickName: friend.remarkNickName || nickName })
}

/** The profile that the page was opened for, and the user's relation to that person. */
export function useProfile() {
  const { id = '', requestId } = useQuery<'pages/common/kz-user-info' | 'pages/common/user-info'>()

  const { record: profile, failed, reload } = useRecord(async () => {
    const loaded = await getProfile({ id })
    const named = { ...loaded, nickName: personName(loaded.nickName) }
    followProfile(named)
    return named
  })
  void reload()

  const friend = computed(() => friendStore.isFriend(id) ? friendStore.findFriend(id) : undefined)
  return {
    profile,
    failed,
    reload,
    friend,
    card: computed(() => profile.value && { ...profile.value, showNickName: friend.value?.showNickName }),
    request: computed(() => requestId ? friendStore.findRequest(requestId) : undefined),
    /** The user has sent this person a friend request that is still open. */
    isWaiting: computed(() => friendStore.hasAsked(id)),
    isSelf: computed(() => String(userStore.userInfo.id) === id),
  }
}
