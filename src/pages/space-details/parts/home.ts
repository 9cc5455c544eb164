import { ChannelType, type ManagerChannel } from '@/api/channel'
import type { StageContract } from '@/api/contract'
import { Capacity, isTemporary, Role, SpaceType, type SpaceContent } from '@/api/space'
import { TodoStatus, type SpaceTodos } from '@/api/todo'
import { showToast } from '@/platform/feedback'
import { openPage } from '@/platform/navigation'
import { openChannel } from '@/utils/openChat'

/** The user's standing in a space. */
interface Standing {
  isGovernor: boolean
  /** The user is a member only while a contract is being signed. */
  isTemporary: boolean
  /** The user is in an enterprise as a natural person. */
  isExternal: boolean
}

/** What a home knows when one of its entries is tapped. */
export interface Home extends Standing {
  space: SpaceContent
  /** Undefined until it has loaded. */
  channel?: ManagerChannel | null
  todos?: SpaceTodos | null
  /** Only organisations have this; null means that there is no such contract. */
  superiorContract?: Pick<StageContract, 'id' | 'sts' | 'signedFlag'> | null
  /** Only projects have this. It asks for a work unit, to share its card or to sign for it. */
  chooseUnit?: (purpose: 'share' | 'sign') => void
  openNameCard?: () => void
}

export interface Entry {
  name: string
  icon?: string
  isShown?: (home: Home) => boolean
  /** The first check that stops the user is the one that is explained. */
  checks?: Check[]
  open: (home: Home) => unknown
}

/** A condition that keeps the user out of an entry, with the toast or the dialog that explains why. */
export interface Check { stops: (home: Home) => boolean, toast?: string, dialog?: Dialog }

export interface Dialog {
  title: string
  text?: string
  /** The next step that the dialog offers. */
  next?: Entry
  closeName?: string
}

interface TodoEntry extends Entry { count: keyof SpaceTodos, isLate?: boolean }

export interface HomeRules {
  spaceType: SpaceType
  back: () => unknown
  share: Entry
  /** The entry that opens the space's name card for its members. */
  nameCard?: Entry
  cover: Entry
  entries: Entry[]
  todos: TodoEntry[]
  tools: Entry[]
}

/** A project is governed from its root: the governor of a work unit need not be a governor of the project. */
export const getStanding = (kind: SpaceType, { roleKey, rootRoleKey, isInternal }: SpaceContent): Standing => ({
  isGovernor: (kind === SpaceType.PROJECT ? rootRoleKey : roleKey) === Role.MANAGER,
  isTemporary: isTemporary(roleKey),
  isExternal: isInternal === Capacity.NATURAL_PERSON,
})

export const isShown = (entry: Entry, home: Home): boolean => entry.isShown?.(home) ?? true
export const findRefusal = ({ checks }: Entry, home: Home): Check | undefined => checks?.find(({ stops }) => stops(home))

export const toIds = ({ space: { id, spaceType, opeId } }: Home) => ({ spaceId: id, spaceType, opeId })

export const openBasicSettings = ({ space }: Home) => openPage('pages/space-set/space-basic-set', { spaceId: space.id })

/** Answers a tap on something whose data hasn't arrived, or couldn't be loaded. */
export const tellMissing = (name: string) => showToast(`${name}暂未就绪，请稍后再试`)
export const openGovernors = ({ channel }: Home) => channel ? openChannel(channel) : tellMissing('治理人频道')

export const openChannels = (home: Home) => openPage('pages/space-details/space-channel', {
  ...toIds(home),
  type: ChannelType.SPACE,
  rootOpeId: home.space.rootOpeId,
  isChannel: 1,
  isAdmin: home.isGovernor,
})

export const openBacklog = (category: keyof SpaceTodos) => ({ space, todos }: Home) =>
  todos ? openPage('pages/backlog/backlog', { spaceId: space.id, categoryId: todos[category], status: TodoStatus.PENDING }) : tellMissing('待办')

const isMember = (home: Home) => !home.isTemporary
export const workTodos: TodoEntry[] = [
  { name: '任务', count: 'taskCount', isShown: isMember, open: openBacklog('taskCategoryId') },
  {
    name: '延期',
    count: 'expTaskCount',
    isLate: true,
    isShown: isMember,
    open: ({ space }) => openPage('pages/backlog/overdue-list', { spaceId: space.id }),
  },
  { name: '待投票', count: 'unVoteCount', isShown: isMember, open: openBacklog('voteCategoryId') },
  { name: '待验收', count: 'unCheckCount', isShown: isMember, open: openBacklog('checkCategoryId') },
]

export const temporary: Check = { stops: home => home.isTemporary, toast: '您正在签约，作为临时成员该功能暂不可用' }
export const notGovernor: Check = { stops: home => !home.isGovernor, dialog: { title: '抱歉，该操作仅向项目部的治理人开放' } }
