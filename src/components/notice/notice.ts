import type { JoinIdentity } from '@/api/joining'
import type { LeadApplication } from '@/api/lead'
import type { SystemMessageItem } from '@/api/notice'
import type { SpaceInvitationData } from '@/api/noticeData'
import type { CardButton } from '@/components/kit/cardButton'
import type { AnswerHost } from '@/utils/governance'

/** The sheets and dialogs that the list offers to its notices. A sheet closes when its action has succeeded. */
export interface NoticeHost extends AnswerHost {
  showCharter: (charter: string, join: () => unknown) => void
  /** The sheet names the kind of space that is joined. */
  askIdentity: (space: Pick<SpaceInvitationData, 'spaceType' | 'industryId'>, join: (identity: JoinIdentity) => unknown) => void
  confirmLead: (lead: LeadApplication) => void
}

/** What an industry's own list of notices offers. */
export type IndustryHost = Pick<NoticeHost, 'reload' | 'confirmLead'>

export type Act<Data = unknown, Host = NoticeHost> = (notice: SystemMessageItem<Data>, host: Host) => unknown

export type NoticeButton<Data = unknown, Host = NoticeHost> = CardButton<Act<Data, Host>>

/** The lines that some notices show between their text and their buttons. */
export interface NoticeDetails {
  /** The member whom a vote is about. */
  member?: { nickName: string, headImageUrl: string }
  subject?: { name: string, text: string }
  countdown?: { name: string, overTime: string }
}

export interface NoticeKind<Data = unknown> {
  buttons: (notice: SystemMessageItem<Data>) => NoticeButton<Data>[]
  /** The buttons in an industry's own list of notices, where most kinds have none. */
  buttonsInIndustry?: (notice: SystemMessageItem<Data>) => NoticeButton<Data, IndustryHost>[]
  details?: (data: Data) => NoticeDetails
}
