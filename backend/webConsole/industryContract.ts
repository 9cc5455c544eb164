import type { PostRule } from '@/api/contractModule'
import { SpaceType } from '@/api/space'
import { placeMember } from '../contracts/members.ts'
import type { Contract } from '../contracts/records.ts'
import type { Api } from '../core/api.ts'
import type { StandInButton, StandInItem } from '../core/standIns.ts'
import { sendNotice } from '../notices/notices.ts'
import { makePricingRule } from '../signing/attachment.ts'
import { startContract } from '../signing/startContract.ts'
import { isAuthenticated, Spaces } from '../spaces/spaces.ts'
import { listButton, mustBe } from './buttons.ts'

export function attachmentButton(api: Api, { terms }: Contract): StandInButton {
  // Cells after the second are dropped, so a rule's content cannot contain the "|" that parts the
  // cells.
  function toRule([ruleTitle, ruleContent]: string[]): PostRule {
    mustBe(ruleTitle && ruleContent, '每条规则需要名称与内容')
    return makePricingRule(api, ruleTitle, ruleContent)
  }
  const rows = terms.postRules?.map(({ ruleTitle, ruleContent }) => [ruleTitle, ruleContent]) ?? []
  // The typed list replaces the old one as a whole. A refused row throws before the assignment, so
  // the former rules stay.
  return listButton('保存附件', '计价规则 | 内容', rows, (typed) => { terms.postRules = typed.map(toRule) })
}

/** The authorised persons of the two enterprises represent them. */
export function industryStart(api: Api): StandInItem {
  const spaces = new Spaces(api)
  const enterprises = spaces.spaces.filter(space => space.kind === SpaceType.ENTERPRISE && isAuthenticated(space))
    .map(({ id, authPersonId }) => ({ node: spaces.mainNodeOf(id), userId: authPersonId! }))
  const industries = api.world.table('industries').all()
  const options = enterprises.map(({ node }) => node.name)

  function start(values: Record<string, string>) {
    // The form hands back names, not ids, so they are looked up in the same list that filled the
    // options.
    const [operator, customer] = [values.operator, values.customer].map(name => enterprises.find(({ node }) => node.name === name))
    const industry = industries.find(({ name }) => name === values.industry)
    // Comparing the persons also rules out choosing one enterprise twice, as both sides would then
    // have the same authorised person.
    mustBe(operator && customer && industry && operator.userId !== customer.userId, '请选择产业和两家授权人不同的认证企业')
    const parties = { partyaId: operator.node.id, partybId: customer.node.id }
    const contract = startContract(api, { type: 'CONT_INDUSTRY', name: `${industry.name}运营合约`, initiatorId: operator.userId, industryId: industry.id, ...parties })
    // The operator's person came in above as the initiator; the customer's is added here as agent
    // of party B.
    placeMember(api, contract, { userId: customer.userId, party: 'PARTY_B', isAgent: true, entId: customer.node.id })
    const notice = { title: '产业运营合约', content: `「${contract.name}」已发起，请前往频道拟定`, contentData: { contractId: contract.id } }
    for (const { userId } of [operator, customer]) sendNotice(api, { ...notice, userId, templateType: 'HYQYGS' })
  }

  // The customer is preset to the second enterprise, as the first cannot contract with itself.
  const fields = {
    industry: { label: '产业', options: industries.map(({ name }) => name) },
    operator: { label: '甲方（运营方）', options },
    customer: { label: '乙方', options, value: options[1] },
  }
  return { id: 'new', title: '新的产业运营合约', buttons: [{ label: '发起', fields, press: start }] }
}
