import { SpaceType } from '@/api/space'
import { enterpriseOf } from '../contracts/contracts.ts'
import type { Contract } from '../contracts/records.ts'
import type { Api } from '../core/api.ts'
import type { Space } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'

/** The contracts in which an enterprise is one of the parties. */
export function contractsOfEnterprise(api: Api, enterprise: Space): Contract[] {
  const { id: entId } = new Spaces(api).mainNodeOf(enterprise.id)
  return api.world.table('contracts').filter(contract => [enterpriseOf(contract, 'PARTY_A'), enterpriseOf(contract, 'PARTY_B')].includes(entId))
}

/**
 * The ids of a space's industries. An organisation or project is founded in one.
 * An enterprise also joins an industry by signing its operation contract, or when an employee works in one of its spaces.
 * The industries with a contract come before the others, since the contract tool opens on the first.
 */
export function industriesOf(api: Api, space: Space): number[] {
  const ids = [space.industryId]
  if (space.kind === SpaceType.ENTERPRISE) {
    const spaces = new Spaces(api)
    const { id: entId } = spaces.mainNodeOf(space.id)
    const workplaces = spaces.memberships.filter(member => member.entId === entId).map(({ spaceId }) => spaces.getSpace(spaceId))
    const operations = contractsOfEnterprise(api, space).filter(({ type, isSigned }) => type === 'CONT_INDUSTRY' && isSigned)
    ids.push(...[...operations, ...workplaces].map(({ industryId }) => industryId))
  }
  return [...new Set(ids)].filter(id => id !== undefined)
}
