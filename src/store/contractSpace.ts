import { hasSeats, type ContractIdentity, type ContractInfo } from '@/api/contract'
import { getEnterprise, getSpaceContent, SpaceType, type SpaceContent } from '@/api/space'
import { getMemberships } from '@/api/spaceMember'
import type { Id } from '@/common/call'
import { pageStack, topPage, whileHere } from '@/platform/navigation'
import { getCurrentSpace, setCurrentSpace } from './currentSpace'

/** Which space a contract's member works in. */

/** Loads a space and makes it the current one, for the next page. */
export async function switchToSpace(spaceId: Id): Promise<SpaceContent> {
  const space = await whileHere(getSpaceContent({ spaceId }))
  setCurrentSpace(space)
  return space
}

export const findEnterpriseSpace = async (entId?: number): Promise<number | undefined> => entId && (await getEnterprise({ entId })).spaceId

/** Without a current space the user is a member of none. */
export async function isInCurrentSpace(userId: Id): Promise<boolean> {
  const { id: spaceId, opeId, spaceType } = getCurrentSpace()
  return !!spaceId && !!(await getMemberships({ spaceId, opeId: opeId!, spaceType: spaceType!, userId }))?.length
}

async function findOwnSpace(contract: ContractInfo, { id, partyType, memberTagList }: ContractIdentity): Promise<number | undefined> {
  const { contType, partyaId, partyaEntId, partyaSpaceId, partybEntId, partybSpaceId } = contract
  const isPartyA = partyType === 'PARTY_A'
  if (hasSeats(contType) || contType === 'CONT_INDUSTRY') {
    if (!partyType) return undefined
    if (hasSeats(contType)) return isPartyA ? partyaSpaceId : partybSpaceId
    return findEnterpriseSpace(isPartyA ? partyaEntId : partybEntId)
  }
  if (contType === 'CONT_ORG_JOB' && memberTagList.includes('AUTHORIZER')) {
    const memberships = await getMemberships({ spaceId: partyaSpaceId, opeId: partyaId, spaceType: SpaceType.ORGANISATION, userId: id })
    // Party B's authorised person is a stranger to party A's enterprise too, so he works in his own.
    if (!memberships?.length) return findEnterpriseSpace(partyType === 'PARTY_B' ? partybEntId : partyaEntId)
  }
  return partyaSpaceId
}

/** Makes the space of the user's party the current one, unless he has left the contract's page by the time that it is loaded. */
export async function setSpaceData(contract: ContractInfo, identity: ContractIdentity, page = topPage()): Promise<void> {
  const spaceId = await findOwnSpace(contract, identity)
  if (!spaceId) return
  const space = await getSpaceContent({ spaceId })
  if (!page || pageStack.includes(page)) setCurrentSpace(space, page)
}
