import { call, type Id } from '@/common/call'
import type { SpaceContent, SpaceNode, SpaceType } from './space'

/** The field `dataShare`: whether outsiders may see a space's figures. */
export const DataShare = { SHARED: 0, PRIVATE: 1 } as const

/** A position in a project and its holder. */
export interface ProjectPost {
  id: number
  contractId: number
  postName: string
  userId: number
  userDid: string
  userInfoResp?: { showContractName: string, headImageUrl?: string | null, vitalityScore?: number | null } | null
}

/** The details of a space that its card shows to anyone. */
export interface SpaceCard extends SpaceContent {
  /** The charter. */
  spaceRegulation?: string
  governanceModelText?: string
  accessRuleText?: string
  spaceIntroduce?: string
  dataShare?: number
  memberCount?: number
  managerCount?: number
  entCount?: number
  industryCount?: number
  contractCount?: number
  lowerContractCount?: number
  newOrgTreeResp?: SpaceNode | null
  newProTreeResp?: SpaceNode | null
  /** Only members of a project get this list. */
  proPostList?: ProjectPost[] | null
}

interface CardQuery { spaceId?: Id, opeId?: Id, userId?: Id }
/** The card as members see it. */
export const getSpaceCard = call.post<CardQuery, SpaceCard | null>('/zanth-core-biz/app/digital-space/detail')
/** The card as anybody sees it who has scanned its code. */
export const getScannedCard = call.post<CardQuery, SpaceCard | null>('/zanth-core-biz/app/digital-space/qr/detail')

/** The code with which people join a node of a space. */
export interface JoinCode { qrCode: string, spaceId: number, opeId: number, spaceType: SpaceType, rootOpeId: number }
export const createJoinCode = call.post<{ spaceId?: Id, opeId?: Id }, JoinCode | null>('/zanth-core-biz/app/digital-space-qr-code/create')
