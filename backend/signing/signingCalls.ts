import { isSignedAtProvider } from '@/api/contract'
import { parties } from '@/api/contractMember'
import {
  answerConfirmation,
  confirmTypes,
  getAmendmentVote,
  getSignInfo,
  getSigningVote,
  getSignUrl,
  returnToEditing,
  startConfirmation,
  submitToProvider,
} from '@/api/contractSigning'
import { getContract, mustBeMember } from '../contracts/contracts.ts'
import { mustStillBelong } from '../contracts/leavers.ts'
import type { Contract, Member } from '../contracts/records.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { takeProof } from '../users/proofs.ts'
import { askForAmendment } from './amendments.ts'
import { answerEntry, backToEditing, entriesOf, lastConfirmation, startSigningConfirmation, toVote } from './confirmations.ts'
import { signatoriesOf, signingPathOf, submitForSigning } from './provider.ts'

const isPartyAAgent = ({ isAgent, party }: Member) => isAgent && party === 'PARTY_A'

export function signingCalls(api: Api): void {
  const { world } = api

  api.answer(startConfirmation, { contractId: read.id, confirmType: read.optional(read.oneOf(confirmTypes)) }, (user, { contractId, confirmType }) => {
    const { contract, member } = mustBeMember(api, user.id, contractId)
    mustStillBelong(api, contract, member)
    if (confirmType === 'REDIT_CONFIRM') return void askForAmendment(api, contract, member)
    if (!member.isAgent && user.id !== contract.initiatorId) throw new Refusal('只有签约代表或发起人才可以发起确认')
    startSigningConfirmation(api, contract)
  })

  api.answer(getAmendmentVote, { id: read.id }, (user, { id }) => {
    mustBeMember(api, user.id, id)
    const confirmation = lastConfirmation(api, id, 'REDIT_CONFIRM')
    if (!confirmation) throw new Refusal('没有改约申请')
    return toVote(api, confirmation, user.id)
  })

  api.answer(getSigningVote, { id: read.id }, (user, { id }) => {
    const { contract } = mustBeMember(api, user.id, id)
    const confirmation = contract.sts === 'EDITING' ? undefined : lastConfirmation(api, id, 'SIGN_CONFIRM')
    return confirmation ? toVote(api, confirmation, user.id) : null
  })

  const answer = { confirmPartyId: read.id, sts: read.oneOf(['APPROVED', 'FAILED']), notes: read.optional(read.words(50)) }
  api.answer(answerConfirmation, answer, (user, { confirmPartyId, sts, notes }, request) => {
    const entry = world.table('confirmEntries').get(confirmPartyId)
    if (!entry) throw new Refusal('该确认已结束')
    if (entry.userId !== user.id) throw new Refusal('抱歉，您无权进行该操作')
    const confirmation = world.table('confirmations').get(entry.confirmationId)!
    if (confirmation.sts !== 'PROCESSING') throw new Refusal('该申请已结束')
    if (entry.sts !== 'PROCESSING') throw new Refusal('您已确认，请等待对方操作')
    const contract = getContract(api, confirmation.contractId)
    if (sts === 'APPROVED') mustStillBelong(api, contract, entry)
    if (confirmation.type === 'SIGN_CONFIRM' && sts === 'APPROVED') {
      if (!isSignedAtProvider(contract.type)) takeProof(api, request, 'securityPassword')
      else if (!notes) throw new Refusal('请填写真实姓名')
    }
    answerEntry(api, entry, sts, notes)
    return true
  })

  /** While the parties confirm, whoever hasn't yet may stop it. Only party A may for an organisation's position, and once all have confirmed. */
  function mayReturn(contract: Contract, member: Member): boolean {
    if (contract.sts === 'PRE_SIGN') return isPartyAAgent(member)
    const isDue = entriesOf(api, lastConfirmation(api, contract.id, 'SIGN_CONFIRM')!).some(({ userId, sts }) => userId === member.userId && sts === 'PROCESSING')
    return isDue && (contract.type !== 'CONT_ORG_JOB' || isPartyAAgent(member))
  }

  api.answer(returnToEditing, { contractId: read.id }, (user, { contractId }) => {
    const { contract, member } = mustBeMember(api, user.id, contractId)
    if (contract.sts !== 'CONFIRMING' && contract.sts !== 'PRE_SIGN') throw new Refusal('当前状态无法返回修改')
    if (!mayReturn(contract, member)) throw new Refusal('抱歉，您无权进行该操作')
    backToEditing(api, contract)
  })

  api.answer(submitToProvider, { contractId: read.id }, (user, { contractId }) => {
    const { contract, member } = mustBeMember(api, user.id, contractId)
    if (!isPartyAAgent(member)) throw new Refusal('只有甲方签约代表才可以发起提签')
    if (contract.sts !== 'PRE_SIGN') throw new Refusal('当前状态无法提签')
    submitForSigning(api, contract)
  })

  api.answer(getSignInfo, { id: read.id }, (user, { id }) => {
    const { contract } = mustBeMember(api, user.id, id)
    const signatories = signatoriesOf(api, id)
    if (!signatories.length) return null
    const [partyASignatory, partyBSignatory] = parties.map((wanted) => {
      const { id, userId } = signatories.find(({ party }) => party === wanted)!
      return { id, userId }
    })
    return { sts: contract.sts === 'START_SIGN' || contract.sts === 'SIGNING' ? 'PENDING' as const : 'COMPLETE' as const, partyASignatory, partyBSignatory }
  })

  api.answer(getSignUrl, { signatoryItemId: read.id }, (user, { signatoryItemId }, request) => {
    const signatory = world.table('signatories').get(signatoryItemId)
    if (signatory?.userId !== user.id) throw new Refusal('抱歉，您无权进行该操作')
    if (signatory.hasSigned || getContract(api, signatory.contractId).sts !== 'SIGNING') return null
    return { shortUrl: `${request.protocol}://${request.host}${signingPathOf(signatory)}` }
  })
}
