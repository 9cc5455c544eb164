import { ToolCode } from '@/api/tool'
import { areChangesSaved } from '@/store/contractSaves'
import { contractStore } from '@/store/contractStore'

/** What keeps the parties from confirming: a module in somebody's hands, one that isn't complete, or a text that tells the reason. */
type Obstacle = 'editing' | 'incomplete' | { text: string }

const isFinanceWithoutRights = () => contractStore.allModuleData.TOOL?.toolRespListModule.some(({ toolCode, selectedFlag, toolAuths }) =>
  toolCode === ToolCode.ENTERPRISE_FINANCE_MGMT && selectedFlag === 'Y' && toolAuths.every(right => right.selectedFlag !== 'Y'))

export async function findConfirmObstacle(): Promise<Obstacle | undefined> {
  // Nothing can be saved once the confirmation has begun, and both would sign the old text.
  if (!await areChangesSaved()) return { text: '您的修改未能保存，请确认内容后重试' }
  const { contractObj } = contractStore
  // A module that hasn't arrived would pass as complete.
  const missing = contractObj.contractModuleList.filter(({ moduleType }) => !contractStore.allModuleData[moduleType])
  await Promise.all(missing.map(({ id, moduleType }) => contractStore.loadContent(id, moduleType)))

  if (contractStore.docLockInfoList.length) return 'editing'
  if (Object.values(contractStore.allModuleData).some(({ showFlag, completeFlag }) => showFlag === 'Y' && completeFlag === 'N')) return 'incomplete'
  if (contractObj.contType === 'CONT_ENT_JOB' && isFinanceWithoutRights()) return { text: '请您勾选财务管理工具功能权限' }
}
