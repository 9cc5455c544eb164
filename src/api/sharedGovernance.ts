import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { SpaceType } from './space'

/** A motion's `parentMotionType`. */
export const MotionKind = { SETTINGS: 1, REMOVE: 2, APPOINT: 3, DISMISS: 4, RULES: 5 } as const
export type MotionKind = typeof MotionKind[keyof typeof MotionKind]

/** A motion's `motionType` is ten times its kind, plus one of these. */
export const MotionStage = { RECORD: 0, VOTING: 1, PASSED: 2, FAILED: 3 } as const
export type MotionStage = typeof MotionStage[keyof typeof MotionStage]
export const toMotionType = (kind: MotionKind, stage: MotionStage): number => kind * 10 + stage

/** One entry of a space's timeline. */
export interface SpaceMotion {
  id: number
  motionTitle: string
  motionTime: string
  parentMotionType: number
  motionType: number
  /** The change record or role change behind it. */
  businessId: number
  voteId?: number
  spaceId: number
  spaceType: SpaceType
  opeId: number
  /** 0 for an entry that can't be opened. */
  isJump?: 0 | 1
}
export const findMotions = call.post<Paging & { spaceId: Id }, Rows<SpaceMotion>>('/zanth-core-biz/app/digital-space-motion/pageList')

/** `nickName` and `headImageUrl` are the proposer's. */
export interface MotionDetail extends SpaceMotion { opeName: string, nickName: string, headImageUrl: string }
export const getMotion = call.get<{ id: Id }, MotionDetail>('/zanth-core-biz/app/digital-space-motion/detail/:id')
export const getMotionOfVote = call.get<{ voteId: Id, parentMotionType: Id, motionType: Id }, MotionDetail>(
  '/zanth-core-biz/app/digital-space-motion/detail/:voteId/:parentMotionType/:motionType',
)

/** An opinion on a space's governance, or a reply to one. */
export interface UnifiedComment {
  id: number
  userId: number
  content: string
  createByNickName: string
  createByHeadImageUrl: string
  createTime: string
  likeCount: number
  myLikeSts: 0 | 1
  /** Only an opinion has replies. */
  commentCount?: number
  replyUserNickName?: string
}
export interface OpinionStats { participantCount: number, totalCommentCount: number }

/** `sourceId` is the space. */
interface InSpace { sceneCode: 'space', sourceId: Id }
interface Writing extends InSpace { userId?: Id, content: string }

export const findOpinions = call.get<InSpace & Paging & { level: 1, statsLevel: 'level1' }, Rows<UnifiedComment> & { stats?: OpinionStats }>(
  '/zanth-core-biz/app/unified/comment/pageListWithStats',
)
export const findReplies = call.get<InSpace & Paging & { parentCommentId: Id }, Rows<UnifiedComment>>('/zanth-core-biz/app/unified/comment/pageListLevel2')
export const postOpinion = call.postNew<Writing & { topicType: 0, topicId: Id, level: 1 }>('/zanth-core-biz/app/unified/comment/replySceneRoot')
/** `replyCommentId` is always the opinion, also when one of its replies is answered. */
export const postReply = call.postNew<Writing & { replyCommentId: Id, replyUserId: Id, level: 2 }>(
  '/zanth-core-biz/app/unified/comment/replyComment',
  ({ replyCommentId, replyUserId }) => [replyCommentId, replyUserId],
)
export const likeSpaceComment = call.post<InSpace & { targetType: 2, likeType: 2, targetId: Id, likeSts: 0 | 1, userId?: Id }>('/zanth-core-biz/app/unified/like/doLike')

/** In which capacity someone deletes a comment. */
export const DeleteAs = { AUTHOR: 0, ADMINISTRATOR: 1 } as const
export const deleteSpaceComment = call.postOnce<{ spaceId: Id, commentId: Id, identityType: 0 | 1 }>('/zanth-core-biz/app/unified/comment/secureDelete')
