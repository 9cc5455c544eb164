import { answerConfirmation, ConfirmStep, getAmendmentVote, startConfirmation, toAmendCard, type ConfirmType, type ConfirmVote } from '@/api/contractSigning'
import { MessageType } from '@/api/message'
import type { Id } from '@/common/call'
import { ifUnanswered } from '@/common/catchingUp'
import { getUserId } from '@/common/login'
import { isUnanswered } from '@/common/answers'
import { contractStore } from '@/store/contractStore'
import { sendGroupCard } from '@/store/groupCard'

/** Changing a signed contract: both parties are asked, and a card in their chat shows how it stands. */

/** The contracts in whose amendment the user may have taken a step that no card tells yet. */
const untoldSteps = new Set<string>()

/**
 * The other party learns of a step only by its card, and the back end refuses a step that is sent twice.
 * So after a lost answer, or a failure before the card, the vote is asked whether it holds the step already.
 * `send` resolves with whether the step has counted.
 */
async function takeAmendmentStep(groupId: number, send: () => Promise<unknown>, isTaken: (vote: ConfirmVote) => boolean): Promise<void> {
  const id = contractStore.currentContractId
  const key = `${getUserId()} ${id}`
  /** The vote, if it holds the step already. */
  async function findTaken(): Promise<ConfirmVote | undefined> {
    const vote = await getAmendmentVote({ id }).catch(() => undefined)
    return vote && isTaken(vote) ? vote : undefined
  }

  let vote = untoldSteps.has(key) ? await findTaken() : undefined
  if (!vote) {
    try {
      const isCounted = await send()
      if (!isCounted) return
      untoldSteps.add(key)
    }
    catch (reason) {
      if (!isUnanswered(reason)) throw reason
      untoldSteps.add(key)
      vote = await findTaken()
      if (!vote) throw reason
    }
  }
  vote ??= await getAmendmentVote({ id })
  untoldSteps.delete(key)
  await sendGroupCard({ groupId, type: MessageType.MSG_CARD_CONTRACT_AMEND, content: JSON.stringify(toAmendCard(id, vote)) })
}

export function askToAmend(groupId: number, confirmType: ConfirmType = 'REDIT_CONFIRM'): Promise<void> {
  const contractId = contractStore.currentContractId
  const send = () => startConfirmation({ contractId, confirmType }).then(() => true)
  return takeAmendmentStep(groupId, send, ({ sts, confirmMeInfo }) => sts === 'PROCESSING' && confirmMeInfo?.sts === 'APPROVED')
}

export function answerAmendment(vote: { confirmPartyId: Id, sts: 'APPROVED' | 'FAILED' }, groupId: number): Promise<void> {
  const tellOthers = () => contractStore.sendContractMessage('startConfirm', 'global', { type: ConfirmStep.REFRESH })
  async function send() {
    const isCounted = await answerConfirmation(vote).catch(ifUnanswered(tellOthers))
    tellOthers()
    return isCounted
  }
  return takeAmendmentStep(groupId, send, ({ confirmMeInfo }) => confirmMeInfo?.sts === vote.sts)
}
