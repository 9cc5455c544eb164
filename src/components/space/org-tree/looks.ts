/*
 * Chooses the styling of a node in the organisation tree from its signing state and the user's
 * role there. `getCard` and `getLine` return keys of the two class tables.
 */
import { SpaceState, type SpaceNode } from '@/api/space'

/** The classes of a node's card. */
export const cards = {
  selected: 'border-brand-deep bg-brand-deep text-white',
  joined: 'border-brand bg-brand-soft',
  notJoined: 'border-edge bg-white',
  unsigned: 'border-dashed border-hint bg-white',
}
/** The classes of the line that leads to a node. */
export const lines = { signed: 'border-solid border-hint', unsigned: 'border-dashed border-hint', none: 'border-transparent' }

const isSigned = ({ orgState, proState }: SpaceNode) => (orgState ?? proState) === SpaceState.NORMAL

/**
 * The signing state goes before the role: an unsigned node with a `roleKey` is still `unsigned`.
 * `selected` is never the result.
 */
export function getCard(node: SpaceNode): keyof typeof cards {
  if (!isSigned(node)) return 'unsigned'
  return node.roleKey ? 'joined' : 'notJoined'
}

/**
 * A node with neither state gets an `unsigned` card but the line `none`.
 */
export function getLine(node: SpaceNode): keyof typeof lines {
  if (isSigned(node)) return 'signed'
  return node.orgState === SpaceState.UNSIGNED || node.proState === SpaceState.UNIT_UNSIGNED ? 'unsigned' : 'none'
}
