import type { Friend } from '@/api/friend'
import { MessageType } from '@/api/message'
import { WS_CMD } from '@/common/commands'
import type { Api } from '../core/api.ts'
import { byNickname } from '../users/users.ts'
import type { Blocked, Friendship } from './records.ts'

export const findFriendship = ({ world }: Api, userId: number, friendId: number): Friendship | undefined =>
  world.table('friendships').find(row => row.userId === userId && row.friendId === friendId)

export function toFriend({ world, hub }: Api, { friendId, remark }: Friendship): Friend {
  const { nickName, headImageUrl } = byNickname(world.table('users').get(friendId)!)
  const online = hub.isOnline(friendId)
  const showNickName = remark || nickName
  return { id: friendId, nickName, remarkNickName: remark, showNickName, headImage: headImageUrl, online, onlineApp: online, onlineWeb: false, deleted: false }
}

const bothWays = (one: number, other: number) => [[one, other], [other, one]] as const

/** Tells all devices of a person how his friend is shown from now on. */
export function tellFriend(api: Api, friendship: Friendship): void {
  const { userId, friendId } = friendship
  const content = JSON.stringify(toFriend(api, friendship))
  api.hub.send(userId, WS_CMD.PRIVATE_MESSAGE, { type: MessageType.FRIEND_NEW, sendId: friendId, recvId: userId, content })
}

export function befriend(api: Api, one: number, other: number): void {
  for (const [userId, friendId] of bothWays(one, other)) {
    tellFriend(api, findFriendship(api, userId, friendId) ?? api.world.table('friendships').add({ userId, friendId, remark: '' }))
  }
}

export function unfriend(api: Api, one: number, other: number): void {
  for (const [userId, friendId] of bothWays(one, other)) {
    const friendship = findFriendship(api, userId, friendId)
    if (!friendship) continue
    api.world.table('friendships').remove(friendship.id)
    api.hub.send(userId, WS_CMD.PRIVATE_MESSAGE, { type: MessageType.FRIEND_DEL, sendId: one, recvId: other, content: '' })
  }
}

const findBlocked = ({ world }: Api, userId: number, blockedId: number): Blocked | undefined =>
  world.table('blocked').find(row => row.userId === userId && row.blockedId === blockedId)

export const hasBlocked = (api: Api, userId: number, blockedId: number): boolean => !!findBlocked(api, userId, blockedId)

export function block(api: Api, userId: number, blockedId: number): void {
  if (!hasBlocked(api, userId, blockedId)) api.world.table('blocked').add({ userId, blockedId })
}

export function unblock(api: Api, userId: number, blockedId: number): void {
  const blocked = findBlocked(api, userId, blockedId)
  if (blocked) api.world.table('blocked').remove(blocked.id)
}
