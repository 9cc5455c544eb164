import { call, type Id, type Paging } from '@/common/call'
import type { FormTemplate, Participant, ToolPage } from './discussionTool'
import type { SpaceType } from './space'
import type { LockStatus } from './tool'

export const DiscussStatus = { RUNNING: 0, ENDED: 3 } as const
export type DiscussStatus = typeof DiscussStatus[keyof typeof DiscussStatus]

/** A channel of a space in which chosen members deliberate. */
export interface Discussion {
  id: number
  discussionName: string
  createTime: string
  userNum?: number
  /** It is locked for the members of its space who are not in its channel. */
  lockStatus: LockStatus
  discussStatus: DiscussStatus
  groupId: number
  groupName: string
  channelId: number
}

interface AtNode { opeId: Id, opeType: SpaceType }
interface Promoter { promoterId?: Id, promoterAvatar?: string, promoterName?: string }

export const findDiscussions = call.post<AtNode & Paging & { discussStatus: DiscussStatus }, ToolPage<Discussion>>('/zanth-core-biz/discussion/pageToolList')
export const startDiscussion = call.postNew<
  AtNode & Promoter & { discussionName: string, spaceId: Id, rootOpeId?: Id, opeUsers: Participant[] },
  Discussion | null
>('/zanth-core-biz/discussion/create')
export const renameDiscussion = call.put<{ id: Id, discussionName: string }>('/zanth-core-biz/discussion/modify')
export const endDiscussion = call.putOnce<{ id: Id }>('/zanth-core-biz/discussion/terminate/:id')

export const DiscussionFileType = { VOTE: 0, SCORE: 1, FORM: 2 } as const
export type DiscussionFileType = typeof DiscussionFileType[keyof typeof DiscussionFileType]

/** A vote, a score or a form in the list of all that a discussion has produced. */
export interface DiscussionFile {
  fileType: DiscussionFileType
  /** The id of the vote, the score or the form. */
  businessId: number
  fileName: string
  promoterAvatar: string
  promoterName: string
  createTime: string
  statusCH?: string
  /** The vote of the shared vote service. */
  voteId?: number
  voteSupportCount?: number
  voteOpposeCount?: number
  scoreCompositeScore?: number
  /** How many have scored. */
  scoreTotalVoters?: number
  fileTemplateId?: FormTemplate | string
}
export const getDiscussionFiles = call.get<{ discussionId: Id }, DiscussionFile[] | null>('/zanth-core-biz/discussion/queryDiscussionFileList/:discussionId')
