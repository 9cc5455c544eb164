import { openPage } from '@/platform/navigation'
import { contractStore, type ComplaintParam } from '@/store/contractStore'

/** Begins a complaint. Its target travels in the store, since a comment's whole text is no matter for an address. */
export function openComplaint(target: Omit<ComplaintParam, 'subType' | 'contractType'> & Partial<ComplaintParam>): Promise<unknown> {
  contractStore.setCurrentComplaintParam({ subType: '', contractType: '', ...target })
  return openPage('pages/complaint/complaint-type')
}
