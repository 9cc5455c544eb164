/*
 * Lists the tools that each kind of space offers, with their names, icons and finer rights.
 * Holdings are worked out against these lists: a governor's grants are taken from them, and a
 * grant for a tool that the space's kind doesn't list has no effect. A tool added or removed here
 * therefore changes what governors hold at once, and the counts in holdings.test.ts must follow.
 */
import { SpaceType } from '@/api/space'
import { FinanceRight, ToolCode } from '@/api/tool'

/**
 * The key is what a grant carries and what gets compared. The name is shown to people, also in the
 * refusal when this one right is lacking.
 */
export interface ToolAuth { authKey: string, authName: string, authIcon: string }

export interface Tool {
  toolCode: ToolCode
  toolName: string
  toolIcon: string
  introduction: string
  /** The rights within the tool, which a contract grants one by one. */
  auths?: ToolAuth[]
}

const toIcon = (name: string) => `/static/tools/${name}.png`

/**
 * Governors receive all of these keys together with the finance tool, whereas a position contract
 * can grant some and leave out others.
 */
export const financeRights: ToolAuth[] = [
  { authKey: FinanceRight.PAYMENT, authName: '付款单', authIcon: toIcon('payment') },
  { authKey: FinanceRight.EXAMINE, authName: '审批', authIcon: toIcon('approval') },
  { authKey: FinanceRight.REFUND, authName: '退款单', authIcon: toIcon('refund') },
  { authKey: FinanceRight.RECEIPT, authName: '收款单', authIcon: toIcon('receipt') },
]

/**
 * Without auths a tool has no finer rights, and holding it is enough for everything behind it.
 */
const tool = (toolCode: ToolCode, toolName: string, icon: string, introduction: string, auths?: ToolAuth[]): Tool =>
  ({ toolCode, toolName, toolIcon: toIcon(icon), introduction, auths })

/**
 * The Record type makes the compiler ask for a list for every kind of space. The order within a
 * list is also the order in which holdingsOf returns what someone holds.
 */
const catalogue: Record<SpaceType, Tool[]> = {
  [SpaceType.ENTERPRISE]: [
    tool(ToolCode.ENTERPRISE_SPACE_MEMBER_MGMT, '成员管理', 'members', '添加成员，任免治理人'),
    tool(ToolCode.ENTERPRISE_POSITION_RULE, '岗位规则', 'rules', '制定企业岗位的职责与待遇'),
    tool(ToolCode.ENTERPRISE_POSITION_MGMT, '企业岗位', 'positions', '发起并管理岗位合约'),
    tool(ToolCode.ENTERPRISE_DELIBERATION, '议事', 'discussion', '发起议事，投票、评分与收集表单'),
    tool(ToolCode.ENTERPRISE_CONTRACT_MGMT, '合同管理', 'contracts', '查看企业签订的全部合同'),
    tool(ToolCode.ENTERPRISE_FINANCE_MGMT, '财务管理', 'finance', '付款、审批、收款与退款', financeRights),
    tool(ToolCode.ENTERPRISE_ACCOUNT_MGMT, '账户管理', 'account', '开通商户，管理收款账户'),
  ],
  [SpaceType.ORGANISATION]: [
    tool(ToolCode.ORG_MEMBER_MGMT, '成员管理', 'members', '添加或移除成员，任免治理人'),
    tool(ToolCode.ORG_CREATE_SUB, '创建下级组织数字空间', 'lower-organisation', '建立下级组织并与其签约'),
    tool(ToolCode.ORG_CONTRACT, '组织合约', 'contracts', '查看与上下级组织的合约'),
    tool(ToolCode.ORG_POSITION_RULE, '岗位规则', 'rules', '制定组织岗位的职责与待遇'),
    tool(ToolCode.ORG_ECO_POS_MGMT, '生态岗位管理', 'positions', '发起并管理组织岗位合约'),
    tool(ToolCode.ORG_ECO_POS_INVITE, '生态岗位邀约', 'invitation', '向产业发布岗位，邀请人才加入'),
    tool(ToolCode.ORG_DELIBERATION, '议事', 'discussion', '发起议事，投票、评分与收集表单'),
    tool(ToolCode.CIRCLE_CREATE, '圈子创建', 'circle-create', '创建圈子，设定权证与规则'),
    tool(ToolCode.CIRCLE_MANAGE, '圈子管理', 'circle-manage', '运营圈子，审核成员与权证'),
    tool(ToolCode.ORG_CONTENT_MGMT, '内容管理', 'content', '在电脑端配置产业交易中心'),
    tool(ToolCode.ORG_ECONOMIC_MANAGE, '经济体管理', 'economy', '审核产业内的经济体申请'),
  ],
  [SpaceType.PROJECT]: [
    tool(ToolCode.PROJECT_MEMBER_MGMT, '成员管理', 'members', '添加或移除成员，任免治理人'),
    tool(ToolCode.PROJECT_CREATE_WORKGROUP, '签约建组', 'work-group', '与合作方签约，建立下级工作组'),
    tool(ToolCode.PROJECT_CONTRACT_MGMT, '合同管理', 'contracts', '查看工作单元的项目合同'),
    tool(ToolCode.PRO_INTERNAL_TASK_FORCE, '内部任务组', 'task-group', '组建任务组，分派内部任务'),
    tool(ToolCode.PROJECT_DELIBERATION, '议事', 'discussion', '发起议事，投票、评分与收集表单'),
    tool(ToolCode.PROJECT_PARTNER_INVITE, '合伙人邀约', 'invitation', '向产业发布邀约，寻找项目合伙人'),
    tool(ToolCode.TRADING_OPPORTUNITY_MANAGE, '交易机会', 'opportunity', '发布并管理项目的交易机会'),
    tool(ToolCode.PROJECT_ECONOMIC_APPLICATION, '成为经济体', 'economy', '申请成为产业内的经济体'),
  ],
}

/** The tools of one kind of space, in the order in which they are shown. */
export const toolsOf = (spaceType: SpaceType): Tool[] => catalogue[spaceType]

/**
 * Searches the lists of all kinds and takes the first match, so a code should stand in the
 * catalogue once only. The code must be listed: for an unknown one the result is undefined despite
 * its type, and mustHold would fail while reading the name.
 */
export const getTool = (toolCode: ToolCode): Tool => Object.values(catalogue).flat().find(row => row.toolCode === toolCode)!
