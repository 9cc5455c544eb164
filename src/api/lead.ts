import { call, type Id } from '@/common/call'
import type { Capacity, SpaceContent } from './space'

/** A project that someone has published to find its leader. `projectStatus` is one of `enums.PROJECT_STATUS`. */
export interface ProjectLead { id: number, projectName: string, projectStatus: number, createBy: number, industryId: number }

/** An application to lead a project that the user has published. */
export interface LeadApplication { id: number, industryId: number, replyUserName: string, projectName: string }

export const LeadAnswer = { AGREE: 1, REFUSE: 2 } as const
export type LeadAnswer = typeof LeadAnswer[keyof typeof LeadAnswer]

/** Empty unless the lead is published or the user's own. */
export const getProjectLead = call.get<{ id: Id }, ProjectLead | null>('/zanth-core-biz/app/projectLead/get/:id')

/** On agreement the project gets its own space, which the applicant governs and the user joins with the given identity. */
export const answerLeadApplication = call.post<
  { id: Id, status: LeadAnswer, entId?: Id, enterpriseId?: Id, inviteIsInternal?: Capacity },
  { spaceCreateResp?: SpaceContent }
>('/zanth-core-biz/app/projectLead/apply/auth')
