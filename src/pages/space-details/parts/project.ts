/*
 * Describes the home of a project space in the same form as the organisation's rules, with a name
 * card, shared governance and work groups added. Most actions open a page with ids taken from the
 * loaded `Home`. Sharing, the name card and signing call functions on the `Home` instead, which
 * the page can supply through the `more` argument of `useSpaceHome`.
 */
import { ChannelType } from '@/api/channel'
import { SpaceType } from '@/api/space'
import { goHome, openPage } from '@/platform/navigation'
import { notGovernor, openBasicSettings, openChannels, openGovernors, temporary, toIds, workTodos, type Entry, type HomeRules } from './home'

/**
 * `chooseUnit` and `openNameCard` are optional members of `Home`, so on a page that doesn't supply
 * them these actions do nothing. The project information entry differs from its neighbours in
 * sending only `source`, without ids of the space.
 */
export const project: HomeRules = {
  spaceType: SpaceType.PROJECT,
  back: goHome,
  share: { name: '空间名片', checks: [temporary], open: home => home.chooseUnit?.('share') },
  nameCard: { name: '项目名片', checks: [temporary], open: home => home.openNameCard?.() },
  cover: { name: '空间图片', checks: [temporary, notGovernor], open: openBasicSettings },
  entries: [
    { name: '空间规则', icon: 'ph-scroll', open: home => openPage('pages/space-details/space-rule', toIds(home)) },
    { name: '项目架构', icon: 'ph-tree-structure', checks: [temporary], open: home => openPage('pages/space-details/structure-details', toIds(home)) },
    {
      name: '空间共治',
      icon: 'ph-scales',
      checks: [temporary],
      // As with the organisation's targets, the governor flag is sent as 1 or 0.
      open: home => openPage('pages/space-details/components/pro/shared-governance/shared-governance', { ...toIds(home), isAdmin: Number(home.isGovernor) }),
    },
    { name: '治理人', icon: 'ph-shield-check', checks: [temporary, notGovernor], open: openGovernors },
    { name: '空间频道', icon: 'ph-chats-circle', checks: [temporary], open: openChannels },
    { name: '项目信息', icon: 'ph-info', open: () => openPage('pages/tools/economy-entity/entity', { source: 2 }) },
  ],
  todos: workTodos,
  tools: [
    {
      name: '任务',
      icon: 'ph-check-square-offset-duotone',
      checks: [temporary],
      // The space's `id` travels as `spaceId`. Unlike the organisation's task tool, this one needs
      // no superior contract and opens a list of contracts.
      open: ({ space: { id, rootOpeId } }) => openPage('pages/contract-tasks/contract-list', { rootOpeId, spaceId: id }),
    },
    { name: '工具', icon: 'ph-toolbox-duotone', checks: [temporary], open: home => openPage('pages/tool-list/tool-list', toIds(home)) },
    {
      name: '议事',
      icon: 'ph-chalkboard-teacher-duotone',
      checks: [temporary],
      // `spaceId` is optional in this page's query, so the kind and `opeId` are enough.
      open: ({ space: { spaceType, opeId } }) => openPage('pages/space-details/communication-channel', { spaceType, opeId, type: ChannelType.DISCUSSION }),
    },
    {
      // Without `isChannel` the page lists the work groups.
      name: '工作组',
      icon: 'ph-users-three-duotone',
      checks: [temporary],
      open: ({ space: { spaceType, opeId, rootOpeId } }) => openPage('pages/space-details/space-channel', { spaceType, opeId, type: ChannelType.SPACE, rootOpeId }),
    },
  ],
}

/**
 * Uses the same chooser as sharing; the argument 'sign' or 'share' tells it which action the
 * choice is for.
 */
export const signing: Entry = { name: '签约建组', checks: [temporary], open: home => home.chooseUnit?.('sign') }
