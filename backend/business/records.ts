import type { EconomyProfile, EconomyStatus } from '@/api/economy'
import type { OpportunityAttachment, OpportunityStatus } from '@/api/opportunity'
import type { ProjectDetails } from '@/api/projectInfo'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    opportunities: Opportunity
    economyEntities: Entity
    approvalSteps: ApprovalStep
    projectInfos: ProjectInfo
    categories: Category
  }
}

/** A node of the classification. Those of the first level have no parent. */
export interface Category extends Row { title: string, parentId?: number }

export interface ProjectInfo extends Row { spaceId: number, details: ProjectDetails }

/** What a publisher hands in. The classification is kept by its second level, which names the first. */
export interface Offer {
  name: string
  content: string
  categoryId: number
  pictureUrls: string[]
  attachments: OpportunityAttachment[]
  labels: string[]
  warrantIds: number[]
}

export interface Opportunity extends Row, Offer {
  spaceId: number
  nodeId: number
  industryId: number
  createBy: number
  /** The enterprise for which the creator worked in the space. */
  entId: number
  submitBy: number
  status: OpportunityStatus
  /** Why the platform rejected it or took it down. */
  reason: string
  updateTime: number
  /** One entry for each view. */
  viewerIds: number[]
}

export interface Entity extends Row {
  spaceId: number
  industryId: number
  profile: EconomyProfile
  status: EconomyStatus
  reason: string
  submitBy: number
  submitTime: number
  /** Each visitor once. */
  viewerIds: number[]
}

/** One change of an entity's status. The automatic review has no `byId`. */
export interface ApprovalStep extends Row { entityId: number, status: EconomyStatus, reason: string, byId?: number, time: number }
