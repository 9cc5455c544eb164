import { showToast } from '@/platform/feedback'
import { openPage, whileHere } from '@/platform/navigation'
import { contractStore } from '@/store/contractStore'
import { enterContract } from './invitations'
import type { Act } from './notice'

/** Into the space of the user's own side. */
export const enterPartySpace: Act = async ({ contentData: { id, partyaSpaceId, partybSpaceId } }) => {
  const { partyType } = await whileHere(contractStore.getCurrentPeopleInfo(id))
  await contractStore.getSpaceContent(partyType === 'PARTY_A' ? partyaSpaceId : partybSpaceId)
  await openPage('pages/space-details/space-details')
}

export const enterSigning: Act = ({ templateType, expTime, contentData: { id, contractId } }, host) => {
  if (!expTime || expTime >= Date.now()) return enterContract(templateType === 'QYSHXG' ? id : contractId)
  showToast('申请已超时')
  host.reload()
}
