import type { TalkType } from '@/api/talk'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    messages: Message
    readMarks: ReadMark
    groups: Group
    groupMembers: GroupMember
    talks: Talk
  }
}

/** A private message has a `recvId`, one in a group a `groupId`. */
export interface Message extends Row {
  type: number
  content: string
  sendId: number
  recvId?: number
  groupId?: number
  sendTime: number
  tmpId?: string
  atUserIds?: number[]
  receipt?: boolean
  isRecalled?: boolean
}

export type ChatKind = 'private' | 'group'
/** A chat as one person sees it: `targetId` is the friend or the group. */
export interface ChatRef { kind: ChatKind, targetId: number }

/** Up to which message someone has read a chat. */
export interface ReadMark extends Row, ChatRef { userId: number, upTo: number }

/** `ownerId` is its first manager. */
export interface Group extends Row { name: string, ownerId?: number, headImageThumb: string, topMessageId?: number }

/** Ids rise across all tables, so a member's own id tells which messages were written after he joined. */
export interface GroupMember extends Row { groupId: number, userId: number, isManager: boolean, quit: boolean }

/** Two people talk, in a group of their own, about something that one of them has published. */
export interface Talk extends Row {
  groupId: number
  bizType: TalkType
  bizId: number
  bizName: string
  industryId?: number
  publisherId: number
  askerId: number
}
