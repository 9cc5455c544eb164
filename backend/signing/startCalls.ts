import { contractTypeNames, startEnterprisePosition, startOrganisationContract, startOrganisationPosition, startProjectContract } from '@/api/contract'
import { ToolCode } from '@/api/tool'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import { mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import { toContractInfo } from './contractInfo.ts'
import { findContractBetween } from './contractQuery.ts'
import { startContract } from './startContract.ts'

/** The four ways in which a user starts a contract. Each needs a tool of party A's node, which also settles the kind of its space. */
export function startCalls(api: Api): void {
  const spaces = new Spaces(api)

  const betweenNodes = { partyaId: read.id, partybId: read.id, contName: read.words(50) }
  const startBetweenNodes = (type: 'CONT_ORG' | 'CONT_PRO', toolCode: ToolCode) =>
    (user: User, { partyaId, partybId, contName }: { partyaId: number, partybId: number, contName: string }) => {
      mustHold(api, user, partyaId, toolCode)
      const lower = spaces.getNode(partybId)
      if (lower.parentId !== partyaId) throw new Refusal('只能与直属下级签约')
      if (findContractBetween(api, partyaId, partybId)) throw new Refusal('该合约已创建')
      if (lower.isSigned) throw new Refusal('对方已完成签约')
      return toContractInfo(api, startContract(api, { type, name: contName, initiatorId: user.id, partyaId, partybId }))
    }
  api.answer(startOrganisationContract, betweenNodes, startBetweenNodes('CONT_ORG', ToolCode.ORG_CREATE_SUB))
  api.answer(startProjectContract, betweenNodes, startBetweenNodes('CONT_PRO', ToolCode.PROJECT_CREATE_WORKGROUP))

  api.answer(startEnterprisePosition, { partyaId: read.id }, (user, { partyaId }) => {
    mustHold(api, user, partyaId, ToolCode.ENTERPRISE_POSITION_MGMT)
    return toContractInfo(api, startContract(api, { type: 'CONT_ENT_JOB', name: contractTypeNames.CONT_ENT_JOB, initiatorId: user.id, partyaId }))
  })

  api.answer(startOrganisationPosition, { partyaId: read.id, partyaEntId: read.optional(read.id) }, (user, { partyaId, partyaEntId }) => {
    mustHold(api, user, partyaId, ToolCode.ORG_ECO_POS_MGMT)
    // Only the enterprise that runs the organisation can be named. Otherwise the initiator's own stands behind party A.
    const isBehind = spaces.spaceOf(spaces.getNode(partyaId).rootId).operatorEntId === partyaEntId
    const draft = { name: contractTypeNames.CONT_ORG_JOB, initiatorId: user.id, partyaId, partyaEntId: isBehind ? partyaEntId : undefined }
    return toContractInfo(api, startContract(api, { type: 'CONT_ORG_JOB', ...draft }))
  })
}
