import type { ContractAmendCard } from '@/api/cards'
import type { ContractType } from '@/api/contract'

/** The text and tone of each status of an amendment request. */
export const states: Record<ContractAmendCard['status'], { tone: string, text: string, more?: string }> = {
  PROCESSING: { tone: 'bg-warning-soft text-warning-deep', text: '超时未完成操作视为申请失败' },
  APPROVED: { tone: 'bg-success-soft text-success-deep', text: '改约申请已通过', more: '现在可以前往合约视图编辑新版合约了' },
  FAILED: { tone: 'bg-danger-soft text-danger-deep', text: '改约申请被拒绝' },
  TIMEOUT: { tone: 'bg-well text-sub', text: '申请超时未获通过' },
  REPLACED: { tone: 'bg-well text-sub', text: '改约申请已结束' },
}

/** The chip for each answer of a party. */
export const answers = {
  APPROVED: { tone: 'success', text: '已同意' },
  FAILED: { tone: 'danger', text: '已拒绝' },
  PENDING: { tone: 'brand', text: '未操作' },
  PROCESSING: { tone: 'brand', text: '未操作' },
} as const

/** The card's question for each contract type. */
export const questions: Record<ContractType, string> = {
  CONT_PRO: '您是该项目合约中的:',
  CONT_ORG: '您是该组织合约中的:',
  CONT_ENT_JOB: '您是该企业岗位合约中的:',
  CONT_INDUSTRY: '您是该产业运营合约中的:',
  CONT_ORG_JOB: '您是该组织岗位合约中的:',
}

/** The titles of the two parties' representatives. */
export const getRoleNames = (type?: ContractType): [string, string] =>
  type === 'CONT_ORG_JOB' ? ['合约发起人', '受任方代表'] : ['甲方代表', '乙方代表']
