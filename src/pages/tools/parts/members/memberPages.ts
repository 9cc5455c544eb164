import { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

type ChangeLogQuery = { spaceId: Id, opeId: Id }
/** The id of a membership in the current space. */
type SettingsQuery = { id: Id }

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/tools/organizations-member-management/change-log': ChangeLogQuery
    'pages/tools/corporate-member-management/change-log': ChangeLogQuery
    'pages/tools/project-member-management/change-log': ChangeLogQuery
    'pages/tools/organizations-member-management/settings': SettingsQuery
    'pages/tools/corporate-member-management/settings': SettingsQuery
    'pages/tools/project-member-management/settings': SettingsQuery
  }
}

/** Where the member tool of each kind of space has its pages. */
export const memberPages = {
  [SpaceType.ORGANISATION]: { folder: 'pages/tools/organizations-member-management' },
  [SpaceType.PROJECT]: { folder: 'pages/tools/project-member-management' },
  [SpaceType.ENTERPRISE]: { folder: 'pages/tools/corporate-member-management' },
} as const
