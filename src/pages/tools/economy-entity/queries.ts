import type { EntitySource } from './parts/entitySource'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** `from` makes the whole page read-only. */
    'pages/tools/economy-entity/entity': { source?: EntitySource, from?: 'pro' }
    'pages/tools/economy-entity/become-economy': { source?: EntitySource }
  }
}
