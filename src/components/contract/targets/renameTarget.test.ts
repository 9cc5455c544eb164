import { expect, test, vi } from 'vitest'
import type { ModuleData, OrgTarget } from '@/api/contractModule'
import { sheet } from '@/platform/feedback'
import { contractStore } from '@/store/contractStore'
import { renameTarget } from './renameTarget'

const named = (targetName: string): OrgTarget => ({ targetName, timeLimitType: 'UNLIMITED' })
const read = () => ({ contractModuleResp: { id: 94, contractId: 9, moduleType: 'ORG_TARGET' }, orgTargetRespList: stored }) as ModuleData<'ORG_TARGET'>

let stored: OrgTarget[] = []
/** What becomes of the next saves. The others succeed. */
let faults: ('unsent' | 'unanswered')[] = []
vi.mock('@/api/contractModule', async original => ({
  ...await original<object>(),
  getModuleData: async () => read(),
  getModuleComments: async () => ({ data: [], totalCount: 0 }),
  async saveOrgTargets({ orgTargetRespList }: { orgTargetRespList: OrgTarget[] }) {
    const fault = faults.shift()
    if (fault !== 'unsent') stored = orgTargetRespList
    if (fault) throw { code: 5000, message: fault }
  },
}))
vi.mock('@/api/contract', async original => ({ ...await original<object>(), getContract: async () => ({ sts: 'EDITING' }) }))

const [ANEW, GIVE_UP, CLOSE, LEAVE_CONTRACT] = [0, 1, -1, -2]
test.each<[string, string[], typeof faults, number[], string[], boolean]>([
  ['that is still there', ['甲', '乙'], [], [], ['甲', '新'], true],
  ['that is still there, but whose name isn\'t sent', ['甲', '乙'], ['unsent'], [], ['甲', '乙'], false],
  ['that is gone, and wants the name as a new one', ['甲', '丙'], [], [ANEW], ['甲', '丙', '新'], true],
  ['that is gone, and says so only after leaving the contract', ['甲', '丙'], [], [LEAVE_CONTRACT, ANEW], ['甲', '丙', '新'], true],
  ['that is gone, and gives the name up', ['甲', '丙'], [], [GIVE_UP], ['甲', '丙'], true],
  ['that is gone, and goes back to writing', ['甲', '丙'], [], [CLOSE], ['甲', '丙'], false],
  ['that is gone, and whose name isn\'t sent', ['甲'], ['unsent', 'unsent'], [ANEW, ANEW, ANEW], ['甲', '新'], true],
  ['that is gone, and wants to try again only after leaving the contract', ['甲'], ['unsent'], [ANEW, LEAVE_CONTRACT, ANEW], ['甲'], false],
  ['that is gone, and whose name is stored without an answer', ['甲'], ['unanswered'], [ANEW], ['甲', '新'], false],
])('whoever renames a target %s', async (_, names, nextFaults, answers, expected, isSaved) => {
  stored = names.map(named)
  faults = [...nextFaults]
  Object.assign(contractStore, { openId: '9', contractObj: { id: 9, sts: 'EDITING', contractModuleList: [] }, currentPeopleInfo: { id: 1 } })
  contractStore.allModuleData.ORG_TARGET = read()

  const renaming = renameTarget({ target: named('乙'), index: 1, otherNames: ['乙', '新'] }, '新').then(() => true, () => false)
  for (const answer of answers) {
    await vi.waitFor(() => expect(sheet.value?.title).toContain('新'))
    if (answer === LEAVE_CONTRACT) contractStore.closeContract()
    else sheet.value!.answer(answer)
  }
  expect([await renaming, stored.map(({ targetName }) => targetName)]).toEqual([isSaved, expected])
})
