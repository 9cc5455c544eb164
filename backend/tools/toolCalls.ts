/*
 * Answers which tools the caller holds, who else holds a given tool, and which financial rights he
 * has in a space. The user id comes from his login, and the input only says which node or space is
 * meant. The holdings are looked up per node, so the call that gets a space first finds the
 * caller's home in it.
 */
import { getFinanceAuth, RightFlag } from '@/api/finance'
import { FinanceRight, getHeldTools, getToolHolders, LockStatus, ToolCode } from '@/api/tool'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import { getTool } from './catalogue.ts'
import { holdersOf, holdingsOf, holds } from './holdings.ts'

/** The calls name an `occupantId`, which is not read: everybody is told only his own holdings. */
export function toolCalls(api: Api): void {
  const spaces = new Spaces(api)

  api.answer(getHeldTools, { opeId: read.id }, (user, { opeId }) => holdingsOf(api, user.id, opeId).map(({ toolCode, isLocked }) => {
    const { toolName, toolIcon, introduction } = getTool(toolCode)
    // The id joins node and tool, so one tool held at two nodes gives two distinct ids.
    return { id: `${opeId}-${toolCode}`, toolCode, toolName, toolIcon, introduction, lockStatus: isLocked ? LockStatus.LOCKED : LockStatus.OPEN }
  }))

  const holderQuery = { opeId: read.id, toolCode: read.oneOf(ToolCode), authKey: read.optional(read.text(100)) }
  api.answer(getToolHolders, holderQuery, (user, { opeId, toolCode, authKey }) => {
    const { spaceId } = spaces.getNode(opeId)
    // This stands before the lookup, so that nobody outside the space learns who its holders are.
    spaces.mustBeIn(user, spaceId)
    return holdersOf(api, opeId, toolCode, authKey).map(userId => ({ userId, ...spaces.personIn(spaceId, userId) }))
  })

  api.answer(getFinanceAuth, { spaceId: read.id }, (user, { spaceId }) => {
    const home = spaces.homeOf(user.id, spaceId)
    // Without a home in the space each flag is REFUSED and `holds` is not called, since there is
    // no node to ask about.
    const toFlag = (toolCode: ToolCode, right?: FinanceRight) =>
      home && holds(api, user.id, home.nodeId, toolCode, right) ? RightFlag.GRANTED : RightFlag.REFUSED
    return {
      hasFinance: toFlag(ToolCode.ENTERPRISE_FINANCE_MGMT),
      hasPayment: toFlag(ToolCode.ENTERPRISE_FINANCE_MGMT, FinanceRight.PAYMENT),
      hasExamine: toFlag(ToolCode.ENTERPRISE_FINANCE_MGMT, FinanceRight.EXAMINE),
      hasRefund: toFlag(ToolCode.ENTERPRISE_FINANCE_MGMT, FinanceRight.REFUND),
      hasReceipt: toFlag(ToolCode.ENTERPRISE_FINANCE_MGMT, FinanceRight.RECEIPT),
      hasAccount: toFlag(ToolCode.ENTERPRISE_ACCOUNT_MGMT),
    }
  })
}
