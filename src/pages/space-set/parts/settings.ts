import { AccessRule, accessRuleNames, GovernanceModel, governanceModelNames, SpaceType } from '@/api/space'
import type { JoinApprover, SettingOption, Settings, SpaceSettings } from '@/api/spaceSettings'

export interface SettingChoice<Code> { id: Code, title: string, desc: string, extraBtn?: string }

/** The settings as the form holds them. Names stand in for the avatars of approvers who have no picture. */
export interface SettingsDraft extends Settings { accessRuleMemberList: (JoinApprover & { nickName?: string })[] }

export function getModelChoices(spaceType?: SpaceType): SettingChoice<GovernanceModel>[] {
  const body = spaceType === SpaceType.ORGANISATION || spaceType === SpaceType.ENTERPRISE ? '企业' : '项目部'
  return [
    { id: GovernanceModel.GOVERNOR_DECIDES, desc: '具有治理权的成员可直接完成重要决策的操作' },
    { id: GovernanceModel.GOVERNORS_VOTE, desc: `仅有${body}治理人可参与重要决策的投票` },
    { id: GovernanceModel.MEMBERS_VOTE, desc: `重要决策需要${body}内全员范围进行投票` },
  ].map(choice => ({ ...choice, title: governanceModelNames[choice.id] }))
}

export const ruleChoices: SettingChoice<AccessRule>[] = [
  { id: AccessRule.FREE, desc: '新成员加入到数字空间不需要审批，直接加入' },
  { id: AccessRule.ANY_GOVERNOR, desc: '新成员申请加入，数字空间内任意治理人都可进行同意或拒绝操作' },
  { id: AccessRule.NAMED_APPROVERS, desc: '指定数字空间内的一名或多名（最多10名）成员负责审批新成员加入申请', extraBtn: '选择审批人员' },
].map(choice => ({ ...choice, title: accessRuleNames[choice.id] }))

/** The back end names the options, and the built-in choice of the same title describes each. */
export function describeOptions<Code>(options: SettingOption<Code>[] | undefined, builtIn: SettingChoice<Code>[]): SettingChoice<Code>[] {
  return options?.map(({ id, text }) => ({ desc: '', ...builtIn.find(({ title }) => title === text), id, title: text })) ?? builtIn
}

export function toDraft(loaded: SpaceSettings): SettingsDraft {
  const { governanceModel, governanceModelText, accessRule, accessRuleText, accessRuleMemberList, spaceRegulation, dataShare } = loaded
  const optional = { accessRuleMemberList: accessRuleMemberList ?? [], spaceRegulation: spaceRegulation ?? '' }
  return { governanceModel, governanceModelText, accessRule, accessRuleText, dataShare, ...optional }
}

/** How a draft would take effect. The back end decides that again; the page only asks the user to confirm a vote beforehand. */
export function findRoute(draft: SettingsDraft, inForce: SettingsDraft): 'unchanged' | 'direct' | 'vote' {
  const votedSettings = ['governanceModel', 'accessRule', 'spaceRegulation', 'dataShare'] as const
  const approversOf = ({ accessRuleMemberList }: SettingsDraft) => accessRuleMemberList.map(({ userId }) => userId).join()
  if (votedSettings.some(name => draft[name] !== inForce[name])) return inForce.governanceModel === GovernanceModel.GOVERNOR_DECIDES ? 'direct' : 'vote'
  return approversOf(draft) === approversOf(inForce) ? 'unchanged' : 'direct'
}
