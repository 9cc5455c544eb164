import { get, path, post } from '@/common/request'
import type { JoinIdentity, SpaceContent } from './space'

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

/** What there is to talk about. Pages read more fields than these. */
export interface TradeOpportunity { id: number, inviteType: number, inviteName: string, createBy: number, industryId: number, [field: string]: unknown }
export interface ProjectLead { id: number, projectName: string, projectStatus: number, createBy: number, industryId: number, [field: string]: unknown }

export const getTradeOpportunity = (id: number | string) => get<TradeOpportunity | null>(path`/v1-zanth/zanth-core-biz/app/invite/new/get/${id}`)
export const getProjectLead = (id: number | string) => get<ProjectLead | null>(path`/v1-zanth/zanth-core-biz/app/projectLead/get/${id}`)

/** Someone wants to lead a project that the user has published. */
export interface LeadApplication { id: number, industryId: number, replyUserName: string, projectName: string }
/** With the agreement the project gets its own space, which the applicant governs and the user joins. */
export const acceptLead = (id: number, { entId, enterpriseId, isInternal }: JoinIdentity) =>
  post<{ spaceCreateResp: SpaceContent }>('/v1-zanth/zanth-core-biz/app/projectLead/apply/auth', { id, status: 1, entId, enterpriseId, inviteIsInternal: isInternal })
export const refuseLead = (id: number) => post('/v1-zanth/zanth-core-biz/app/projectLead/apply/auth', { id, status: 2 })
