import type { JoinIdentity } from '@/api/joining'
import type { SystemMessageItem } from '@/api/notice'
import type { LeadApplication } from '@/api/lead'
import type { AnswerHost } from '@/utils/governance'

/** The sheets and dialogs that the list offers to its notices. A sheet closes when its action has succeeded. */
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
  /** Shows the member whom a vote is about below the text. */
  hasMember?: boolean
  /** The subject's label, and the field of the notice's data that holds its value. */
  subject?: [name: string, field: string]
  /** The label of the count-down. */
  countdown?: string
}
