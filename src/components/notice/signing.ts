/*
 * Actions behind the buttons of contract notices. One finds out on which side of the contract the
 * user stands, makes that party's space the current one and opens its details page; the other two
 * pass the contract's id and the notice's expiry time on to `enterSigning`.
 */
import type { ContractData, NoticeData, SignedData } from '@/api/noticeData'
import { showToast } from '@/platform/feedback'
import { openPage, whileHere } from '@/platform/navigation'
import { switchToSpace } from '@/store/contractSpace'
import { contractStore } from '@/store/contractStore'
import { ContractTab } from '@/store/groupCard'
import { enterSigning } from '@/utils/signing'
import type { Act } from './notice'

/** Opens the space of the user's own party. */
export const enterPartySpace: Act<SignedData> = async ({ contentData: { id, partyaSpaceId, partybSpaceId } }) => {
  const identity = await whileHere(contractStore.loadIdentity(id))
  if (!identity) return showToast('您不在该合约内')
  // Any party type but `PARTY_B` leads to party A's space. The details page opens after the switch
  // has finished.
  await switchToSpace(identity.partyType === 'PARTY_B' ? partybSpaceId : partyaSpaceId)
  await openPage('pages/space-details/space-details')
}

export const openSigning: Act<ContractData> = ({ expTime, contentData }, host) => enterSigning(contentData.contractId, expTime, host)
export const openAmendment: Act<NoticeData['QYSHXG']> = ({ expTime, contentData }, host) => enterSigning(contentData.id, expTime, host, ContractTab.CONVERSATION)
