import { readTime, type Time } from '@/common/date'
import { showToast } from '@/platform/feedback'
import { setStorage } from '@/platform/storage'
import type { AnswerHost } from './governance'
import { enterChannel } from './imUtils'

/** Opens a contract from outside its space. Once it has loaded, the space of the user's own party becomes the current one. */
export async function enterContract(contractId: number): Promise<void> {
  setStorage('goContractState', 1)
  await enterChannel(contractId)
}

/** Opens a contract that waits for the user, unless the time for it has run out since the list was loaded. */
export async function enterSigning(contractId: number, expTime: Time, { reload }: AnswerHost): Promise<void> {
  if ((readTime(expTime) ?? Infinity) >= Date.now()) return enterContract(contractId)
  showToast('申请已超时')
  await reload()
}
