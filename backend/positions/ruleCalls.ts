import { adoptRules, getAdoptedRules, getRuleBase, getRuleLibrary, PositionType, positionTypeNames } from '@/api/postRule'
import { ToolCode } from '@/api/tool'
import { findContractMember } from '../contracts/contracts.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import { mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import { adoptRule, isAdopted, ruleBaseOf, toPostRule } from './rules.ts'

/** Posts that are open to everyone concern a whole tree, so only the organisation at its top adopts rules for them. */
const postTypesFor = (isRoot: boolean): PositionType[] => isRoot ? Object.values(PositionType) : [PositionType.ORGANISATION]

/** The library of post rules, and what organisations have adopted from it. */
export function ruleCalls(api: Api): void {
  const spaces = new Spaces(api)
  const library = api.world.table('libraryRules')

  /** The rules are open to the members of a tree, and to whoever takes part in one of its contracts. */
  function getVisibleBase(user: User, orgId: number) {
    const { rootId } = spaces.getNode(orgId)
    const membership = spaces.memberships.find(({ userId, nodeId }) => userId === user.id && spaces.getNode(nodeId).rootId === rootId)
    const contract = api.world.table('contracts').find(({ id, sourceId }) => sourceId === rootId && !!findContractMember(api, id, user.id))
    if (!membership && !contract) throw new Refusal('您不在该组织内')
    return ruleBaseOf(api, rootId)
  }

  api.answer(getRuleLibrary, { isRootOpe: read.oneOf([0, 1]) }, (_, { isRootOpe }) => postTypesFor(!!isRootOpe).map((postType) => {
    const respList = library.filter(rule => rule.postType === postType).map(rule => toPostRule(rule))
    return { groupId: postType, groupName: positionTypeNames[postType], num: respList.length, respList }
  }))

  api.answer(getAdoptedRules, { orgId: read.id }, (user, { orgId }) => getVisibleBase(user, orgId))

  api.answer(getRuleBase, { orgId: read.id, postType: read.oneOf(PositionType) }, (user, { orgId, postType }) => {
    const base = getVisibleBase(user, orgId)
    const ofType = (type: PositionType) => base.filter(rule => rule.postType === type)
    const postRuleBaseData = ofType(postType)
    return {
      postRuleBaseData,
      currentNum: postRuleBaseData.length,
      everyNum: ofType(PositionType.EVERYONE).length,
      orgNum: ofType(PositionType.ORGANISATION).length,
    }
  })

  // The call only adds. A list that was loaded before someone else's addition must not take that away.
  api.answer(adoptRules, read.list(read.object({ did: read.text(100), orgId: read.id, ruleId: read.id })), (user, entries) => {
    const adoptions = entries.map(({ orgId, ruleId }) => {
      mustHold(api, user, orgId, ToolCode.ORG_POSITION_RULE)
      const { rootId } = spaces.getNode(orgId)
      const rule = library.get(ruleId)
      if (!rule) throw new Refusal('规则不存在')
      const isOffered = postTypesFor(orgId === rootId).includes(rule.postType)
      if (!isOffered && !isAdopted(api, rootId, ruleId)) throw new Refusal('人人岗位规则仅可由根组织添加')
      return { rootId, ruleId }
    })
    for (const { rootId, ruleId } of adoptions) adoptRule(api, rootId, ruleId)
  })
}
