import type { ProjectLead } from '@/api/lead'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    projectLeads: ProjectLead
    leadApplications: ApplicationToLead
  }
}

/** Someone wants to lead a project that another has published. */
export interface ApplicationToLead extends Row { leadId: number, userId: number, isAnswered: boolean }
