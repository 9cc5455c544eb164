import type { RequestStatus } from '@/api/friend'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    friendships: Friendship
    friendRequests: Request
    blocked: Blocked
  }
}

/** A friendship has two rows, since each side keeps its own remark. */
export interface Friendship extends Row { userId: number, friendId: number, remark: string }

export interface Request extends Row { sendId: number, recvId: number, remark: string, time: number, status: RequestStatus }

/** `userId` accepts no messages and no requests from `blockedId`. */
export interface Blocked extends Row { userId: number, blockedId: number }
