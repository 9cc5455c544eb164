/** The longer texts of the demo contracts. */

const toHtml = (clauses: Record<string, string>) => Object.entries(clauses).map(([heading, text]) => `<p><b>${heading}</b><br>${text}</p>`).join('')

export const projectText = (subject: string): string => toHtml({
  '一、合同标的': subject,
  '二、交付与验收': '乙方按阶段计划交付，甲方自收到验收申请之日起 <b>5 个工作日</b>内完成验收；不合格的，乙方应在 10 日内整改。',
  '三、价款与支付': '合同价款为含税总价。每一阶段验收通过后，乙方发起付款申请，甲方在 15 日内支付。',
  '四、违约责任': '一方逾期履行的，每日按未履行部分价款的万分之五向对方支付违约金。',
  '五、争议解决': '因本合同发生的争议，双方协商解决；协商不成的，提交项目所在地人民法院。',
})

export const organisationText = (upper: string, lower: string): string => `第一条  ${lower}是${upper}的下级组织，在上级组织的章程范围内自主开展工作。
第二条  上级组织提供品牌、行业资源与本合约列明的工具。
第三条  下级组织每季度通报一次目标进度，每年提交一份工作报告。
第四条  下级组织对外签约，不得使上级组织承担本合约以外的义务。
第五条  任何一方提出修改，经另一方同意后签署新版合约。`

export const charterText = `第一条  本组织成员以真实身份参与协作。
第二条  日常事务由治理人决定，重大事项提交全体成员议事。
第三条  经费收支每半年向全体成员公开一次。
第四条  成员对工作中知悉的商业信息负有保密义务。`

export const industryText = `第一条  甲方为本产业的运营方，为乙方提供产业空间、交易机会与结算服务。
第二条  乙方成员可以在产业内各组织担任岗位，报酬按各岗位合约的计价规则结算。
第三条  乙方保证其认证资料真实有效，变更后 10 日内更新。
第四条  本合约有效期两年，期满前 30 日内双方无异议的，顺延一年。`
