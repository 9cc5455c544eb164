import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

interface Place { spaceId?: Id, spaceType: SpaceType, opeId: Id, rootOpeId?: Id }

declare module '@/platform/pageQueries' {
  /** `ifCreate` marks the pages that follow the making of a channel. */
  interface Queries {
    'pages/channel-manage/channel-manage': Place & { type: number, ifCreate?: true }
    'pages/channel-create/channel-create': Place
    'pages/channel-edit/channel-edit': Place & { id: Id, type: number, channelName: string, ifCreate?: true }
  }
}
