import type { InviteStatus, RecruitType } from '@/api/recruitInvitation'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    recruitments: Recruitment
    recruitmentReplies: Reply
  }
}

export interface Wording { name: string, content: string, business?: string }

/** An invitation that a space publishes to everybody, unlike those that ask one person into a space or a contract. */
export interface Recruitment extends Row, Wording {
  type: RecruitType
  status: InviteStatus
  spaceId: number
  /** It becomes party A of every contract that a reply opens. */
  nodeId: number
  representativeId: number
}

export interface Reply extends Row { recruitmentId: number, userId: number, contractId: number }
