import { findModule } from '@/api/contractModule'
import { ifUnanswered } from '@/common/catchingUp'
import { openPage } from '@/platform/navigation'
import { sendContractFrame, toFrameModule } from '@/store/contractFrames'
import { contractStore } from '@/store/contractStore'
import { userStore } from '@/store/userStore'

const memberPages = {
  CONT_ENT_JOB: 'pages/group/channel-member',
  CONT_PRO: 'pages/group/project-contract-channel',
  CONT_ORG: 'pages/group/organize-channel-members',
  CONT_ORG_JOB: 'pages/group/organize-position-channel-members',
  CONT_INDUSTRY: 'pages/group/industrial-operation-ca-channel',
} as const

/** Opens the member page of the open contract. Each type has its own. */
export async function openContractMembers(): Promise<void> {
  const { contType, id: contractId } = contractStore.contractObj
  await openPage(memberPages[contType!], { contractId: contractId! })
}

/** A call with its input, so that the same change can be told from another one. */
interface PartyRequest { send: (input: never) => Promise<unknown>, input: object }
export const toRequest = <Input extends object>(send: (input: Input) => Promise<unknown>, input: Input): PartyRequest => ({ send, input })

export interface PartyChange {
  request: PartyRequest
  /** The people whom the request takes out of the channel. */
  removedIds?: number[]
  /** The user is one of them, and can't load the contract afterwards. */
  isLeaving?: boolean
}

/** Changes the people of the open contract, and then tells everyone's phone. The phones of the people who are removed leave the contract. */
export async function changeParties({ request, removedIds, isLeaving }: PartyChange): Promise<void> {
  const subject = findModule(contractStore.contractObj, 'SUBJECT')!
  const place = contractStore.framePlace
  await request.send(request.input as never).catch(ifUnanswered(() => contractStore.announceChange(subject, place)))
  if (isLeaving) sendContractFrame('moduleChange', userStore.userInfo, { ...place, regionId: subject.id }, toFrameModule(subject))
  if (removedIds) contractStore.announceRemoval(removedIds, place)
  // The reload isn't awaited, since the next change that the user confirms waits for this one.
  if (!isLeaving) void contractStore.announceChange(subject, place)
}
