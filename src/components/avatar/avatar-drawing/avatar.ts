import { AvatarRole } from '../avatarRole'

const sizes = { default: 96, small: 84, smaller: 72, mini: 60, minier: 48, lage: 108, lager: 120 }
type SizeName = keyof typeof sizes

/** The props that all avatars of people share. */
export interface AvatarProps<Id = number> {
  id?: Id
  /** A named size, or a number of design units. */
  size?: SizeName | number
  url?: string | null
  name?: string | null
  online?: boolean
  role?: number
  showDelete?: boolean
  deleteColor?: 'red' | 'gray'
  isWaiting?: boolean
  showBottomName?: boolean
  onDelete?: (id?: Id) => void
}

/** Resolves a size to design units. `own` overrides the named sizes for one kind of avatar. */
export const getSize = (size: SizeName | number = 'default', own: Partial<typeof sizes> = {}): number =>
  typeof size === 'number' ? size : own[size] ?? sizes[size]

const nameColours = ['#5daa31', '#c7515a', '#e03697', '#85029b', '#c9b455', '#326eb6']

/** The colour follows from the whole name, so that a person keeps it everywhere. */
export function getNameColour(name: string, palette = nameColours): string {
  const sum = name.split('').reduce((sum, unit) => sum + unit.charCodeAt(0), 0)
  return palette[sum % palette.length]!
}

type Ring = [width: number, colour: string]

/** How a role shows on an avatar. */
export interface RoleLook {
  /** The badge's words, with a line between each two. */
  words?: string | string[]
  fill?: string
  ring?: Ring
  /** Keeps the badge as wide as one with two words. */
  isWide?: boolean
}

export const colours = { orange: '#ffa500', purple: '#a947ff', blue: '#4784ff', sky: '#14a5ff', green: '#04d900', pink: '#e42bd2' }
export const plainRing: Ring = [2, 'rgb(0 0 0 / .5)']

export const initiator: RoleLook = { fill: colours.orange, ring: [3, colours.orange] }
export const agent: RoleLook = { fill: colours.green, ring: [3, colours.green] }
export const authorizer: RoleLook = { fill: colours.sky, ring: [3, colours.sky] }

/** The looks of the roles in a contract. */
export const memberLooks: Record<number, RoleLook> = {
  [AvatarRole.INITIATOR]: { words: '发', ...initiator },
  [AvatarRole.MEMBER_A]: { words: '甲', fill: colours.purple },
  [AvatarRole.MEMBER_B]: { words: '乙', fill: colours.blue },
  [AvatarRole.AGENT_B]: { words: '代乙', ...agent },
  [AvatarRole.AGENT_A]: { words: '代甲', ...agent },
  [AvatarRole.AUTHORIZER_A]: { words: '代授', ...authorizer },
  [AvatarRole.INITIATOR_AUTHORIZER_AGENT]: { words: '代发授', ...agent },
  [AvatarRole.INITIATOR_AUTHORIZER_AGENT_A]: { ring: agent.ring },
}
