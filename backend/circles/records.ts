import type { CircleType } from '@/api/circle'
import type { ReviewState } from '@/api/circleMember'
import type { PostFileItem } from '@/api/circlePost'
import type { CourseFile } from '@/api/training'
import type { MaterialTerms, ValidityType, WarrantDefinition } from '@/api/warrant'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    circles: Circle
    circleMembers: Member
    circleJoinRequests: JoinRequest
    circlePosts: Post
    courses: Course
    trainingRecords: TrainingRecord
    warrantDefinitions: WarrantDefinition
    warrantRules: Rule
    warrants: Warrant
  }
}

declare module '../core/deadlines.ts' {
  interface DeadlineKinds { warrant: true }
}

export interface Circle extends Row {
  circleName: string
  circleDesc: string
  circleAvatar: string
  circleType: CircleType
  memberLimit?: number
  industryId: number
  /** The node at the top of the organisation that runs the circle. */
  orgId: number
  createBy: number
}

/** A member's role is not stored: it follows from who created the circle and from the signed position contracts. */
export interface Member extends Row { circleId: number, userId: number, joinTime: number }

export interface JoinRequest extends Row { circleId: number, userId: number, reason: string, state: ReviewState, applyTime: number, reviewTime?: number }

/** A deleted post stays, since the lists of people's comments and likes still name it. */
export interface Post extends Row {
  circleId: number
  userId: number
  title: string
  content: string
  pictures: PostFileItem[]
  documents: PostFileItem[]
  createTime: number
  updateTime: number
  isTop?: boolean
  isEssence?: boolean
  isDeleted?: boolean
  /** Only a promotion has one. */
  opportunityId?: number
}

export interface Course extends Row { circleId: number, title: string, file: CourseFile, createTime: number, updateTime: number }
export interface TrainingRecord extends Row { circleId: number, courseId: number, userId: number }

/** A circle grants a warrant for as long as it has a rule for it. */
export interface Rule extends Row, MaterialTerms { circleId: number, definitionId: number, validityType: ValidityType, validityDays: number }

/** One member's way to one warrant, and then the warrant itself. After it has lapsed, a new way begins with a new record. */
export interface Warrant extends Row {
  circleId: number
  definitionId: number
  userId: number
  application?: { reason: string, files: string[], time: number, state: ReviewState, remark: string }
  obtainTime?: number
  expireTime?: number
  isLapsed?: boolean
}
