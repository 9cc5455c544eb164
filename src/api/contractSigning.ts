import { call, type Id } from '@/common/call'
import type { ContractAmendCard } from './cards'
import type { ContractMember } from './contractMember'

/** What the parties are asked: whether to sign the contract as it stands, or whether to amend a signed one. */
export const confirmTypes = ['SIGN_CONFIRM', 'REDIT_CONFIRM'] as const
export type ConfirmType = typeof confirmTypes[number]

/** The answer of one representative, or of a whole party. */
export type ConfirmAnswer = 'PROCESSING' | 'APPROVED' | 'FAILED'

/** One representative's part in a confirmation. Its id is the `confirmPartyId` of the answer. */
export interface ConfirmEntry {
  id: number
  sts: ConfirmAnswer
  moduleUserInfoResp?: { id: number, headImageUrl: string }
  moduleMemberInfoResp?: ContractMember
}

/** How far the parties have agreed. */
export interface ConfirmVote {
  sts: ConfirmAnswer | 'TIMEOUT'
  partyaSts: ConfirmAnswer
  partybSts: ConfirmAnswer
  /** Only a request to amend runs out. */
  expireTime: string
  confirmPartyaList?: ConfirmEntry[]
  confirmPartybList?: ConfirmEntry[]
  /** Missing for a user who has nothing to confirm. */
  confirmMeInfo?: ConfirmEntry
}

/** The card that shows in the contract's chat how a request to amend stands. */
export function toAmendCard(currentContractId: Id, vote: ConfirmVote): ContractAmendCard {
  const { sts, partyaSts, partybSts, expireTime, confirmPartyaList, confirmPartybList } = vote
  const toPeople = (entries?: ConfirmEntry[]) => (entries ?? [])
    .flatMap(({ id, moduleUserInfoResp: user }) => user ? [{ headImageUrl: user.headImageUrl, id: user.id, primaryId: id }] : [])
  return {
    currentContractId,
    status: sts,
    confirmPartyas: toPeople(confirmPartyaList).map(person => ({ ...person, partyaSts })),
    confirmPartybs: toPeople(confirmPartybList).map(person => ({ ...person, partybSts })),
    expireTime,
  }
}

export const startConfirmation = call.post<{ contractId: Id, confirmType?: ConfirmType }>('/zanth-contract/app/contract-confirm/initiate')
/** The last request to amend the contract. */
export const getAmendmentVote = call.get<{ id: Id }, ConfirmVote>('/zanth-contract/app/contract-confirm/voteInfo/:id')
/** The last confirmation before a signing. */
export const getSigningVote = call.get<{ id: Id }, ConfirmVote | null>('/zanth-contract/app/contract-confirm/voteInfoWithMe/:id?time=:now')
/** `notes` is the legal name for the provider. The answer is empty when it didn't count. */
export const answerConfirmation = call.post<{ confirmPartyId: Id, sts: 'APPROVED' | 'FAILED', notes?: string }, boolean | null>(
  '/zanth-contract/app/contract-confirm/handleVote',
)
export const returnToEditing = call.post<{ contractId: Id, optUserId?: Id }>('/zanth-contract/app/contract/returnEdit')

/* At the signing provider */

export interface Signatory { id: number, userId: number }
export interface SignInfo { sts: 'PENDING' | 'COMPLETE', partyASignatory?: Signatory, partyBSignatory?: Signatory }

export const submitToProvider = call.post<{ contractId: Id }>('/zanth-contract/app/contract/startSign')
export const getSignInfo = call.get<{ id: Id }, SignInfo | null>('/zanth-contract/app/contract-signatory/signInfo/:id?time=:now')
export const getSignUrl = call.post<{ signatoryItemId: Id }, { shortUrl?: string } | null>('/zanth-contract/app/contract-signatory/getSignUrl')

/** The steps that a confirmation frame tells. */
export const ConfirmStep = { SUBMITTED: 1, BACK_TO_EDIT: 2, BOTH_CONFIRMED: 3, ENTRY_REJECTED: 4, REFRESH: 100 } as const
export type ConfirmStep = typeof ConfirmStep[keyof typeof ConfirmStep]
