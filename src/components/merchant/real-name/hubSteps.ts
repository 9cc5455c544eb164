/** How the two steps of a receiving hub show their states. Which page each one opens is the hub's own matter. */
import { AuditStatus, isTurnedDown } from '@/api/merchant'
import { RealNameState } from '@/api/realName'

export interface StepState {
  tone: 'none' | 'waiting' | 'passed' | 'failed' | 'frozen' | 'void'
  text: string
  /** What is still to do after the passed review. */
  pending?: string
  button: string
}

const notApplied: StepState = { tone: 'none', text: '未申请', button: '去申请' }
const underReview: StepState = { tone: 'waiting', text: '审核中', button: '前往查看' }
const waitingFor = (pending: string): StepState => ({ tone: 'passed', text: '审核通过-', pending, button: '前往处理' })

export function businessStepOf(status?: AuditStatus): StepState | undefined {
  if (!status) return notApplied
  if (status === AuditStatus.UNDER_REVIEW) return underReview
  if (status === AuditStatus.PASSED) return { tone: 'passed', text: '审核通过', button: '前往查看' }
  if (isTurnedDown(status)) return { tone: 'failed', text: '审核拒绝/系统处理失败', button: '前往修改' }
}

export const realNameSteps: Record<RealNameState, StepState> = {
  [RealNameState.NOT_APPLIED]: notApplied,
  [RealNameState.UNDER_REVIEW]: underReview,
  [RealNameState.REJECTED]: { tone: 'failed', text: '审核驳回', button: '前往修改' },
  [RealNameState.CONFIRM_CONTACT]: waitingFor('待确认联系信息'),
  [RealNameState.VERIFY_SUB_MERCHANT]: waitingFor('待核实子商户号'),
  [RealNameState.VERIFY_ACCOUNT]: waitingFor('待账户验证'),
  [RealNameState.PASSED]: { tone: 'passed', text: '审核通过-已授权', button: '前往查看' },
  [RealNameState.FROZEN]: { tone: 'frozen', text: '已冻结', button: '前往处理' },
  [RealNameState.CANCELLED]: { tone: 'void', text: '已作废', button: '前往处理' },
}

/** A step without a state shows none, and one without a link has no button. */
export interface Step { state?: StepState, link?: string }
export interface Hub { business: Step, realName: Step, isBusinessPassed: boolean }
