import { get, path, post } from '@/common/request'
import type { JoinIdentity } from './space'

type Id = number | string

/** Whether the user may still act: 0 yes, 1 and 2 not this user, 3 and 4 it is decided. The message says why. */
export interface ActCheck { state: 0 | 1 | 2 | 3 | 4, message: string }

/** `optionType`: 1 agree, 2 refuse. */
export const submitRoleModifyVote = (vote: { businessGroup: Id, optionType: 1 | 2 }) =>
  post('/v1-zanth/zanth-core-biz/app/digital-space-member/userRoleModifyVote', vote)

export const checkSpaceModifyVote = (businessGroup: Id, query?: Record<string, unknown>) =>
  get<ActCheck>(path`/v1-zanth/zanth-core-biz/app/digital-space/before/modifyValidator/${businessGroup}`, query)
export const checkRoleModifyVote = (businessGroup: Id, query?: Record<string, unknown>) =>
  get<ActCheck>(path`/v1-zanth/zanth-core-biz/app/digital-space-member/before/userRoleModifyVoteValidator/${businessGroup}`, query)
export const checkQrApplyJoin = (businessGroup: Id, query?: Record<string, unknown>) =>
  get<ActCheck>(path`/v1-zanth/zanth-core-biz/app/digital-space-member/before/qrApplyJoinValidator/${businessGroup}`, query)

/** `result`: 0 agree, 1 refuse. */
export const answerQrApplyJoin = (result: 0 | 1, businessGroup: Id) =>
  get(path`/v1-zanth/zanth-core-biz/app/digital-space-member/qrApplyJoinCallback/${result}/${businessGroup}`)

type Capacity = Pick<JoinIdentity, 'entId' | 'enterpriseId' | 'industryId' | 'industryText' | 'isInternal'>
/** `result`: 0 agree, 1 refuse. */
export const answerSpaceInvitation = (answer: { result: 0 | 1, inviteId: Id } & Partial<Capacity>) =>
  post('/v1-zanth/zanth-core-biz/app/digital-space-member/inviteJoinCallback', answer)

/** Answers 0 when the user has joined; anything else means that the governors decide. */
export const applyJoin = (application: { qrCode?: string } & Partial<Pick<JoinIdentity, 'entId' | 'enterpriseId' | 'isInternal'>>) =>
  post<number | string>('/v1-zanth/zanth-core-biz/app/digital-space-member/qrApplyJoin', application)
