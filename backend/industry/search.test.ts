import { afterEach, beforeEach, expect, test } from 'vitest'
import { clearSearchHistory, deleteSearchEntry, getSearchHistory, searchIndustry, SearchType } from '@/api/industryFeed'
import { startServer, type Backend } from '../server.ts'
import { callAs, type Caller } from '../testing.ts'

let backend: Backend
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

async function search(caller: Caller, keyword: string, searchType: SearchType = SearchType.ALL, industryId = backend.demo.industry.lead.industryId) {
  return (await caller(searchIndustry, { keyword, searchType, industryId, current: 1, pageSize: 500 })).data
}

test('a search finds what is published in its industry, of the kind that is asked for', async () => {
  const gu = await callAs(backend, '顾明远')
  const kindsOf = async (type: SearchType) => new Set((await search(gu, '储能', type)).map(({ searchType }) => searchType))
  expect(await kindsOf(SearchType.ALL)).toEqual(new Set([SearchType.LEAD, SearchType.ENTITY, SearchType.OPPORTUNITY]))
  expect(await kindsOf(SearchType.LEAD)).toEqual(new Set([SearchType.LEAD]))
  expect(await search(gu, backend.demo.industry.underReview.projectName)).toEqual([])
  expect(await search(gu, backend.demo.industry.village.projectName)).toEqual([])
})

test('each user has a history for each industry, the newest first and without doubles', async () => {
  const [gu, zhao] = [await callAs(backend, '顾明远'), await callAs(backend, '赵一航')]
  const { industryId } = backend.demo.industry.lead
  const otherIndustry = { industryId: backend.demo.industry.village.industryId }
  for (const keyword of ['85%', '光伏', ' 85% ']) await search(gu, keyword)
  await search(gu, '民宿', SearchType.ALL, otherIndustry.industryId)

  const history = (await gu(getSearchHistory, { industryId }))!
  expect(history.map(({ keyword }) => keyword)).toEqual(['85%', '光伏'])
  expect(await zhao(getSearchHistory, { industryId })).toEqual([])
  await expect(zhao(deleteSearchEntry, { id: history[0]!.id! })).rejects.toThrow('不存在')

  await gu(clearSearchHistory, { industryId })
  expect(await gu(getSearchHistory, { industryId })).toEqual([])
  expect(await gu(getSearchHistory, otherIndustry)).toHaveLength(1)
})
