import { post } from '@/common/request'

/** What a business talk is about: a circle, a project lead or a trading opportunity. */
export type TalkType = 1000 | 2000 | 3000

/** Two people talk about something that one of them has published. Its id is that of their group. */
export interface BusinessTalk {
  id: number
  name: string
  bizType: TalkType
  bizId: number
  bizName: string
  industryId?: number
  /** Nobody has greeted yet. */
  sendMessage?: boolean
  inviteHeaderImg?: string
  replyHeaderImg?: string
}

export const findBusinessTalks = (bizTypes: TalkType[], userId?: number) =>
  post<BusinessTalk[]>('/v1-zanth/im/group/findBusinessTalkAboutGroups', { bizTypes, userId })
