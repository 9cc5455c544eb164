import type { Id } from '@/common/call'
import { readTime, type Time } from '@/common/date'
import { showToast } from '@/platform/feedback'
import { ContractTab } from '@/store/groupCard'
import type { AnswerHost } from './governance'
import { enterChannel } from './openChat'

/** Opens a contract from outside its space. */
export const enterContract = (contractId: Id, tab?: number): Promise<void> => enterChannel(contractId, { tab, isFromOutside: 1 })

/**
 * Opens a contract that waits for the user, unless the time for it has run out since the list was loaded.
 * The buttons for signing stand below the contract, but a request to amend it is answered in the conversation.
 */
export async function enterSigning(contractId: number, expTime: Time, { reload }: AnswerHost, tab: number = ContractTab.CONTRACT): Promise<void> {
  if ((readTime(expTime) ?? Infinity) >= Date.now()) return enterContract(contractId, tab)
  showToast('申请已超时')
  await reload()
}
