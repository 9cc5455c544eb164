/*
 * Reads and sets the income ratio of a space. Reading needs membership and gives null until a
 * ratio exists. Creating and modifying share one save, which makes its checks before it touches
 * the table, so a refused call leaves the stored ratio as it was.
 */
import { createIncomeRatio, getIncomeRatio, modifyIncomeRatio, type IncomeRatio } from '@/api/postRule'
import { ToolCode } from '@/api/tool'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import { mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'

/** The one ratio in which an enterprise shares income with its employees. */
export function ratioCalls(api: Api): void {
  const spaces = new Spaces(api)
  const ratios = api.world.table('incomeRatios')
  const findRatio = (spaceId: number) => ratios.find(ratio => ratio.spaceId === spaceId)

  api.answer(getIncomeRatio, { spaceId: read.id }, (user, { spaceId }) => {
    spaces.mustBeIn(user, spaceId)
    return findRatio(spaceId) ?? null
  })

  /** Of two people who both set the first ratio, the later one changes it. */
  function save(user: User, ratio: Omit<IncomeRatio, 'id' | 'opeId'>) {
    // The node is derived from the space, so the tool is checked where the ratio belongs.
    const opeId = spaces.mainNodeOf(ratio.spaceId).id
    mustHold(api, user, opeId, ToolCode.ENTERPRISE_POSITION_RULE)
    // Each share alone may be anything from 0 to 100, but 30 and 60 make 90 and are refused.
    if (ratio.employeeRatio + ratio.enterpriseRatio !== 100) throw new Refusal('比例之和需等于100')
    const stored = findRatio(ratio.spaceId)
    // Assigning into the row keeps its id and opeId.
    if (stored) Object.assign(stored, ratio)
    else ratios.add({ ...ratio, opeId })
  }

  const input = { spaceId: read.id, employeeRatio: read.integer(0, 100), enterpriseRatio: read.integer(0, 100) }
  api.answer(createIncomeRatio, input, save)
  api.answer(modifyIncomeRatio, input, save)
}
