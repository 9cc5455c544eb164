import type { ToolGrant } from '@/api/tool'
import type { Api } from '../core/api.ts'
import { lastVersion } from './contracts.ts'
import type { Contract, Post, Terms } from './records.ts'

/** What signed contracts say, for the other areas. An amendment changes none of it before it is signed too. */

export const signedTermsOf = (api: Api, contract: Contract): Terms | undefined => lastVersion(api, contract)?.terms
export const signedNameOf = (api: Api, contract: Contract): string => lastVersion(api, contract)?.shown.contName ?? contract.name

const findSigned = ({ world }: Api, test: (contract: Contract) => boolean) => world.table('contracts').filter(contract => contract.isSigned && test(contract))
const toolsIn = (api: Api, contracts: Contract[]) => contracts.flatMap(contract => signedTermsOf(api, contract)!.tools)

/** The signed position contracts of an enterprise or an organisation. Each has a `holderId`. */
export const positionsOf = (api: Api, nodeId: number): Contract[] => findSigned(api, ({ holderId, partyaId }) => !!holderId && partyaId === nodeId)

export const toolsGrantedToPerson = (api: Api, userId: number, nodeId: number): ToolGrant[] =>
  toolsIn(api, positionsOf(api, nodeId).filter(({ holderId }) => holderId === userId))

export const toolsGrantedToOrganisation = (api: Api, nodeId: number): ToolGrant[] =>
  toolsIn(api, findSigned(api, ({ type, partybId }) => type === 'CONT_ORG' && partybId === nodeId))

/** The posts that the contracts of a project have given to people. */
export function postsOf(api: Api, spaceId: number): (Post & { userId: number, contractId: number })[] {
  const contracts = findSigned(api, ({ sourceId }) => api.world.table('nodes').get(sourceId)?.spaceId === spaceId)
  return contracts.flatMap(contract => signedTermsOf(api, contract)!.posts
    .flatMap(({ userId, ...post }) => userId ? [{ ...post, userId, contractId: contract.id }] : []))
}
