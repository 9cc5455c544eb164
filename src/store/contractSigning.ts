import { isSignedAtProvider } from '@/api/contract'
import {
  answerConfirmation,
  ConfirmStep,
  getSigningVote,
  returnToEditing,
  startConfirmation,
  submitToProvider,
  type ConfirmEntry,
} from '@/api/contractSigning'
import { ifUnanswered } from '@/common/catchingUp'
import { isSame } from '@/common/isSame'
import { hideLoading, showLoading, showToast } from '@/platform/feedback'
import { sendContractFrame } from './contractFrames'
import { contractStore } from './contractStore'
import { userStore } from './userStore'

/** The steps from a draft to its signature. Each is a request, a frame to the others and a reload; the back end decides the new status. */

/** The user may leave the contract while a request runs. The others are still told, and nothing is shown over another contract. */
function beginStep() {
  const { openId: contractId, framePlace, sender } = contractStore
  const isStillOpen = () => isSame(contractStore.openId, contractId)
  const tell = (type: ConfirmStep) => sendContractFrame('startConfirm', sender, framePlace, { type })
  const reload = () => isStillOpen() ? contractStore.reload() : undefined
  const catchUp = ifUnanswered(() => tell(ConfirmStep.REFRESH))
  return { contractId, isStillOpen, tell, reload, catchUp }
}

export async function startSubmit(): Promise<void> {
  if (contractStore.docLockInfoList.length) return showToast('当前有组件仍处于编辑状态，无法确认签约')
  const { contractId, tell, reload, catchUp } = beginStep()
  await startConfirmation({ contractId }).catch(catchUp)
  tell(ConfirmStep.SUBMITTED)
  await reload()
}

export async function backEdit(): Promise<void> {
  const { contractId, tell, reload, catchUp } = beginStep()
  await returnToEditing({ contractId, optUserId: userStore.userInfo.id }).catch(catchUp)
  tell(ConfirmStep.BACK_TO_EDIT)
  await reload()
}

/**
 * Approves for the user's own entry, and answers whether that has signed the contract. `entry` is the one that stood there when he was asked:
 * by now another text may be put to signature. `notes` is his legal name, for a contract that is signed at the provider.
 */
export async function contractConfirm(entry: ConfirmEntry | undefined, notes?: string): Promise<boolean> {
  const { contractId, tell, reload, isStillOpen, catchUp } = beginStep()
  const { contractObj, voteInfo, signaturesHeard } = contractStore
  if (!entry || voteInfo?.confirmMeInfo?.id !== entry.id) {
    showToast('该确认已结束')
    return false
  }
  await answerConfirmation({ confirmPartyId: entry.id, sts: 'APPROVED', notes }).catch(catchUp)
  // Until the contract is loaded, the footer would ask once more.
  voteInfo.confirmMeInfo.sts = 'APPROVED'
  const reloading = reload()
  if (isSignedAtProvider(contractObj.contType)) {
    tell(ConfirmStep.REFRESH)
    await reloading
    return false
  }
  const vote = await getSigningVote({ id: contractId })
  // While the answer was on its way, the other party may have signed too, and told everyone.
  const isNew = signaturesHeard === contractStore.signaturesHeard
  const isSigned = isNew && vote?.partyaSts === 'APPROVED' && vote.partybSts === 'APPROVED'
  if (isSigned) tell(ConfirmStep.BOTH_CONFIRMED)
  else await reloading
  return isSigned && isStillOpen()
}

/** Hands the confirmed contract to the provider of electronic signatures. False if another contract has been opened meanwhile. */
export async function sureSign(): Promise<boolean> {
  const { contractId, tell, reload, isStillOpen, catchUp } = beginStep()
  showLoading('加载中')
  await submitToProvider({ contractId }).finally(hideLoading).catch(catchUp)
  tell(ConfirmStep.REFRESH)
  void reload()
  return isStillOpen()
}
