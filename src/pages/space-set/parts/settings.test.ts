/*
 * Checks two rules of the settings form: which route a changed draft takes, and how options named
 * by the back end find their descriptions.
 */
import { expect, test } from 'vitest'
import { AccessRule, GovernanceModel } from '@/api/space'
import { describeOptions, findRoute, ruleChoices, toDraft, type SettingsDraft } from './settings'

const { GOVERNOR_DECIDES, GOVERNORS_VOTE, MEMBERS_VOTE } = GovernanceModel

// The ids '7' and 7 count as the same approver, since they are compared as joined text. A changed
// approver alone is direct, but together with a voted setting it becomes a vote. The last two rows
// show that the model in force decides, not the one being chosen.
test.each<[GovernanceModel, Partial<SettingsDraft>, string]>([
  [GOVERNORS_VOTE, {}, 'unchanged'],
  [GOVERNORS_VOTE, { accessRuleMemberList: [{ userId: '7' }] }, 'unchanged'],
  [GOVERNORS_VOTE, { accessRuleMemberList: [{ userId: 8 }] }, 'direct'],
  [GOVERNORS_VOTE, { accessRuleMemberList: [{ userId: 8 }], spaceRegulation: '新' }, 'vote'],
  [MEMBERS_VOTE, { governanceModel: GOVERNOR_DECIDES }, 'vote'],
  [GOVERNOR_DECIDES, { governanceModel: MEMBERS_VOTE }, 'direct'],
])('under model %i the change %j is %s', (governanceModel, change, route) => {
  const texts = { governanceModelText: '', accessRuleText: '' }
  const admission = { accessRule: AccessRule.NAMED_APPROVERS, accessRuleMemberList: [{ userId: 7 }] }
  const inForce = toDraft({ ...texts, ...admission, governanceModel, dataShare: 0, isModify: 0 })
  expect(findRoute({ ...inForce, ...change }, inForce)).toBe(route)
})

test('an option is described by its title, whatever its code', () => {
  // The first option pairs one rule's code with another rule's title. It must get the description
  // that belongs to the title while keeping its own code.
  const options = [{ id: AccessRule.NAMED_APPROVERS, text: '自由加入' }, { id: AccessRule.FREE, text: '抽签' }]
  expect(describeOptions(options, ruleChoices)).toEqual([
    { ...ruleChoices[0], id: AccessRule.NAMED_APPROVERS },
    { id: AccessRule.FREE, title: '抽签', desc: '' },
  ])
})
