import { call, type Id } from '@/common/call'

/** What a business talk is about: a circle, a project lead (CONSULTING) or a trading opportunity. */
export const TalkType = { CIRCLE: 1000, CONSULTING: 2000, TRADE_CHANCE: 3000 } as const
export type TalkType = typeof TalkType[keyof typeof TalkType]

/** The two sides of a talk, which the pages hand on as `proInvateType`. */
export const TalkSide = { PUBLISHER: 1, RESPONDER: 2 } as const

/** Two people talk about something that one of them has published. Its id is that of their group. */
export interface BusinessTalk {
  id: number
  name: string
  bizType: TalkType
  bizId: number
  bizName: string
  industryId?: number
  /** True while nobody has written, so that the asker's app sends a greeting. */
  sendMessage?: boolean
  inviteHeaderImg?: string
  replyHeaderImg?: string
}

/** The user (`sendId`, the "reply" side) asks `recvId` (the "invite" side) about the thing `bizId`. */
export interface BusinessTalkGroup {
  name: string
  bizType: TalkType
  bizId: Id
  bizName: string
  industryId?: Id
  sendId: Id
  recvId: Id
  sendMemberTag?: string[]
  recvMemberTag?: string[]
  /** The enterprises for which the two speak, and the publishing space. Only a talk about an opportunity names them. */
  sendEntId?: Id
  recvEntId?: Id
  spaceId?: Id
}

export const findBusinessTalks = call.post<{ bizTypes: TalkType[], userId?: Id }, BusinessTalk[]>('/im/group/findBusinessTalkAboutGroups')
/** Answers with the talk in which the user is already, or null. */
export const findExistingTalk = call.post<BusinessTalkGroup, BusinessTalk | null>('/im/group/checkTradingGroupExist')
export const createBusinessTalk = call.postOnce<BusinessTalkGroup, BusinessTalk>('/im/group/createBusinessTalkAboutGroup')
