import { isInForce } from '@/api/contract'
import { parties } from '@/api/contractMember'
import { AddType, CheckStatus, CheckType, createStage, deleteStage, findStageCandidates, modifyContractStage, modifyGroupStage, ModifyType, restoreStage, type Span } from '@/api/stage'
import { isWithExecutors } from '@/api/task'
import { groupStageName } from '@/api/taskGroup'
import { findContractMember, getEditableContract, membersOf, mustBeEditing, mustBeMember } from '../contracts/contracts.ts'
import { modulesOf } from '../contracts/modules.ts'
import { toMember } from '../contracts/subject.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { checkSpan } from './days.ts'
import { getGroupNode } from './groups.ts'
import { amend, markDeleted, mustNotBeDeleted, unmarkDeleted, wasNeverSigned } from './marks.ts'
import { checkers, idsOf, span } from './readers.ts'
import type { StageRow } from './records.ts'
import { getVisibleStage, isFullMember, mustPlanForGroup } from './rights.ts'
import { toCheckers } from './rounds.ts'
import { addGroupStage, addStage, removeStage } from './stages.ts'

const fields = {
  stageName: read.optional(read.text(140).trim(), ''),
  checkStandard: read.optional(read.text(1000), ''),
  checkType: read.optional(read.oneOf([CheckType.ANY, CheckType.ALL]), CheckType.ALL),
  userInfos: read.optional(checkers, []),
  ...span,
}

interface Acceptance extends Pick<StageRow, 'checkStandard' | 'checkType'> { checkerIds: number[] }

/** Planning the stages of contracts and of task groups. */
export function stageCalls(api: Api): void {
  /** A contract's stages are accepted by party A, a task group's by its own members. */
  function checkCheckers({ contractId, nodeId }: { contractId?: number, nodeId?: number }, userIds: number[]) {
    if (!userIds.length) throw new Refusal('请选择验收人！')
    const mayCheck = (userId: number) => contractId ? findContractMember(api, contractId, userId)?.party === 'PARTY_A' : isFullMember(api, userId, nodeId!)
    if (!userIds.every(mayCheck)) throw new Refusal(contractId ? '验收人须是合约的甲方成员' : '验收人须是该内部任务组的成员')
  }

  api.answer(findStageCandidates, { id: read.id, memberTagList: read.list(read.oneOf(parties)) }, (user, { id, memberTagList }) => {
    const { contract } = mustBeMember(api, user.id, api.world.table('contracts').find(({ channelId }) => channelId === id)?.id ?? 0)
    const members = membersOf(api, contract.id).filter(({ party }) => party && memberTagList.includes(party))
    return members.map(member => ({ ...toMember(api, contract, member), role: member.isAgent ? '签约代表' : '成员' }))
  })

  function checkContractStage(stageName: string) {
    if (!stageName) throw new Refusal('请输入合约阶段名称')
  }

  function checkGroupStage(stageName: string, times: Span) {
    if (!groupStageName.test(stageName)) throw new Refusal('请输入中、英文、数字以及常用符号，最多50字')
    readTimes(times)
  }

  const anyId = read.optional(read.id)
  const place = { contractId: anyId, opeId: anyId, addType: read.optional(read.oneOf(AddType)), compareStageId: anyId }
  api.answer(createStage, { ...fields, ...place }, (user, { contractId, opeId, userInfos, ...rest }) => {
    const draft = { ...rest, checkerIds: idsOf(userInfos) }
    if (contractId) {
      const contract = getEditableContract(api, user.id, contractId)
      if (!modulesOf(api, contractId).some(({ type }) => type === 'STAGES_TASKS')) throw new Refusal('该合约没有阶段任务')
      checkContractStage(draft.stageName)
      checkCheckers({ contractId }, draft.checkerIds)
      addStage(api, contract, draft)
      return
    }
    const { id: nodeId } = getGroupNode(api, opeId)
    mustPlanForGroup(api, user.id, nodeId)
    checkGroupStage(draft.stageName, draft)
    checkCheckers({ nodeId }, draft.checkerIds)
    addGroupStage(api, nodeId, draft)
  })

  /** A round that is running or has passed keeps its checkers and its mode, since verdicts have been given under them. */
  function readAcceptance(stage: StageRow, { checkerIds, checkType, checkStandard }: Acceptance): Partial<StageRow> {
    checkCheckers(stage, checkerIds)
    const next = toCheckers(checkerIds, stage.checkers)
    const isSame = checkType === stage.checkType && next.length === stage.checkers.length && next.every(checker => stage.checkers.includes(checker))
    if (!isWithExecutors(stage) && !isSame) throw new Refusal('阶段验收中或已通过，无法修改验收人或验收方式')
    return { checkers: next, checkType, checkStandard }
  }

  function readTimes(times: Span): Span {
    if (!times.startTime) throw new Refusal('请设置阶段的起始时间')
    checkSpan(times)
    return times
  }

  /** What a contract's parties have accepted stays. A task group is free to rework its own plan. */
  function getChangeableStage(userId: number, id: number): StageRow {
    const stage = getVisibleStage(api, userId, id)
    if (stage.contractId && stage.checkStatus === CheckStatus.PASSED) throw new Refusal('验收通过，不可修改或删除')
    return stage
  }

  for (const modify of [modifyGroupStage, modifyContractStage]) {
    api.answer(modify, { id: read.id, modifyType: read.oneOf(ModifyType), ...fields }, (user, { id, modifyType, stageName, startTime, endTime, ...rest }) => {
      const stage = getChangeableStage(user.id, id)
      const times = { startTime, endTime }
      const isTimeOnly = modifyType === ModifyType.TIME
      const acceptance = () => readAcceptance(stage, { ...rest, checkerIds: idsOf(rest.userInfos) })

      if (!stage.contractId) {
        mustPlanForGroup(api, user.id, stage.nodeId)
        if (!isTimeOnly) checkGroupStage(stageName, times)
        Object.assign(stage, isTimeOnly ? readTimes(times) : { stageName, ...times, ...acceptance() })
        return
      }

      // How a stage is accepted is all that can change without an amendment.
      const { contract, member } = mustBeMember(api, user.id, stage.contractId)
      if (isInForce(contract.sts) && !isTimeOnly) {
        if (member.party !== 'PARTY_A') throw new Refusal('此功能仅有甲方成员可操作')
        Object.assign(stage, acceptance())
        return
      }

      mustBeEditing(contract)
      mustNotBeDeleted(stage)
      if (!isTimeOnly) checkContractStage(stageName)
      amend(stage, isTimeOnly ? readTimes(times) : { stageName, ...acceptance() })
    })
  }

  api.answer(deleteStage, { id: read.id }, (user, { id }) => {
    const stage = getChangeableStage(user.id, id)
    if (stage.contractId) getEditableContract(api, user.id, stage.contractId)
    else mustPlanForGroup(api, user.id, stage.nodeId)
    if (stage.contractId && !wasNeverSigned(stage)) markDeleted(stage)
    else removeStage(api, stage)
  })

  api.answer(restoreStage, { id: read.id }, (user, { id }) => {
    const stage = getVisibleStage(api, user.id, id)
    if (!stage.contractId) throw new Refusal('该阶段不属于合约')
    getEditableContract(api, user.id, stage.contractId)
    unmarkDeleted(stage)
  })
}
