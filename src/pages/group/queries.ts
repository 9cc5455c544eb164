/*
 * Declares which query each page of this folder takes, keyed by the page's path. It holds types
 * only and does nothing at run time; a caller that names a path gets the fields listed for it.
 */
import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

/**
 * Shared by the contract pages, so that they can be opened with the same query.
 */
interface OfContract { contractId: Id }
/** `id` is that of the talk's group. */
interface OfTalk { id: Id, proInvateType?: number }

/**
 * The imports make this file a module, so the block adds to the existing module's types and
 * doesn't replace them.
 */
declare module '@/platform/pageQueries' {
  // Interfaces of the same name merge, so each folder can declare its own pages.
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
    'pages/group/channel-member': OfContract
    'pages/group/project-contract-channel': OfContract
    'pages/group/organize-channel-members': OfContract
    'pages/group/organize-position-channel-members': OfContract
    'pages/group/industrial-operation-ca-channel': OfContract
    'pages/group/zixun-members': OfTalk
    'pages/group/biz-circle-member': OfTalk
  }
}
