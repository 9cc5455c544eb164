/*
 * Describes the home of an organisation space as data: where back leads, which cards, entries,
 * to-dos and tools it offers, and a separate entry for creating a lower organisation.
 * `useSpaceHome` accepts such rules, loads the space and builds the `Home` that the predicates and
 * `open` functions here read. The rules keep no state of their own, so what an action does depends
 * on the `Home` it is given.
 */
import { ChannelType } from '@/api/channel'
import { SpaceType } from '@/api/space'
import { isSame } from '@/common/isSame'
import { showToast } from '@/platform/feedback'
import { goHome, openPage } from '@/platform/navigation'
import { CardOrigin } from '@/utils/cardOrigin'
import { getReEdit, QueryFlag } from '@/utils/task'
import { notGovernor, openBasicSettings, openChannels, openGovernors, tellMissing, temporary, toIds, workTodos, type Entry, type Home, type HomeRules } from './home'

/**
 * An organisation that is its own root has no superior, so the task tool stops here with its own
 * toast.
 */
export const isTopLevel = ({ space: { opeId, rootOpeId } }: Home) => isSame(opeId, rootOpeId)

function openTasks({ superiorContract }: Home) {
  // `undefined` and `null` are told apart: the first is reported as missing data, the second means
  // there is no superior contract. This test must come first, because the next one is true for
  // `undefined` as well.
  if (superiorContract === undefined) return tellMissing('上级合约')
  if (!superiorContract) return showToast('暂无上级合约，无法查看任务')
  // The signed flag is YES for exactly 'SIGNED_SUCCESS'; every other status gives NO.
  return openPage('pages/contract-tasks/tasks-list', {
    id: superiorContract.id,
    contName: '空间任务',
    isSignSucessed: superiorContract.sts === 'SIGNED_SUCCESS' ? QueryFlag.YES : QueryFlag.NO,
    isFromOrg: 1,
    isReEdit: getReEdit(superiorContract),
  })
}

export const organisation: HomeRules = {
  spaceType: SpaceType.ORGANISATION,
  back: goHome,
  share: { name: '空间名片', checks: [temporary], open: ({ space }) => openPage('pages/qrcode-page/qrcode-page', { isFrom: CardOrigin.OWN_SPACE, opeId: space.opeId }) },
  cover: { name: '空间图片', checks: [temporary, notGovernor], open: openBasicSettings },
  entries: [
    { name: '空间规则', icon: 'ph-scroll', open: home => openPage('pages/space-details/space-rule', { ...toIds(home), roleKey: home.space.roleKey }) },
    { name: '组织架构', icon: 'ph-tree-structure', checks: [temporary], open: home => openPage('pages/space-details/structure-details', toIds(home)) },
    { name: '治理人', icon: 'ph-shield-check', checks: [temporary, notGovernor], open: openGovernors },
    { name: '空间频道', icon: 'ph-chats-circle', checks: [temporary], open: openChannels },
    { name: '组织信息', icon: 'ph-info', open: home => openPage('pages/space-details/space-info', toIds(home)) },
  ],
  todos: workTodos,
  tools: [
    { name: '任务', icon: 'ph-check-square-offset-duotone', checks: [temporary, { stops: isTopLevel, toast: '产业根组织暂无任务' }], open: openTasks },
    {
      name: '目标',
      icon: 'ph-target-duotone',
      // The page's query declares `isAdmin` as a number, so the flag is sent as 1 for a governor
      // and 0 for others.
      open: home => openPage('pages/space-details/org-target', { ...toIds(home), isAdmin: Number(home.isGovernor) }),
    },
    {
      name: '工具',
      icon: 'ph-toolbox-duotone',
      checks: [temporary],
      // The industry goes along because the link for `ORG_ECONOMIC_MANAGE` in `findToolLink` takes
      // one.
      open: home => openPage('pages/tool-list/tool-list', { ...toIds(home), industryId: home.space.industryId }),
    },
    {
      name: '议事',
      icon: 'ph-chalkboard-teacher-duotone',
      checks: [temporary],
      open: ({ space: { spaceType, opeId } }) => openPage('pages/space-details/communication-channel', { spaceType, opeId, type: ChannelType.DISCUSSION }),
    },
  ],
}

/** This entry stands in the group of the contracts with lower organisations. */
export const creation: Entry = {
  name: '创建下级组织',
  checks: [temporary, {
    // Either condition is enough to pass: a governor needs no `toolOccupantBoo`, and a member with
    // it need not be a governor.
    stops: ({ isGovernor, space }) => !isGovernor && !space.toolOccupantBoo,
    dialog: { title: '抱歉，您暂未获得"创建下级组织数字空间"工具的使用权限，无法创建频道' },
  }],
  open: () => openPage('pages/create-level-space/create-level-space'),
}
