/*
 * Leads from contract notices to the place where the user acts on them: the space of his own party
 * or the signing of a contract.
 */
import { openPage, whileHere } from '@/platform/navigation'
import { contractStore } from '@/store/contractStore'
import { enterSigning } from '@/utils/signing'
import type { Act } from './notice'

/** Opens the space of the user's own party. */
export const enterPartySpace: Act = async ({ contentData: { id, partyaSpaceId, partybSpaceId } }) => {
  const { partyType } = await whileHere(contractStore.getCurrentPeopleInfo(id))
  // Any party type but PARTY_A counts as party B. The space's content is awaited first, since the
  // page is opened without an id.
  await contractStore.getSpaceContent(partyType === 'PARTY_A' ? partyaSpaceId : partybSpaceId)
  await openPage('pages/space-details/space-details')
}

/**
 * For QYSHXG the data's `id` is passed on, for other codes its `contractId`.
 */
export const openSigning: Act = ({ templateType, expTime, contentData: { id, contractId } }, host) =>
  enterSigning(templateType === 'QYSHXG' ? id : contractId, expTime, host)
