import { enums } from '@/common/enums'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'

const [gu, chen, zhao] = [1, 5, 6] as const
const { PENDING, REJECTE } = enums.REQUEST_STATUS

/** Who has asked whom to be friends. */
export function seedContacts({ world }: Api): void {
  const users = world.table('users')
  const ask = (senderId: number, receiverId: number, remark: string, status: number, hoursAgo: number) => {
    const [sender, receiver] = [users.get(senderId)!, users.get(receiverId)!]
    world.table('friendRequests').add({
      sendId: sender.id,
      sendNickName: sender.nickName,
      sendHeadImage: sender.headImageUrl,
      recvId: receiver.id,
      recvNickName: receiver.nickName,
      recvHeadImage: receiver.headImageUrl,
      remark,
      applyTime: formatTime(Date.now() - hoursAgo * 3600_000).slice(0, 16),
      status,
    })
  }
  ask(chen, gu, '储能论坛上见过，想请教并网流程', PENDING, 3)
  ask(gu, zhao, '', REJECTE, 50)
}
