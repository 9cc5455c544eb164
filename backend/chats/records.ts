import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    messages: Message
    readMarks: ReadMark
    groups: Group
    groupMembers: GroupMember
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

/** Up to which message someone has read a chat: "u12" with a person, "g7" in a group. */
export interface ReadMark extends Row { userId: number, chat: string, upTo: number }

/** Only the talks about something that was published have a `bizType`. */
export interface Group extends Row { name: string, headImageThumb: string, topMessageId?: number, bizType?: number }

/** Ids rise across all tables, so a member's own id tells which messages were written after he joined. */
export interface GroupMember extends Row { groupId: number, userId: number, isManager: boolean, quit: boolean }
