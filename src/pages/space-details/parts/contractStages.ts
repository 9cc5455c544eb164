/** The stages of a contract. Amber waits for people, blue is under way, green is done, red is late. */
export const contractStages = {
  EDITING: { name: '在签', tone: 'warning' },
  EXECUTION: { name: '执行', tone: 'brand' },
  RE_EDIT: { name: '改约', tone: 'warning' },
  COMPLETE: { name: '完成', tone: 'success' },
  OVERDUE: { name: '逾期', tone: 'danger' },
} as const

export type ContractStage = keyof typeof contractStages

const executing = ['SIGNED_SUCCESS', 'REDIT_CONFIRMING']
const signing = ['SIGN_CONFIRMING', 'PRE_SIGN', 'START_SIGN', 'SIGNING']

/** Some lists name the step of the signing in place of the stage. */
export function findContractStage(stageSts = '', signedFlag?: string): ContractStage | undefined {
  if (stageSts in contractStages) return stageSts as ContractStage
  if (executing.includes(stageSts)) return 'EXECUTION'
  if (!signing.includes(stageSts) || !signedFlag) return
  return signedFlag === 'Y' ? 'RE_EDIT' : 'EDITING'
}
