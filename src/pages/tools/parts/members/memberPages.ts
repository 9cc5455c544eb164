import type { ToolMember } from '@/api/memberTool'
import { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

type ChangeLogQuery = { spaceId: Id, opeId: Id }

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/tools/organizations-member-management/change-log': ChangeLogQuery
    'pages/tools/corporate-member-management/change-log': ChangeLogQuery
    'pages/tools/project-member-management/change-log': ChangeLogQuery
  }
}

declare module '@/platform/storage' {
  /** The member whose settings were opened last, for each kind of space. */
  interface StoredRecords { organizationMemberInfo: ToolMember, enterpriseTeamMemberInfo: ToolMember, teamMemberInfo: ToolMember }
}

/** Where the member tool of each kind of space has its pages, and the word by which its texts name the space. */
export const memberPages = {
  [SpaceType.ORGANISATION]: { word: '组织', folder: 'pages/tools/organizations-member-management', memberKey: 'organizationMemberInfo' },
  [SpaceType.PROJECT]: { word: '项目', folder: 'pages/tools/project-member-management', memberKey: 'teamMemberInfo' },
  [SpaceType.ENTERPRISE]: { word: '企业', folder: 'pages/tools/corporate-member-management', memberKey: 'enterpriseTeamMemberInfo' },
} as const
