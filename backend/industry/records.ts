import type { LibraryMode } from '@/api/album'
import type { PageRegionItem } from '@/api/industryFeed'
import type { LeadContent, LeadStatus, VillageDetails } from '@/api/lead'
import type { Row } from '../core/world.ts'
import type { Identity } from '../spaces/records.ts'

declare module '../core/world.ts' {
  interface Tables {
    projectLeads: Lead
    leadApplications: ApplicationToLead
    navEntries: NavEntry
    searchWords: SearchWord
    articleTypes: ArticleType
    articles: Article
  }
}

export interface Lead extends Row, LeadContent, Omit<VillageDetails, 'contactNameDesensitize' | 'contactPhoneDesensitize'> {
  industryId: number
  createBy: number
  projectStatus: LeadStatus
  auditResult: string
  auditTime?: string
  createTime: string
  updateTime: string
  /** The project space to which the lead was handed over. From then on it stays offline. */
  spaceId?: number
}

/** Someone wants to lead a project that another has published. */
export interface ApplicationToLead extends Row { leadId: number, userId: number, identity: Identity, reason: string, isAnswered: boolean }

export interface NavEntry extends PageRegionItem { industryId: number, clickCount: number }

export interface SearchWord extends Row { userId: number, industryId: number, keyword: string }

export interface ArticleType extends Row { industryId: number, mode: LibraryMode, typeName: string, typeIcon: string }

/** An album or a case. */
export interface Article extends Row {
  industryId: number
  mode: LibraryMode
  typeIds: number[]
  caseName: string
  pictureUrl: string
  caseContent: string
  createTime: string
  /** The node of the enterprise behind it. */
  entId?: number
}
