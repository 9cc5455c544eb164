import { call, type Id } from '@/common/call'

export const ComplaintTarget = { PERSON: 1, GROUP: 2, COMMENT: 3, LEAD: 4, OPPORTUNITY: 5, ECONOMY: 6 } as const
export type ComplaintTarget = typeof ComplaintTarget[keyof typeof ComplaintTarget]

/** Where a complaint is made, besides the scenes of chats. */
export const ComplaintScene = { COMMENT: 100, LEAD: 200, OPPORTUNITY: 300, ECONOMY: 400 } as const

/** Names where a complaint comes from. The codes below 100 number the chats otherwise than their scenes do. */
export const complaintOrigins: Record<number, { name: string }> = {
  2: { name: '空间频道投诉' },
  8: { name: '私聊投诉' },
  9: { name: '议事频道投诉' },
  [ComplaintScene.COMMENT]: { name: '评论投诉' },
  [ComplaintScene.LEAD]: { name: '项目投诉' },
  [ComplaintScene.OPPORTUNITY]: { name: '交易机会投诉' },
  [ComplaintScene.ECONOMY]: { name: '经济体投诉' },
}

export interface Option { name: string, val: string | number }
export const complaintReasons: Option[] = [
  { name: '垃圾广告', val: 1 },
  { name: '色情低俗', val: 2 },
  { name: '欺诈骗钱', val: 3 },
  { name: '违法违规', val: 4 },
  { name: '侮辱谩骂', val: 5 },
  { name: '泄露隐私', val: 6 },
  { name: '侵犯权益', val: 7 },
  { name: '其他', val: 8 },
]
/** The value is compared loosely, because a page's query turns numbers into texts. */
export const nameOfOption = (options: Option[], value: string | number | undefined, otherwise: string): string =>
  options.find(({ val }) => String(val) === String(value))?.name ?? otherwise

export interface Complaint {
  targetType: number
  targetId: Id
  targetName: string
  /** The value of one of the `complaintReasons`. */
  type: string
  /** What the upload of each picture answered. */
  images: { originUrl: string, thumbUrl?: string }[]
  content: string
}

export const sendComplaint = call.postNew<Complaint>('/im/complaint/initiate')
