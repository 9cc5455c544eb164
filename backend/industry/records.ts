import type { ProjectLead, TradeOpportunity } from '@/api/talk'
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
