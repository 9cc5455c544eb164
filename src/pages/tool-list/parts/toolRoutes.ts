/*
 * Finds the page behind a tool and tells what keeps a person from it. `findToolLink` picks the
 * route table of the space's kind and looks the code up there; `findToolObstacle` judges the
 * space's state, the tool's lock and the person's role. The two are independent, so a caller that
 * wants both answers must ask for both.
 */
import { Role, SpaceState, SpaceType, type SpaceContent } from '@/api/space'
import { LockStatus, type SpaceTool, type ToolCode } from '@/api/tool'
import type { Id } from '@/common/call'
import { pageLink } from '@/platform/navigation'

/** The link to each tool's page. Those pages work in the current space, and in a project in its selected work unit. */
type ToolRoutes = Partial<Record<ToolCode, string>>

/**
 * The tables are `Partial`, so the compiler doesn't notice a code without a route; the test does.
 * It also expects each code in one table only, though several codes may lead to the same page, as
 * the three deliberation tools do.
 */
const ENTERPRISE_TOOL_ROUTES: ToolRoutes = {
  ENTERPRISE_POSITION_RULE: pageLink('pages/job-rule/job-rule'),
  ENTERPRISE_SPACE_MEMBER_MGMT: pageLink('pages/tools/corporate-member-management/home-page'),
  ENTERPRISE_POSITION_MGMT: pageLink('pages/job-contract/job-contract'),
  ENTERPRISE_DELIBERATION: pageLink('pages/discussion/discussion'),
  ENTERPRISE_ACCOUNT_MGMT: pageLink('pages/tools/account-management/account-management'),
  ENTERPRISE_FINANCE_MGMT: pageLink('pages/pay/finance-manage/finance-manage'),
  ENTERPRISE_CONTRACT_MGMT: pageLink('pages/tools/contract-management/contract-management'),
}

/**
 * This table is a function because the economy page's link carries the industry of the space at
 * hand. The other tables are fixed and built once, when the module loads.
 */
const ORG_TOOL_ROUTES = (industryId?: Id): ToolRoutes => ({
  ORG_POSITION_RULE: pageLink('pages/org-rule/org-rule'),
  ORG_CREATE_SUB: pageLink('pages/create-level-space/create-level-space'),
  ORG_MEMBER_MGMT: pageLink('pages/tools/organizations-member-management/home-page'),
  ORG_ECO_POS_MGMT: pageLink('pages/job-contract/job-contract'),
  ORG_CONTRACT: pageLink('pages/tools/org-contract/org-contract'),
  ORG_ECO_POS_INVITE: pageLink('pages/ecological-invitation/ecological-invitation-list'),
  ORG_DELIBERATION: pageLink('pages/discussion/discussion'),
  CIRCLE_CREATE: pageLink('pages/circle/manage/list'),
  CIRCLE_MANAGE: pageLink('pages/circle/operations/list'),
  ORG_CONTENT_MGMT: pageLink('pages/leilan/leilanToPc'),
  ORG_ECONOMIC_MANAGE: pageLink('pages/leilan/economy/economyManageList', { industryId }),
})

const PROJECT_TOOL_ROUTES: ToolRoutes = {
  PROJECT_CONTRACT_MGMT: pageLink('pages/tools/pro-contract/pro-contract'),
  PROJECT_MEMBER_MGMT: pageLink('pages/tools/project-member-management/home-page'),
  PROJECT_DELIBERATION: pageLink('pages/discussion/discussion'),
  PROJECT_CREATE_WORKGROUP: pageLink('pages/tools/sign-group/sign-group'),
  PROJECT_PARTNER_INVITE: pageLink('pages/partner-invitation/partner-invitation-list'),
  PROJECT_ECONOMIC_APPLICATION: pageLink('pages/tools/economy-entity/become-economy', { source: 1 }),
  TRADING_OPPORTUNITY_MANAGE: pageLink('pages/tools/transaction/list'),
  PRO_INTERNAL_TASK_FORCE: pageLink('pages/tools/task-group/group-list'),
}

/** A code that the space's kind doesn't know has no link. */
export function findToolLink(toolCode: ToolCode, spaceType: SpaceType, industryId?: Id): string | undefined {
  // The organisation's table is built anew on each call, whichever kind is asked for, so a link
  // never keeps the industry of an earlier space.
  const routes = {
    [SpaceType.ENTERPRISE]: ENTERPRISE_TOOL_ROUTES,
    [SpaceType.ORGANISATION]: ORG_TOOL_ROUTES(industryId),
    [SpaceType.PROJECT]: PROJECT_TOOL_ROUTES,
  }
  // A kind without a table gives `undefined`, just as an unknown code does.
  return routes[spaceType]?.[toolCode]
}

/** Only an enterprise that isn't authenticated keeps people from a listed tool. */
export function findToolObstacle({ lockStatus }: Pick<SpaceTool, 'lockStatus'>, space: Partial<SpaceContent>): 'upgrade' | 'noPermission' | undefined {
  // `Number` lets a kind that arrives as text still match the strict comparison. A space whose
  // state is missing isn't NORMAL and goes on to the tests below.
  if (Number(space.spaceType) !== SpaceType.ENTERPRISE || space.spaceState === SpaceState.NORMAL) return
  // The lock comes before the role, so a member without the manager role is also told to upgrade
  // while the tool is locked.
  if (lockStatus === LockStatus.LOCKED) return 'upgrade'
  // A manager with an unlocked tool falls through and gets `undefined`, meaning no obstacle.
  if (space.roleKey !== Role.MANAGER) return 'noPermission'
}
