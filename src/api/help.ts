/*
 * Reads help in two steps: a page of one category's articles, then a single article by its id.
 * `contents` is optional, so a list can't rely on it.
 */
import { call, type Id, type Paging, type Rows } from '@/common/call'

export const HelpCategory = { MERCHANT: 'SHKT', POSITION: 'QYGW' } as const
export type HelpCategory = typeof HelpCategory[keyof typeof HelpCategory]

export interface HelpArticle {
  id: number
  title: string
  subTitle: string
  coverImg: string
  /** The article as HTML. */
  contents?: string
}

export const findHelpArticles = call.post<Paging & { categoryCode: HelpCategory }, Rows<HelpArticle>>('/zanth-system/app/contentHelp/findPage')
export const getHelpArticle = call.get<{ id: Id }, HelpArticle>('/zanth-system/app/contentHelp/:id')
