import { renameGroup, type ChatGroup } from '@/api/group'
import { Queues } from '@/common/queues'
import { chatStore } from '@/store/chatStore'
import { groupStore } from '@/store/groupStore'
import { resetAtLogout } from '@/store/resetAtLogout'

const renames = new Queues()
resetAtLogout({ $reset: () => renames.clear() })

/** Names for one group go out one after another, so that the last one stays, for its members and on this phone. */
export function saveGroupName(group: ChatGroup, name: string): Promise<boolean> {
  return renames.inTurn(String(group.id), async () => {
    if (!await renameGroup({ id: group.id, name })) return false
    const renamed = { ...group, name, showGroupName: name }
    groupStore.updateGroup(renamed)
    chatStore.updateChatFromGroup(renamed)
    return true
  })
}
