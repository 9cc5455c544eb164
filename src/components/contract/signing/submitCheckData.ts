import { ToolCode } from '@/api/tool'
import { showToast } from '@/platform/feedback'
import { areChangesSaved } from '@/store/contractSaves'
import { contractStore } from '@/store/contractStore'

const isFinanceWithoutRights = () => contractStore.allModuleData.TOOL?.toolRespListModule.some(({ toolCode, selectedFlag, toolAuths }) =>
  toolCode === ToolCode.ENTERPRISE_FINANCE_MGMT && selectedFlag === 'Y' && toolAuths.every(right => right.selectedFlag !== 'Y'))

/** "发起确认": shows what still stands in the way, or asks whether to start. */
export async function submitCheckData(): Promise<void> {
  const { openId, contractObj } = contractStore
  // Nothing can be saved once the confirmation has begun, and both would sign the old text.
  if (!await areChangesSaved()) return showToast('您的修改未能保存，请确认内容后重试')
  // A module that hasn't arrived would pass as complete.
  const missing = contractObj.contractModuleList.filter(({ moduleType }) => !contractStore.allModuleData[moduleType])
  await Promise.all(missing.map(({ id, moduleType }) => contractStore.getModuleData(id, moduleType)))
  if (contractStore.openId !== openId) return
  const { allModuleData } = contractStore

  if (contractStore.docLockInfoList.length) contractStore.editDialog = true
  else if (Object.values(allModuleData).some(({ showFlag, completeFlag }) => showFlag === 'Y' && completeFlag === 'N')) contractStore.notWrittenDialog = true
  else if (contractObj.contType === 'CONT_ENT_JOB' && isFinanceWithoutRights()) showToast('请您勾选财务管理工具功能权限')
  else contractStore.againDialog = true
}
