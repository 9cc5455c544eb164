import { FormTemplate } from '@/api/discussionTool'
import type { Id } from '@/common/call'
import { openPage } from '@/platform/navigation'
import type { Queries } from '@/platform/pageQueries'

type FormPath = `pages/discussion/form/${'financial-product' | 'project-info'}-form`

/** The page for each form template. Some back ends send the template's id as a text. */
export const formPages: Record<Id, FormPath | undefined> = {
  [FormTemplate.FINANCIAL_PRODUCT]: 'pages/discussion/form/financial-product-form',
  [FormTemplate.PROJECT_INFORMATION]: 'pages/discussion/form/project-info-form',
}

/** An unknown template opens as the project information sheet. */
export const openForm = (template: Id | undefined, query: Queries[FormPath]) =>
  openPage(formPages[template ?? ''] ?? 'pages/discussion/form/project-info-form', query)
