import { computed } from 'vue'
import { getProfile, type Profile } from '@/api/friend'
import { useRecord } from '@/composables/useRecord'
import { useQuery } from '@/platform/navigation'
import { friendStore } from '@/store/friendStore'
import { userStore } from '@/store/userStore'
import { updateFriend } from '@/utils/friendship'

/** A friend's record follows the profile: it may be older than the name and picture there. */
function followProfile({ id, nickName, headImageThumb }: Profile) {
  const friend = friendStore.findFriend(id)
  if (friend && !friend.deleted) updateFriend({ ...friend, nickName, headImage: headImageThumb, showNickName: friend.remarkNickName || nickName })
}

/** The person that the page was opened for, and how the user stands to them. */
export function useProfile() {
  const { id = '', requestId } = useQuery<'pages/common/kz-user-info' | 'pages/common/user-info'>()

  const { record: profile, failed, reload } = useRecord(async () => {
    const loaded = await getProfile({ id })
    followProfile(loaded)
    return loaded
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
    /** The user has applied to them. */
    isWaiting: computed(() => friendStore.isInRecvRequest(id)),
    isSelf: computed(() => String(userStore.userInfo.id) === id),
  }
}
