import { TargetRole } from '@/api/memberTool'
import { GovernanceModel, SpaceType } from '@/api/space'
import { RoleChangeType } from '@/api/vote'

const { APPOINT, DISMISS, REMOVE } = RoleChangeType
const { GOVERNOR_DECIDES, GOVERNORS_VOTE, MEMBERS_VOTE } = GovernanceModel

/** The three changes to a member: how each is sent, and how it is told in the list, in its vote's panel and when it is in force. */
export const changes: Record<RoleChangeType, { roleKey: TargetRole, icon: string, pending: string, heading: string, working?: string, done: string }> = {
  [APPOINT]: {
    roleKey: TargetRole.MANAGER,
    icon: 'ph-seal-check',
    pending: '设为治理人投票中...',
    heading: '设置为治理人的提议正在投票中...',
    working: '设置治理人中...',
    done: '设置治理人成功',
  },
  [DISMISS]: {
    roleKey: TargetRole.USER,
    icon: 'ph-prohibit',
    pending: '治理人免职投票中...',
    heading: '免去治理人身份的提议投票中...',
    working: '免除治理中...',
    done: '免除治理人成功',
  },
  [REMOVE]: { roleKey: TargetRole.OTHER, icon: 'ph-trash', pending: '移除投票中...', heading: '移除成员的提议正在投票中...', done: '移除成功' },
}

/** What the banner says of a governance model. `word` names the kind of space. */
export const describeModel = (model: GovernanceModel, word: string): string => ({
  [GOVERNOR_DECIDES]: `治理人对${word}的设置结果将在操作后直接生效`,
  [GOVERNORS_VOTE]: `${word}内重要的设置项需要所有治理人投票表决后，按多数人意见执行最终结果`,
  [MEMBERS_VOTE]: `更改任何${word}内重要设置项都需要全体${word}成员进行投票，按多数人意见执行最终结果`,
})[model]

export interface DialogTexts { title: string, text?: string, button: string }

/** The question before a change that is in force at once. */
export const getDialogTexts = (type: RoleChangeType, spaceType: SpaceType): DialogTexts => ({
  [APPOINT]: spaceType === SpaceType.PROJECT
    ? { title: '设置治理人身份', text: '是否确认要将此成员设置为治理人？', button: '确认设置' }
    : { title: '是否确认要将此成员设置为治理人？', button: '确认设置' },
  [DISMISS]: { title: '免去治理人身份', text: '是否确认要免去该成员的治理人身份？', button: '确认免除' },
  [REMOVE]: { title: '是否确认要删除该成员？', button: '确认删除' },
})[type]

export interface SheetTexts { title: string, note?: string, question: string }

export const usualSheetTexts: SheetTexts = {
  title: '当前项目管理模式',
  note: '项目内重要的设置项需要所有治理人投票表决后，按多数人意见执行最终结果。',
  question: '确认发起投票并直接提交“同意”？',
}

/** The question before a vote is started. */
export function getSheetTexts(type: RoleChangeType, spaceType: SpaceType, model: GovernanceModel): SheetTexts {
  if (spaceType === SpaceType.PROJECT) return usualSheetTexts
  if (type === REMOVE) return { ...usualSheetTexts, note: '移除成员需要组织数字空间内所有治理人参与投票表决', question: '是否确认发起投票并直接提交“同意”意见？' }
  return model === MEMBERS_VOTE ? { title: '所有企业成员参与投票表决', question: usualSheetTexts.question } : usualSheetTexts
}
