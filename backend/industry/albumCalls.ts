import { findAlbumCases, getAlbumCase, getAlbumCaseTypes, LibraryMode, type AlbumCase } from '@/api/album'
import { DataShare } from '@/api/spaceCard'
import { pageOf } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { Article } from './records.ts'

export function albumCalls(api: Api): void {
  const spaces = new Spaces(api)
  const types = api.world.table('articleTypes')
  const articles = api.world.table('articles')
  const inLibrary = { industryId: read.id, mode: read.oneOf(LibraryMode) }

  function toAlbumCase({ id, caseName, createTime, pictureUrl, typeIds }: Article): AlbumCase {
    return { id, caseName, createTime, pictureUrl, typeNames: typeIds.map(typeId => types.get(typeId)!.typeName) }
  }

  function describeEnterprise(entId: number) {
    const { did, picture, isDataShared } = spaces.spaceOf(entId)
    return { opeId: entId, opeName: spaces.getNode(entId).name, entDid: did, logo: picture, dataShare: isDataShared ? DataShare.SHARED : DataShare.PRIVATE }
  }

  api.answer(getAlbumCaseTypes, inLibrary, (_user, { industryId, mode }) => types.filter(type => type.industryId === industryId && type.mode === mode))

  api.answer(findAlbumCases, { ...inLibrary, ...read.paging, typeId: read.optional(read.id) }, (_user, { industryId, mode, typeId, ...paging }) => {
    const found = articles
      .filter(article => article.industryId === industryId && article.mode === mode && (!typeId || article.typeIds.includes(typeId)))
      .sort((a, b) => b.createTime.localeCompare(a.createTime))
    return pageOf(found, paging).data.map(toAlbumCase)
  })

  api.answer(getAlbumCase, { id: read.id }, (_user, { id }) => {
    const article = articles.get(id)
    if (!article) return null
    return { ...toAlbumCase(article), caseContent: article.caseContent, ...article.entId && describeEnterprise(article.entId) }
  })
}
