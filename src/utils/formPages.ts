import type { Queries } from '@/platform/pageQueries'

type FormPath = Extract<keyof Queries, `pages/discussion/form/${string}-form`>

/** The page for each form template. Some back ends send the template's id as a text. */
export const formPages: Record<number | string, FormPath | undefined> = {
  0: 'pages/discussion/form/financial-product-form',
  1: 'pages/discussion/form/project-info-form',
}
