import { call, type Id } from '@/common/call'

export const ComplaintTarget = { PERSON: 1, GROUP: 2, COMMENT: 3, LEAD: 4, OPPORTUNITY: 5, ECONOMY: 6 } as const
export type ComplaintTarget = typeof ComplaintTarget[keyof typeof ComplaintTarget]

/** Where a complaint is made, besides the chat scenes of `IM_SENCE`. */
export const ComplaintScene = { COMMENT: 100, LEAD: 200, OPPORTUNITY: 300, ECONOMY: 400 } as const

export interface Complaint {
  targetType: number
  targetId: Id
  targetName: string
  /** The value of one of the reasons in `COMPLAINT_TYPE`. */
  type: string
  /** What the upload of each picture answered. */
  images: { originUrl: string, thumbUrl?: string }[]
  content: string
}

export const sendComplaint = call.postOnce<Complaint>('/im/complaint/initiate')
