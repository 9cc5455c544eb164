/*
 * Seeds the library of position rules, lets the alliance adopt some of them, and adds the help
 * articles about positions and an income split for qiming. A rule is first a library row; adoption
 * then ties it to the alliance's root node at a moment in the past, and callers receive the form
 * that toPostRule makes of it. The spaces must be founded before this runs, since their ids are
 * used throughout.
 */
import { RuleType } from '@/api/contractModule'
import { HelpCategory } from '@/api/help'
import { PositionType } from '@/api/postRule'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { adoptRule, toPostRule } from '../positions/rules.ts'
import type { Demo } from './index.ts'

function seedRules(api: Api, rootId: number) {
  // Library rows belong to no space; postType and ruleType classify them for whoever adopts.
  const offer = (postType: PositionType, ruleType: number, ruleTitle: string, ruleContent: string) =>
    api.world.table('libraryRules').add({ postType, ruleType, ruleTitle, ruleContent })
  // The offer passed in is evaluated before happened is entered, so the library row is added
  // outside the past moment and just the adoption falls inside it. happened counts in hours: 170
  // days become 4080.
  const adopt = (daysAgo: number, rule: ReturnType<typeof offer>) => happened(24 * daysAgo, () => {
    adoptRule(api, rootId, rule.id)
    return toPostRule(rule, Date.now())
  })
  const { EVERYONE, ORGANISATION } = PositionType
  const { PRICING, FIXED_SALARY } = RuleType
  // article, review and event stay in the library without being adopted, which is why toPostRule
  // gets no time for them.
  return {
    referral: adopt(170, offer(EVERYONE, PRICING, '拉新岗位计价规则', '每邀请一位新用户完成实名认证并加入产业，计酬 20 元，按月结算。')),
    lead: adopt(165, offer(EVERYONE, PRICING, '线索推荐奖励', '推荐的线索促成签约后，按合同金额的 0.5% 计酬，单笔不超过 5,000 元。')),
    article: toPostRule(offer(EVERYONE, PRICING, '内容创作奖励', '原创文章被产业首页采用的，每篇计酬 300 元。')),
    recruiting: adopt(160, offer(ORGANISATION, PRICING, '会员发展奖励', '每发展一家会员企业，按其首年会费的 10% 计酬。')),
    teaching: adopt(150, offer(ORGANISATION, PRICING, '课时费', '每课时 800 元，按月结算。')),
    allowance: adopt(140, offer(ORGANISATION, FIXED_SALARY, '岗位津贴', '每月 3,000 元，次月 10 日前发放；不足一个月的按天折算。')),
    review: toPostRule(offer(ORGANISATION, PRICING, '专家评审费', '每参加一次标准或项目评审，计酬 1,500 元。')),
    event: toPostRule(offer(ORGANISATION, PRICING, '活动组织奖励', '每组织一场 50 人以上的交流活动，计酬 2,000 元。')),
  }
}

function seedHelp({ world }: Api) {
  // The picture is a bare file name; folder and extension are added here. contents is HTML and is
  // stored as written.
  const add = (title: string, subTitle: string, picture: string, contents: string) =>
    world.table('helpArticles').add({ categoryCode: HelpCategory.POSITION, title, subTitle, coverImg: `/static/sample/${picture}.png`, contents })
  return [
    add('什么是岗位合约', '岗位、工具权限与凭证', 'merchant-office', `
      <p>岗位合约约定一位成员在企业或组织中担任的岗位，以及他可以使用的工具。组织的岗位合约还可以引用计价规则。</p>
      <img src="/static/sample/merchant-office.png" alt="">
      <p>双方签署后，成员获得该空间的运营权凭证，合约列明的工具随即出现在他的工具列表中。</p>`),
    add('怎样签订岗位合约', '从发起到签名的四步', 'merchant-reception', `
      <ol><li>在“岗位合约”页右上角新增合约，进入签约频道。</li><li>在“签约主体”中邀请受任的成员。</li>
      <li>双方一起填写合约名称，选择工具权限。</li><li>发起确认，双方各自输入安全密钥完成签名。</li></ol>
      <p>以企业成员身份担任组织岗位的，还需要所在企业的授权人共同签署。</p>`),
    add('签署后如何修改', '改约与历史版本', 'site-plan', `
      <p>任何一方的签约代表都可以在频道中申请改约。对方同意后，合约回到拟定状态。</p>
      <p>新的内容在重新签署后才生效，此前签署的内容保留在“历史版本”中。</p>`),
  ]
}

/** The alliance has adopted a part of the library. The contracts, which are seeded later, choose from that. */
export function seedPositions(api: Api, { spaces: { alliance, qiming } }: Demo) {
  // The two shares are percentages of one whole, 70 + 30 = 100, so change them together.
  api.world.table('incomeRatios').add({ spaceId: qiming.space.id, opeId: qiming.node.id, employeeRatio: 70, enterpriseRatio: 30 })
  return { rules: seedRules(api, alliance.node.id), helpArticles: seedHelp(api) }
}
