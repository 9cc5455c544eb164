/*
 * Fetches a space's members by one POST, in the asked join order. Each `PositionMember` is a
 * person with the contracts held, and each contract lists its own members in turn. The answer can
 * be null, so check it before looping.
 */
import { call } from '@/common/call'
import type { ContractStatus, Flag } from './contract'
import type { ContractMember } from './contractMember'
import type { SpacePlace } from './space'
import type { AuthPerson, JoinOrder, Person, PositionContract } from './spaceMember'

/** A position contract, signed or not. */
export interface HeldPosition extends PositionContract {
  sts: ContractStatus
  /** The user is in its channel. */
  joined: Flag
  contractMemberList: ContractMember[]
}

export interface PositionMember extends Person {
  userId: number
  roleText?: string
  isAuthPerson: AuthPerson
  joinTime: string
  contractRespList: HeldPosition[]
}

export const getPositionMembers = call.post<SpacePlace & { joinTimeSort: JoinOrder }, PositionMember[] | null>(
  '/zanth-core-biz/app/digital-space-member/contractMemberList',
)
