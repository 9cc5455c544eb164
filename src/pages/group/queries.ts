import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/group/find-from-did': { source: string }
    'pages/group/find-from-scan': { did: string }
    'pages/group/find-user': { source: string, type?: string }
    'pages/group/find-user-info': { source: string, content: string, type?: string }
    'pages/group/group-edit': { id: Id }
    'pages/group/group-info': { id: Id }
    'pages/group/group-invite': { id: Id }
    'pages/group/group-manager': { id: Id }
    'pages/group/group-member': { id: Id }
    'pages/group/space-card': { isFrom?: number, spaceId?: Id, opeId?: Id, spaceType?: SpaceType }
    'pages/group/channel-all-member': { groupId: Id, channelID: Id, subType?: Id }
    'pages/group/channel-member': { id: Id }
    'pages/group/project-contract-channel': { id: Id }
    'pages/group/organize-channel-members': { id: Id }
    'pages/group/organize-position-channel-members': { id: Id }
    'pages/group/industrial-operation-ca-channel': { id: Id }
    'pages/group/zixun-members': { proInvateType?: number }
    'pages/group/biz-circle-member': { proInvateType?: number }
  }
}
