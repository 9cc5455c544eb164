import type { SpaceType } from '@/api/space'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/create-digital-space/createspaceedit': { type: SpaceType }
    'pages/create-digital-space/create-space-success': { did?: string, spaceType?: SpaceType }
  }
}
