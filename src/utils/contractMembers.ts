import { openPage } from '@/platform/navigation'
import { contractStore } from '@/store/contractStore'

const memberPages = {
  CONT_ENT_JOB: 'pages/group/channel-member',
  CONT_PRO: 'pages/group/project-contract-channel',
  CONT_ORG: 'pages/group/organize-channel-members',
  CONT_ORG_JOB: 'pages/group/organize-position-channel-members',
  CONT_INDUSTRY: 'pages/group/industrial-operation-ca-channel',
} as const

/** Opens the member page of the open contract. Each type has its own. */
export async function openContractMembers(): Promise<void> {
  const { contType, channelInfo } = contractStore.contractObj
  await openPage(memberPages[contType!], { id: channelInfo!.groupId })
}
