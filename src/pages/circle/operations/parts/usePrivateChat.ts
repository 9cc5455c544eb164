import type { CirclePerson } from '@/api/circleMember'
import { isSame } from '@/common/isSame'
import { getUserId } from '@/common/login'
import { useAction } from '@/composables/useAction'
import { showToast } from '@/platform/feedback'
import { createBizChatGroup } from '@/utils/circles'

export const usePrivateChat = () =>
  useAction((person: CirclePerson) => isSame(person.userId, getUserId()) ? showToast('不允许和自己聊天') : createBizChatGroup(person))
