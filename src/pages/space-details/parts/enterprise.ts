/*
 * Lays down what the home of an enterprise space offers and who may use it. `isShown` leaves an
 * entry out for some users, whereas `checks` keep it visible and explain the refusal.
 * `findRefusal` reports the first check that stops the user, so the order within a `checks` list
 * decides which explanation is given. Entries get the `Home` when they are tapped, and no state is
 * kept here.
 */
import { ChannelType } from '@/api/channel'
import { SpaceState, SpaceType } from '@/api/space'
import { AuthStatus } from '@/api/user'
import { openPage } from '@/platform/navigation'
import { CardOrigin } from '@/utils/cardOrigin'
import { leavePage } from '@/utils/leavePage'
import { openBacklog, openBasicSettings, openChannels, openGovernors, toIds, type Check, type Entry, type Home, type HomeRules } from './home'

const external: Check = { stops: home => home.isExternal, toast: '您非空间正式成员，无法使用本功能' }
/**
 * This and `notGovernor` share their names with checks exported by `./home`, but carry other
 * texts. Importing those instead would change what users of an enterprise are told.
 */
const temporary: Check = { stops: home => home.isTemporary, toast: '岗位签约中，功能暂不可用' }
const notGovernor: Check = { stops: home => !home.isGovernor, dialog: { title: '抱歉，您不是空间内治理人，无权进行相关操作' } }
const members = [external, temporary]
/**
 * Membership is tested first, so a natural person or a temporary member hears about that and not
 * about missing governor rights.
 */
const governors = [...members, notGovernor]

const notVerified: Check = {
  // Both conditions must hold. Once the space has left the unauthenticated state, the user's own
  // verification no longer matters, and a governor can still reach the submitted documents.
  stops: ({ space }) => space.spaceState === SpaceState.UNAUTHENTICATED && space.authStatus !== AuthStatus.VERIFIED,
  dialog: {
    title: '提示',
    text: '抱歉，您尚未完成个人实名核验，暂无法升级认证空间',
    next: { name: '进行个人认证', open: () => openPage('pages/personal-center/real-name-authentication') },
    closeName: '取消',
  },
}
/** Opens the enterprise's authentication, or the documents that were submitted for it. */
export const authentication: Entry = {
  name: '升级认证',
  checks: [notGovernor, notVerified],
  // Only the unauthenticated state leads to the upgrade; every other state, NORMAL included, opens
  // the documents with `isOnly`.
  open: ({ space }) => space.spaceState === SpaceState.UNAUTHENTICATED
    ? openPage('pages/enterprise-authentication/upgrade-certification')
    : openPage('pages/enterprise-authentication/enterprise-authentication', { isOnly: true }),
}
const notAuthenticated: Check = {
  // Stricter than the test in `notVerified`: every state but NORMAL is stopped. The dialog then
  // offers `authentication`, an entry with checks of its own.
  stops: ({ space }) => space.spaceState !== SpaceState.NORMAL,
  dialog: { title: '抱歉，您的企业或机构空间暂未认证，仅完成企业认证的空间才使用工具功能', next: authentication },
}

const openTalks = (type: number) => (home: Home) => openPage('pages/space-details/communication-channel', { ...toIds(home), type })
const openInfo = (home: Home) => openPage('pages/space-details/space-info', toIds(home))
/**
 * Used to hide entries from temporary members and natural persons, where `members` would show them
 * and refuse the tap.
 */
const isFormal = ({ isTemporary, isExternal }: Home) => !isTemporary && !isExternal

/**
 * The two information entries have opposite conditions on the space state, so exactly one of them
 * is shown; both open the same page.
 */
export const enterprise: HomeRules = {
  spaceType: SpaceType.ENTERPRISE,
  back: leavePage,
  share: { name: '空间名片', isShown: isFormal, open: ({ space }) => openPage('pages/qrcode-page/qrcode-page', { isFrom: CardOrigin.OWN_SPACE, opeId: space.opeId }) },
  cover: { name: '空间图片', checks: governors, open: openBasicSettings },
  entries: [
    { name: '空间规则', icon: 'ph-scroll', open: home => openPage('pages/space-details/space-rule', { ...toIds(home), type: ChannelType.DISCUSSION }) },
    {
      name: '关联产业',
      icon: 'ph-factory',
      // A missing and an empty list both hide the entry.
      isShown: ({ space }) => !!space.industryIdSet?.length,
      checks: members,
      // The page's query takes a string, so the ids travel as JSON: [5] becomes "[5]".
      open: home => openPage('pages/space-Joined-industy/space-Joined-industy', { ...toIds(home), industryIdSet: JSON.stringify(home.space.industryIdSet) }),
    },
    { name: '治理人', icon: 'ph-shield-check', checks: governors, open: openGovernors },
    { name: '空间频道', icon: 'ph-chats-circle', checks: members, open: openChannels },
    { name: '企业信息', icon: 'ph-info', isShown: ({ space }) => space.spaceState === SpaceState.NORMAL, checks: members, open: openInfo },
    { name: '空间信息', icon: 'ph-info', isShown: ({ space }) => space.spaceState !== SpaceState.NORMAL, checks: members, open: openInfo },
  ],
  todos: [
    { name: '待审批', count: 'unApprovalCount', isShown: isFormal, open: openBacklog('approvalId') },
    { name: '待投票', count: 'unVoteCount', checks: members, open: openBacklog('voteCategoryId') },
    {
      name: '待评分',
      count: 'unScoringCount',
      // Scoring is hidden in an unauthenticated space, even from formal members.
      isShown: home => isFormal(home) && home.space.spaceState !== SpaceState.UNAUTHENTICATED,
      open: openBacklog('scoringId'),
    },
  ],
  tools: [
    { name: '工具', icon: 'ph-toolbox-duotone', checks: members, open: home => openPage('pages/tool-list/tool-list', toIds(home)) },
    // Temporary members may open the channels of enterprise positions, and natural persons those of organisation positions.
    { name: '议事', icon: 'ph-chalkboard-teacher-duotone', checks: [temporary, notAuthenticated, external], open: openTalks(ChannelType.DISCUSSION) },
    { name: '企业岗位', icon: 'ph-identification-card-duotone', checks: [notAuthenticated, external], open: openTalks(ChannelType.ENTERPRISE_POSITION) },
    { name: '组织岗位', icon: 'ph-identification-badge-duotone', checks: [temporary, notAuthenticated], open: openTalks(ChannelType.ORGANISATION_POSITION) },
  ],
}
