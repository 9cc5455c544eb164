/*
 * Describes the figures on a project's name card and decides whether the viewer may open them or a
 * post. The checks open nothing themselves: they return a refusal to show, or undefined when the
 * way is free, and the caller has to ask them before it calls `open`.
 */
import { Role, type SpaceType } from '@/api/space'
import type { ProjectPost, SpaceCard } from '@/api/spaceCard'
import { type Id } from '@/common/call'
import { isSame } from '@/common/isSame'
import { openPage } from '@/platform/navigation'

export interface CardSpace { spaceId: Id, opeId: Id, spaceType: SpaceType, roleKey: string }

interface Figure {
  name: string
  count: 'memberCount' | 'entCount' | 'contractCount'
  note?: { name: string, count: 'managerCount' }
  /** The figure can't be opened while its count is 0. */
  needsSome?: boolean
  open: (space: CardSpace, card: SpaceCard) => unknown
}

export const figures: Figure[] = [
  {
    name: '成员人数',
    count: 'memberCount',
    note: { name: '治理人：', count: 'managerCount' },
    // `opeId` comes from the card here, while the other values come from the space.
    open: ({ spaceType, roleKey, spaceId }, { opeId }) => openPage('pages/space-member/space-member', { spaceType, roleKey, spaceId, opeId }),
  },
  {
    name: '关联企业',
    count: 'entCount',
    needsSome: true,
    open: ({ spaceId, spaceType }) => openPage('pages/space-enterprise-quantity/space-enterprise-quantity', { spaceId, spaceType }),
  },
  { name: '合同签约', count: 'contractCount', needsSome: true, open: () => openPage('pages/tools/pro-contract/pro-contract') },
]

/** The reason why an entry can't be opened, shown as a toast or in a dialog. */
export type CardRefusal = { toast: string } | { dialog: string }

const isGovernor = ({ roleKey }: CardSpace) => roleKey === Role.MANAGER

/**
 * The count is checked before the role, so an empty figure gives the toast to governors and others
 * alike. `Number` makes a missing count NaN, which is refused like 0.
 */
export function checkFigure({ count, needsSome }: Figure, space: CardSpace, card: SpaceCard): CardRefusal | undefined {
  if (needsSome && !Number(card[count])) return { toast: '暂无相关数据' }
  if (!isGovernor(space)) return { dialog: '抱歉，您不是空间内治理人，无权进行相关操作' }
}

/**
 * A governor may open any post, others just their own. Viewer `'1'` passes at a post of user 1 and
 * is refused at one of user 2.
 */
export function checkPost({ userId }: ProjectPost, space: CardSpace, viewerId: Id | undefined): CardRefusal | undefined {
  if (!isGovernor(space) && !isSame(userId, viewerId)) return { dialog: '抱歉，您暂未参与该合约的签订，无法进行相关操作' }
}
