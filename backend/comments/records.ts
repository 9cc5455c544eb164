import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    comments: Comment
    likes: Like
  }
}

/** What people comment on: a post of a circle, or the governance of a space. */
export interface Thread { scene: 'post' | 'space', sourceId: number }

/** Threads have two levels: a reply to a reply stands under the same first comment. */
export interface Comment extends Row, Thread {
  userId: number
  /** Plain text with emoji tokens, never markup. */
  content: string
  createTime: number
  /** Only a reply has these two: the first comment that it stands under, and the person whom it answers. */
  parentId?: number
  replyUserId?: number
}

/** Ids are unique across all tables, so `targetId` alone names the liked post or comment. */
export interface Like extends Row { targetId: number, userId: number, createTime: number }
