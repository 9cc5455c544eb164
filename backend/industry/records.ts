import type { ProjectLead } from '@/api/lead'
import type { TradeOpportunity } from '@/api/opportunity'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    opportunities: TradeOpportunity
    projectLeads: ProjectLead
    leadApplications: ApplicationToLead
  }
}

/** Someone wants to lead a project that another has published. */
export interface ApplicationToLead extends Row { leadId: number, userId: number, isAnswered: boolean }
