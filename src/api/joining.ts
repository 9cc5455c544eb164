import { call, type Id } from '@/common/call'
import type { ActCheck } from './notice'
import type { Capacity, SpaceType } from './space'

/** The field `entState`: how far an enterprise is with its authentication. */
export const EntState = { UNVERIFIED: 0, UNDER_REVIEW: 1, VERIFIED: 2 } as const
export type EntState = typeof EntState[keyof typeof EntState]

/** An identity under which the user can join: as an employee of an enterprise, or as a natural person paid through one. */
export interface JoinIdentity {
  isInternal: Capacity
  /** The enterprise's node, and its space. */
  entId: number
  enterpriseId: number
  entState: EntState
  spaceName: string
  /** The enterprise's name. For a natural person it is the name of the enterprise that pays them. */
  name: string
  logo: string
  memberCount: number
  did: string
  userId: number
  industryId: number | null
  industryText: string
}
export const getJoinIdentities = call.get<void, JoinIdentity[]>('/zanth-core-biz/app/new-ent/listUserIdentity')

/** The enterprise as whose employee the user works in a space. `spaceId` is the enterprise's own space. */
export interface UserIdentity extends JoinIdentity { spaceId: number }
/** Answers nothing for a natural person or an outsider. */
export const getUserIdentity = call.get<{ spaceId: Id, opeId: Id }, UserIdentity | null>('/zanth-core-biz/app/new-ent/getUserIdentity/:spaceId/:opeId')

/** Whether the user has accepted the industry's agreement for natural persons. */
export const isProtocolOpen = call.get<{ industryId: Id }, boolean>('/zanth-core-biz/app/digital-space/isOpenProtocol/:industryId')

/** The field `result` of an answer to an application or an invitation. */
export const JoinAnswer = { AGREE: 0, REFUSE: 1 } as const
export type JoinAnswer = typeof JoinAnswer[keyof typeof JoinAnswer]

type ChosenIdentity = Partial<Pick<JoinIdentity, 'entId' | 'enterpriseId' | 'isInternal' | 'industryId' | 'industryText'>>

export const JoinOutcome = { JOINED: 0, AWAITS_APPROVAL: 1 } as const
/** Answers a `JoinOutcome`, as a number or a text. */
export const applyJoin = call.postOnce<{ qrCode?: string } & ChosenIdentity, number | string>('/zanth-core-biz/app/digital-space-member/qrApplyJoin')
export const checkQrApplyJoin = call.get<{ businessGroup: Id }, ActCheck>('/zanth-core-biz/app/digital-space-member/before/qrApplyJoinValidator/:businessGroup')
export const answerQrApplyJoin = call.getOnce<{ result: JoinAnswer, businessGroup: Id }>(
  '/zanth-core-biz/app/digital-space-member/qrApplyJoinCallback/:result/:businessGroup',
)

export const inviteToSpace = call.postOnce<{ spaceType: SpaceType | string, opeId?: Id, spaceId?: Id, userIdSet: Id[] }>(
  '/zanth-core-biz/app/digital-space-member/inviteJoin',
)
export const answerSpaceInvitation = call.postOnce<{ result: JoinAnswer, inviteId: Id } & ChosenIdentity>(
  '/zanth-core-biz/app/digital-space-member/inviteJoinCallback',
)
