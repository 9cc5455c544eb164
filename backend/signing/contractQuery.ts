import { isInForce, toFlag, type ContractFilter, type ContractProgress, type StageContract } from '@/api/contract'
import { StageStatus } from '@/api/stage'
import { canSee, findContractMember, membersOf } from '../contracts/contracts.ts'
import type { Contract } from '../contracts/records.ts'
import { toMember } from '../contracts/subject.ts'
import type { Api } from '../core/api.ts'
import { stagesOf, statusOfStage, toStagePlan } from '../tasks/stages.ts'
import { toContractInfo } from './contractInfo.ts'

export function progressOf(api: Api, { id, isSigned, sts }: Contract): ContractProgress {
  if (!isSigned) return 'EDITING'
  if (!isInForce(sts)) return 'RE_EDIT'
  const statuses = stagesOf(api, id).map(statusOfStage)
  if (statuses.includes(StageStatus.OVERDUE)) return 'OVERDUE'
  return statuses.length > 0 && statuses.every(status => status === StageStatus.FINISHED) ? 'COMPLETE' : 'EXECUTION'
}

/** The one query behind every list of contracts. It finds only what the user may see, the newest first. */
export function queryContracts(api: Api, userId: number, filter: ContractFilter): Contract[] {
  const { contType, sourceId, industryId, partyaId, partybId, partybEntId, unionPartyId, unionPartyEntIds = [], stsList = [], signedFlag, stageSts } = filter
  const isAmong = (wanted: unknown, ...ids: (number | undefined)[]) => !wanted || ids.includes(Number(wanted))
  const rootId = api.world.table('nodes').get(sourceId)?.rootId

  return api.world.table('contracts').filter(canSee(api, userId)).reverse().filter(contract =>
    (!contType || contract.type === contType)
    && (!sourceId || contract.sourceId === rootId)
    && isAmong(industryId, contract.industryId)
    && isAmong(partyaId, contract.partyaId)
    && isAmong(partybId, contract.partybId)
    && isAmong(partybEntId, contract.partybEntId)
    && isAmong(unionPartyId, contract.partyaId, contract.partybId)
    && (!unionPartyEntIds.length || unionPartyEntIds.some(entId => isAmong(entId, contract.partyaEntId, contract.partybEntId)))
    && (!stsList.length || stsList.includes(contract.sts))
    && (!signedFlag || toFlag(contract.isSigned) === signedFlag)
    && (!stageSts || progressOf(api, contract) === stageSts)
    && (filter.myselfFlag !== 'Y' || !!findContractMember(api, contract.id, userId)))
}

export function toListItem(api: Api, userId: number, contract: Contract, { isHasModule, showModuleList }: ContractFilter = {}): StageContract {
  const members = membersOf(api, contract.id)
  return {
    ...toContractInfo(api, contract, type => isHasModule === 'Y' && (showModuleList?.includes(type) ?? true)),
    groupId: contract.groupId,
    joined: toFlag(members.some(member => member.userId === userId)),
    stageSts: progressOf(api, contract),
    ...toStagePlan(stagesOf(api, contract.id)),
    contractMemberList: members.map(member => toMember(api, contract, member)),
  }
}

/** The contract that a node has with the one above it. */
export const findContractBetween = ({ world }: Api, partyaId: number, partybId: number): Contract | undefined =>
  world.table('contracts').find(contract => contract.partyaId === partyaId && contract.partybId === partybId && contract.type !== 'CONT_INDUSTRY')
