import type { SpaceEquity } from '@/api/equity'

declare module '../core/world.ts' {
  interface Tables {
    /** The shares of an item are not stored here: they are terms of signed contracts. */
    equityItems: SpaceEquity
  }
}
