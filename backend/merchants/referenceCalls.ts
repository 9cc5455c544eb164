/*
 * Registers the look-up calls, whose handlers ignore who is asking. Merchant categories, business
 * types and payment terms come from imported constants, while industries and help articles are
 * read from the world's tables at the time of the call.
 */
import { findHelpArticles, getHelpArticle, HelpCategory } from '@/api/help'
import { DictType, findMccPage, getDictionary, getOnlineBusinessTypes, getPayConfig, getWxCategories } from '@/api/payConfig'
import { isFound } from '@/common/isFound'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { categories, wxCategories } from './categories.ts'
import { merchantBusinessTypes, onlineBusinessTypes, payConfig } from './payTerms.ts'

/** The app asks for these lists whole. */
const paging = { ...read.paging, pageSize: read.optional(read.integer(1, 10_000), 10) }

/** What every user may look up: merchant categories, the terms of payment and help articles. */
export function referenceCalls(api: Api): void {
  const articles = api.world.table('helpArticles')

  // The code is matched from its start, so 17 would find 1731 but 31 would not. The name goes
  // through `isFound`, and a category must pass both.
  const categoryQuery = { ...paging, mccCode: read.optional(read.text(10), ''), mccName: read.optional(read.text(100), '') }
  api.answer(findMccPage, categoryQuery, (_, query) =>
    pageOf(categories.filter(({ mcc, mccName }) => mcc.startsWith(query.mccCode) && isFound(mccName, query.mccName)), query))

  api.answer(getWxCategories, {}, () => wxCategories)
  api.answer(getDictionary, { dictType: read.oneOf(DictType) }, () => merchantBusinessTypes)

  // Shared by the two calls below: an id without an industry row is refused, though the answer is
  // the same for any industry that exists.
  const inIndustry = { industryId: read.id.refine(id => !!api.world.table('industries').get(id), '产业不存在') }
  api.answer(getPayConfig, inIndustry, () => payConfig)
  api.answer(getOnlineBusinessTypes, inIndustry, () => ({ mccList: onlineBusinessTypes }))

  api.answer(findHelpArticles, { ...paging, categoryCode: read.oneOf(HelpCategory) }, (_, query) =>
    pageOf(articles.filter(({ categoryCode }) => categoryCode === query.categoryCode), query))

  // A list may come back empty, but a single missing article is a refusal with a message.
  api.answer(getHelpArticle, { id: read.id }, (_, { id }) => {
    const article = articles.get(id)
    if (!article) throw new Refusal('文章不存在或已下线')
    return article
  })
}
