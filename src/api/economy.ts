import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { Seen } from './submission'

/** An application passes the automatic review first, and then that of the industry's reviewers. */
export const EconomyStatus = { AUTO_REVIEW: 0, PUBLISHED: 1, REJECTED: 2, TAKEN_DOWN: 3, AUTO_REJECTED: 4, AWAITS_REVIEWER: 5 } as const
export type EconomyStatus = typeof EconomyStatus[keyof typeof EconomyStatus]

export const isUnderReview = (status?: EconomyStatus): boolean => status === EconomyStatus.AUTO_REVIEW || status === EconomyStatus.AWAITS_REVIEWER
export const isRejected = (status?: EconomyStatus): boolean => status === EconomyStatus.REJECTED || status === EconomyStatus.AUTO_REJECTED

/** What the applicant writes. */
export interface EconomyProfile {
  name: string
  provinceCode: string
  provinceName: string
  cityCode: string
  cityName: string
  districtCode: string
  districtName: string
  address: string
  tags: string[]
  /** Pictures. The first is the cover. */
  files: string[]
  /** Empty, or a video that then needs its cover. */
  video: string
  videoCover: string
  introduce: string
}

/** The public profile of a project space in its industry. A space has at most one. */
export interface EconomyEntity extends EconomyProfile {
  id: number
  spaceId: number
  industryId: number
  status: EconomyStatus
  reasonsRejection: string
  /** The industry's pages read cover, tags and pictures under these names. */
  coverfile: string
  tagList: string[]
  fileList: string[]
  /** The applicant's name and avatar. */
  publisher: string
  publisherCover: string
  createTime: string
  viewNum: number
}

/** Who acts, as the app knows him. The back end goes by the token. */
export interface ActingUser { nickName?: string, avatar?: string, entName?: string }

export interface EconomyApplication extends EconomyProfile {
  id?: Id
  spaceId: Id
  industryId?: Id | null
  /** The back end sets its own. */
  status: EconomyStatus
  businessGroupEnum: 'ECONOMIC' | 'ECONOMIC_UPDATE'
  userDto: ActingUser
}

/** One step of an entity's log. `status` is the one that the step produced, and `description` its reason. */
export interface EconomyApprovalRecord { id: number, avatar: string, nickName: string, status: EconomyStatus, description: string, createTime: string }

export interface EconomyAreaItem { provinceCode: string, provinceName: string }

/** An entity that is not published is read only by its space's members and the industry's reviewers. Others get nothing. */
export const getEconomyEntity = call.get<{ id: Id }, EconomyEntity | null>('/zanth-core-biz/app/economic/get/:id')
export const getEconomyOfSpace = call.get<{ spaceId: Id }, EconomyEntity | null>('/zanth-core-biz/app/economic/getBySpaceId/:spaceId')
/** The same record, as the project's information page asks for it. */
export const getEconomyOfProject = call.get<{ spaceId: Id }, EconomyEntity | null>('/zanth-core-biz/app/economic/getEconomicBySpaceId/:spaceId')
export const saveEconomyEntity = call.postOnce<EconomyApplication>('/zanth-core-biz/app/economic/save')

/** The most viewed published entities, for the banner of the industry's home. */
export const getRecommendedEntities = call.post<{ industryId: Id }, EconomyEntity[]>('/zanth-core-biz/app/economic/recommend')
/** The provinces that hold published entities. */
export const getEconomyAreas = call.post<{ industryId: Id }, EconomyAreaItem[]>('/zanth-core-biz/app/economic/areaList')
/** A `status` of null asks for all states. Only reviewers may ask for more than the published ones. */
export const findEconomyEntities = call.post<Paging & { industryId: Id, status: EconomyStatus[] | null, provinceCode?: string }, Rows<EconomyEntity>>(
  '/zanth-core-biz/app/economic/pageList',
)

export type EntityVerdict = typeof EconomyStatus.PUBLISHED | typeof EconomyStatus.REJECTED
export interface EconomyReviewRequest extends Seen { spaceId: Id, status: EntityVerdict, reasonsRejection: string, userDto: ActingUser }

export const reviewEconomyEntity = call.postOnce<EconomyReviewRequest>('/zanth-core-biz/app/economic/review')
export const takeDownEconomyEntity = call.postOnce<Omit<EconomyReviewRequest, 'status'>>('/zanth-core-biz/app/economic/offline')
/** The newest step comes first. */
export const getApprovalRecords = call.post<{ economicId: Id }, EconomyApprovalRecord[] | null>('/zanth-core-biz/app/economic/approvalRecord')
