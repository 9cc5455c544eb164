/*
 * Submits a vote on a role change, and asks beforehand whether a vote on a space or role change
 * may go ahead. All three calls identify the matter by `businessGroup`.
 */
import { call, type Id } from '@/common/call'
import type { ActCheck } from './notice'

/** `optionType`: 1 agree, 2 refuse. */
export const submitRoleModifyVote = call.post<{ businessGroup: Id, optionType: 1 | 2 }>('/zanth-core-biz/app/digital-space-member/userRoleModifyVote')
export const checkSpaceModifyVote = call.get<{ businessGroup: Id }, ActCheck>('/zanth-core-biz/app/digital-space/before/modifyValidator/:businessGroup')
export const checkRoleModifyVote = call.get<{ businessGroup: Id }, ActCheck>(
  '/zanth-core-biz/app/digital-space-member/before/userRoleModifyVoteValidator/:businessGroup',
)
