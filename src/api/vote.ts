import { call, type Id } from '@/common/call'
import type { ActCheck } from './notice'

/** A vote on settings or on a role ends as PASSED or FAILED. A discussion's vote ends as ENDED, and its rates tell the outcome. */
export const VoteStatus = { RUNNING: 0, PASSED: 1, FAILED: 2, ENDED: 3 } as const
export type VoteStatus = typeof VoteStatus[keyof typeof VoteStatus]

/** What a voter can answer. */
export const VoteChoice = { AGREE: 1, OPPOSE: 2 } as const
export type VoteChoice = typeof VoteChoice[keyof typeof VoteChoice]
export const VoteOption = { NONE: 0, ...VoteChoice } as const
export type VoteOption = typeof VoteOption[keyof typeof VoteOption]

/** A question on which chosen members say yes or no: a change of a space's settings, of someone's role, or a matter of a discussion. */
export interface Vote {
  id: number
  voteStatus: VoteStatus
  createTime: string
  /** When it is due to end, and when it really ended. */
  expireTime: string
  overTime?: string
  supportCount: number
  opposeCount: number
  totalVoters: number
  /** Shares of all voters, from 0 to 1. At the end those who didn't vote go into `opposeRate`, but not into `opposeCount`. */
  supportRate: number
  opposeRate: number
}

export const countVotes = ({ supportCount = 0, opposeCount = 0 }: Vote): number => supportCount + opposeCount

/** The outcome of a discussion's vote: the rates decide, and equal rates are no result. */
export function outcomeOf({ supportRate = 0, opposeRate = 0 }: Vote): VoteStatus {
  if (supportRate === opposeRate) return VoteStatus.ENDED
  return supportRate > opposeRate ? VoteStatus.PASSED : VoteStatus.FAILED
}

/** One voter's entry. */
export interface VoteRecord { userId: number, userName: string, avatar: string, optionType: VoteOption, optionContent: string, voteTime?: string }
export interface VoteDetails extends Vote { recordList: VoteRecord[] }

export const getVote = call.get<{ voteId: Id }, Vote>('/zanth-core-biz/vote/get/:voteId')
/** `opeType` is the kind of the current space. */
export const getVoteDetails = call.post<{ id: Id, opeType?: Id }, VoteDetails>('/zanth-core-biz/vote/getById')
/** Empty for someone who is not among the voters. */
export const getOwnVoteRecord = call.get<{ voteId: Id }, VoteRecord | null>('/zanth-core-biz/vote-record/getLanderVoteStatue/:voteId')
export const castVote = call.putOnce<{ voteId: Id, optionType: VoteChoice, optionContent: string }>('/zanth-core-biz/vote-record/execute')

export interface Voter { userId: number, nickName: string, headImageUrl: string }
/** Who would vote if a change were proposed now. */
export const getVoters = call.get<{ spaceId: Id, opeId: Id }, Voter[] | null>('/zanth-core-biz/app/digital-space-member/listForVote/:spaceId/:opeId')

/** `businessGroup` comes from the notice or to-do that asks for the vote. */
export const checkSpaceModifyVote = call.get<{ businessGroup: Id }, ActCheck | null>('/zanth-core-biz/app/digital-space/before/modifyValidator/:businessGroup')
export const checkRoleModifyVote = call.get<{ businessGroup: Id }, ActCheck | null>(
  '/zanth-core-biz/app/digital-space-member/before/userRoleModifyVoteValidator/:businessGroup',
)
export const submitRoleModifyVote = call.postOnce<{ businessGroup: Id, optionType: VoteChoice, optionContent?: string }>(
  '/zanth-core-biz/app/digital-space-member/userRoleModifyVote',
)

/** The field `operateType`: what a vote on a member would change. */
export const RoleChangeType = { REMOVE: 0, DISMISS: 1, APPOINT: 2 } as const
export type RoleChangeType = typeof RoleChangeType[keyof typeof RoleChangeType]
