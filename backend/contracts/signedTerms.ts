import type { ToolGrant } from '@/api/tool'
import type { Api } from '../core/api.ts'

export { postsOf } from './contractCalls.ts'

/** Contracts have no tool module yet, so they grant nothing. */
export const toolsGrantedToOrganisation = (_api: Api, _nodeId: number): ToolGrant[] => []
export const toolsGrantedToPerson = (_api: Api, _userId: number, _nodeId: number): ToolGrant[] => []

export const positionsOf = ({ world }: Api, nodeId: number) => world.table('contracts')
  .filter(({ type, isSigned, partyaId }) => isSigned && ['CONT_ORG_JOB', 'CONT_ENT_JOB'].includes(type) && partyaId === nodeId)
  .map(contract => ({ ...contract, holderId: contract.partybId }))

export const representsSignedParty = ({ world }: Api, userId: number, nodeId: number): boolean =>
  world.table('contractMembers').filter(row => row.userId === userId && row.isAgent)
    .some(({ contractId, party }) => world.table('contracts').get(contractId)![party === 'PARTY_A' ? 'partyaId' : 'partybId'] === nodeId)
