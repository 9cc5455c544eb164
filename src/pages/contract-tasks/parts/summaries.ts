import { isInForce, type ContractProgress, type StageContract } from '@/api/contract'
import { StageStatus } from '@/api/stage'
import type { InternalGroupSummary, StagePlan } from '@/api/taskGroup'
import type { Id } from '@/common/call'
import { isSame } from '@/common/isSame'
import { getUserId } from '@/common/login'
import type { Tone } from '@/common/tone'
import { pageLink } from '@/platform/navigation'
import { getReEdit, QueryFlag } from '@/utils/task'

export const ListKind = { CONTRACTS: 1, GROUPS: 2 } as const
export type ListKind = typeof ListKind[keyof typeof ListKind]

interface State { name: string, tone: Tone }

/** A contract or a task group as the overview shows it. */
export interface Summary { id: number, name: string, unitName?: string, state?: State, plan: StagePlan, isJoined?: boolean, link: string }

const contractStates: Partial<Record<ContractProgress | 'OTHER', State>> = {
  EDITING: { name: '签约中', tone: 'warning' },
  EXECUTION: { name: '执行中', tone: 'brand' },
  OVERDUE: { name: '逾期', tone: 'danger' },
  COMPLETE: { name: '已完成', tone: 'success' },
  RE_EDIT: { name: '改约', tone: 'warning' },
  OTHER: { name: '未知', tone: 'plain' },
}

const groupStates = {
  [StageStatus.UNDER_WAY]: contractStates.EXECUTION,
  [StageStatus.FINISHED]: contractStates.COMPLETE,
  [StageStatus.OVERDUE]: contractStates.OVERDUE,
}

export function summariseContract(contract: StageContract): Summary {
  const { id, contName, sts, stageSts, joined, contractMemberList } = contract
  const isPartyB = contractMemberList.some(({ userId, memberTagList }) => isSame(userId, getUserId()) && memberTagList.includes('PARTY_B'))
  const link = pageLink('pages/contract-tasks/tasks-list', {
    id,
    contName,
    isSignSucessed: isInForce(sts) ? QueryFlag.YES : QueryFlag.NO,
    isReEdit: getReEdit(contract),
    taskType: ListKind.CONTRACTS,
    partyB: isPartyB ? 1 : 0,
  })
  return { id, name: contName, state: contractStates[stageSts], plan: contract, isJoined: joined === 'Y', link }
}

export function summariseGroup(group: InternalGroupSummary, spaceId: Id): Summary {
  const { opeId, spaceType, proName, parentProName: unitName, stageStatus } = group
  const link = pageLink('pages/contract-tasks/tasks-list', { spaceId, partyB: 0, opeId, spaceType, contName: proName, unitName, taskType: ListKind.GROUPS })
  return { id: opeId, name: proName, unitName, state: groupStates[stageStatus!] ?? { name: '暂无阶段任务', tone: 'plain' }, plan: group, link }
}
