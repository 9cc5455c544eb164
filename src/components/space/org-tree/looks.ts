import type { SpaceNode } from '@/api/space'

/** Of a node's card. */
export const cards = {
  selected: 'border-brand-deep bg-brand-deep text-white',
  joined: 'border-brand bg-brand-soft',
  notJoined: 'border-edge bg-white',
  unsigned: 'border-dashed border-hint bg-white',
}
/** Of the line that leads to it. */
export const lines = { signed: 'border-solid border-hint', unsigned: 'border-dashed border-hint', none: 'border-transparent' }

export const getCard = ({ orgState, proState, roleKey }: SpaceNode): keyof typeof cards =>
  (orgState ?? proState) !== 0 ? 'unsigned' : roleKey ? 'joined' : 'notJoined'

export const getLine = ({ orgState, proState }: SpaceNode): keyof typeof lines =>
  (orgState ?? proState) === 0 ? 'signed' : orgState === 10 || proState === 20 ? 'unsigned' : 'none'
