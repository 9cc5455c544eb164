import type { LeadContent, ProjectLead } from '@/api/lead'
import { BudgetType } from '@/api/projectRules'
import { emptyRegion } from '@/api/region'
import { isBlank } from '@/common/rules'

type Choice = 'cooperationNeedsType' | 'createUserIdentity'

/** A lead while it is written: its choices may still be open. */
export type LeadDraft = Omit<LeadContent, Choice> & Partial<Pick<LeadContent, Choice>>

export const emptyDraft = (): LeadDraft => ({
  projectName: '',
  ...emptyRegion,
  hamletAddress: '',
  hamletAreaFileUrls: [],
  hamletBusinessDesc: '',
  cooperationNeeds: '',
  budgetType: BudgetType.FIXED,
  budget: '',
  budgetMax: '',
  hamletDevelopFileUrls: [],
})

/** Keeps every field that was loaded, since an update sends the whole lead back. An amount of 0 was not given, unless a range starts there. */
export const toDraft = (lead: ProjectLead): LeadDraft => ({
  ...lead,
  hamletAreaFileUrls: Array.isArray(lead.hamletAreaFileUrls) ? lead.hamletAreaFileUrls : [],
  hamletDevelopFileUrls: lead.hamletDevelopFileUrls ?? [],
  hamletBusinessDesc: lead.hamletBusinessDesc ?? '',
  budget: Number(lead.budget) || (Number(lead.budgetMax) ? 0 : ''),
  budgetMax: Number(lead.budgetMax) || '',
})

const requiredFields = ['hamletAreaFileUrls', 'projectName', 'hamletBusinessDesc', 'provinceCode', 'hamletAddress', 'cooperationNeedsType', 'createUserIdentity'] as const

export const isComplete = (draft: LeadDraft): boolean => !requiredFields.some(field => isBlank(draft[field]))
