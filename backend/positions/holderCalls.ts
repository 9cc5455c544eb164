/*
 * Answers who holds the positions of one node, and reads everything afresh on each call. The
 * handler checks the tool, sorts the node's members and finds the contracts that name each of them
 * as holder. Every contract then passes through toPosition, whose result depends on who is asking.
 */
import { toFlag } from '@/api/contract'
import { getPositionMembers, type HeldPosition } from '@/api/position'
import { SpaceType } from '@/api/space'
import { JoinOrder } from '@/api/spaceMember'
import { ToolCode } from '@/api/tool'
import { membersOf } from '../contracts/contracts.ts'
import type { Contract } from '../contracts/records.ts'
import { toMember as toContractMember } from '../contracts/subject.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { sortByJoinTime } from '../members/memberCalls.ts'
import { toMember } from '../members/toMember.ts'
import { Spaces } from '../spaces/spaces.ts'
import { mustHold } from '../tools/holdings.ts'

/** Who holds the positions of an enterprise or an organisation. A position counts from the moment that its holder has accepted the invitation. */
export function holderCalls(api: Api): void {
  const spaces = new Spaces(api)

  function toPosition(userId: number, contract: Contract): HeldPosition {
    const contractMemberList = membersOf(api, contract.id).map(member => toContractMember(api, contract, member))
    // This flag is about the viewer, not the holder: a governor who takes part in the contract
    // gets Y beside someone else's position.
    const joined = toFlag(contractMemberList.some(member => member.userId === userId))
    return { id: contract.id, contName: contract.name, sts: contract.sts, joined, contractMemberList }
  }

  api.answer(getPositionMembers, { opeId: read.id, joinTimeSort: read.optional(read.oneOf(JoinOrder)) }, (user, { opeId, joinTimeSort }) => {
    mustHold(api, user, opeId, spaces.spaceOf(opeId).kind === SpaceType.ENTERPRISE ? ToolCode.ENTERPRISE_POSITION_MGMT : ToolCode.ORG_ECO_POS_MGMT)
    return sortByJoinTime(spaces.membersOf(opeId), joinTimeSort).flatMap((member) => {
      // The contract's sts is not compared here, so unsigned positions are found too.
      const held = api.world.table('contracts').filter(({ partyaId, holderId }) => partyaId === opeId && holderId === member.userId)
      // An empty array makes flatMap drop the member, so people without a position do not appear.
      return held.length ? [{ ...toMember(api, member), contractRespList: held.map(contract => toPosition(user.id, contract)) }] : []
    })
  })
}
