import type { Queries } from '@/platform/pageQueries'

type FormPath = Extract<keyof Queries, `pages/discussion/form/${string}-form`>

/** The page of each template that forms are made from. Back ends write its number also as a text. */
export const formPages: Record<number | string, FormPath | undefined> = {
  0: 'pages/discussion/form/financial-product-form',
  1: 'pages/discussion/form/project-info-form',
}
