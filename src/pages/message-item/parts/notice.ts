import type { JoinIdentity } from '@/api/joining'
import type { SystemMessageItem } from '@/api/notice'
import type { LeadApplication } from '@/api/lead'
import type { AnswerHost } from '@/utils/governance'

/** What the list does for its notices above them. A sheet closes when what it was opened for has succeeded. */
export interface NoticeHost extends AnswerHost {
  showCharter: (charter: string, join: () => unknown) => void
  askIdentity: (industryId: number | undefined, join: (identity: JoinIdentity) => unknown) => void
  confirmLead: (lead: LeadApplication) => void
}

export type Act = (notice: SystemMessageItem, host: NoticeHost) => unknown

/** `done`: an answer that was given; it can't be tapped. */
export interface NoticeButton { text: string, type?: 'info' | 'done', act?: Act }

export interface NoticeKind {
  buttons: (notice: SystemMessageItem) => NoticeButton[]
  /** Whom a vote is about stands below the text. */
  hasMember?: boolean
  /** Its name, and the field of the notice's data in which it stands. */
  subject?: [name: string, field: string]
  /** The name of the time that is left. */
  countdown?: string
}
