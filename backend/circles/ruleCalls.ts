import { createWarrantDefinition, createWarrantRule, findWarrantDefinitions, getWarrantDefinition, getWarrantRule, getWarrantRules } from '@/api/warrant'
import { listWarrantDefinitions, updateWarrantDefinition, updateWarrantRule, ValidityType, type WarrantRule } from '@/api/warrant'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { mustCreateIn, requireCircle, requireManaged } from './circles.ts'
import type { Rule } from './records.ts'
import { findRule, getDefinition, noMaterials, rulesOf, toMaterialTerms } from './rules.ts'
import { issueDue } from './warrants.ts'

/** The warrants that an industry defines. Everybody reads them, since opportunities name them as conditions. */
export function definitionCalls(api: Api): void {
  const definitions = api.world.table('warrantDefinitions')
  const query = { ...read.paging, industryId: read.id }
  const form = { credentialName: read.words(10), credentialDesc: read.words(20) }
  const definitionsOf = (industryId: number) => definitions.filter(definition => definition.industryId === industryId).reverse()

  api.answer(findWarrantDefinitions, query, (_user, { industryId, ...paging }) => pageOf(definitionsOf(industryId), paging))
  api.answer(listWarrantDefinitions, query, (_user, { industryId, ...paging }) => pageOf(definitionsOf(industryId), paging).data)
  api.answer(getWarrantDefinition, { id: read.id }, (_user, { id }) => definitions.get(id) ?? null)

  api.answer(createWarrantDefinition, { ...form, industryId: read.id }, (user, draft) => {
    mustCreateIn(api, user.id, draft)
    return definitions.add(draft).id
  })

  api.answer(updateWarrantDefinition, { ...form, id: read.id }, (user, { id, ...texts }) => {
    const definition = getDefinition(api, id)
    mustCreateIn(api, user.id, definition)
    Object.assign(definition, texts)
  })
}

type Terms = Omit<Rule, 'id' | 'circleId' | 'definitionId' | 'validityDays'> & { validityDays?: unknown }

const bit = read.optional(read.oneOf([0, 1]), 0)
const terms = {
  validityType: read.oneOf(ValidityType),
  validityDays: read.optional(read.integer().or(read.text(3))),
  needMaterials: bit,
  materialRequirements: read.optional(read.text(200), ''),
  needInstructions: bit,
  haveFiles: bit,
  needFiles: bit,
}

function saveRule(api: Api, rule: Rule, given: Terms): void {
  const { validityType, needMaterials, haveFiles } = given
  // The form sends the number also for an unlimited warrant, where it may be anything.
  const isLimited = validityType !== ValidityType.UNLIMITED
  if (isLimited && !/^[1-9]\d{0,2}$/.test(String(given.validityDays))) throw new Refusal('请填写正确的权证有效期')
  if (needMaterials && !given.materialRequirements.trim()) throw new Refusal('请填写权证申请资料提交说明')

  Object.assign(rule, needMaterials ? toMaterialTerms(given) : { ...noMaterials, haveFiles }, { validityType })
  if (isLimited) rule.validityDays = Number(given.validityDays)
  if (!haveFiles) rule.needFiles = 0
  issueDue(api, requireCircle(api, rule.circleId))
}

/** How each warrant of a circle is obtained. */
export function ruleCalls(api: Api): void {
  function toRule({ definitionId, ...rule }: Rule): Required<WarrantRule> {
    const { credentialName, credentialDesc } = getDefinition(api, definitionId)
    return { ...rule, credentialDefinitionId: definitionId, credentialName, credentialDesc }
  }

  function requireOwn(userId: number, rule: Rule | undefined): Rule {
    if (!rule) throw new Refusal('该圈子未运营此权证')
    requireManaged(api, userId, rule.circleId)
    return rule
  }
  const rules = api.world.table('warrantRules')

  api.answer(getWarrantRules, { circleId: read.id }, (user, { circleId }) => rulesOf(api, requireManaged(api, user.id, circleId)).map(toRule))
  api.answer(getWarrantRule, { id: read.id }, (user, { id }) => toRule(requireOwn(user.id, rules.get(id))))
  api.answer(updateWarrantRule, { ...terms, id: read.id }, (user, { id, ...given }) => saveRule(api, requireOwn(user.id, rules.get(id)), given))

  // A warrant gets its rule when the circle takes it on, so creating one fills that rule.
  api.answer(createWarrantRule, { ...terms, circleId: read.id, credentialDefinitionId: read.id }, (user, { circleId, credentialDefinitionId, ...given }) => {
    const rule = requireOwn(user.id, findRule(api, requireManaged(api, user.id, circleId), credentialDefinitionId))
    saveRule(api, rule, given)
    return rule.id
  })
}
