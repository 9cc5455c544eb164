import { RuleType, ruleTypeName, type EarningRules, type PositionRules, type PostRule } from '@/api/contractModule'
import { lastVersion } from '../contracts/contracts.ts'
import type { Contract } from '../contracts/records.ts'
import { toModuleUser } from '../contracts/subject.ts'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { Spaces } from '../spaces/spaces.ts'

/** A rule that an industry contract names itself. It stands in no library. */
export function makePricingRule({ world }: Api, ruleTitle: string, ruleContent: string): PostRule {
  const id = world.takeId()
  const ruleType = RuleType.PRICING
  return { id, did: `did:wy:rule:${id}`, ruleTitle, ruleType, ruleTypeCH: ruleTypeName(ruleType), ruleContent, connectTime: formatTime(Date.now()) }
}

function toPositionRules(api: Api, position: Contract): PositionRules {
  const spaces = new Spaces(api)
  const { name, picture } = spaces.spaceOf(position.partyaId)
  const { signTime, terms, shown } = lastVersion(api, position)!
  return {
    userInfoResp: toModuleUser(api, position.holderId!),
    myNewOrgResp: { orgName: name, spaceImg: picture, memberCount: spaces.fullMembersOf(position.partyaId).length },
    contractResp: { contName: shown.contName, endSignTime: formatTime(signTime) },
    postRuleResp: { postRuleModuleList: terms.postRules ?? [] },
  }
}

/** The rules that an industry contract names itself, and those of every position that party B's people hold in that industry. */
export function toAttachment(api: Api, { industryId, partybEntId, terms }: Contract): EarningRules {
  const positions = api.world.table('contracts')
    .filter(other => other.type === 'CONT_ORG_JOB' && other.isSigned && other.industryId === industryId && other.partybEntId === partybEntId)

  function groupBy(field: 'holderId' | 'partyaId'): PositionRules[][] {
    const keys = new Set(positions.map(position => position[field]))
    return [...keys].map(key => positions.filter(position => position[field] === key).map(position => toPositionRules(api, position)))
  }

  return {
    myPostRuleBaseAppResps: terms.postRules ?? [],
    user2OrgJobRuleModuleList: groupBy('holderId').map(rules => ({ userInfoResp: rules[0]!.userInfoResp, user2OrgJobItemRespList: rules })),
    orgJob2UserRuleModuleList: groupBy('partyaId').map(rules => ({ myNewOrgResp: rules[0]!.myNewOrgResp, orgJob2UserItemRespList: rules })),
  }
}
