import type { FriendRequest } from '@/api/im'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    friendships: Friendship
    friendRequests: FriendRequest
    blocked: Blocked
  }
}

/** Two rows a friendship: each side keeps its own remark. */
export interface Friendship extends Row { userId: number, friendId: number, remark: string }

export interface Blocked extends Row { userId: number, blockedId: number }
