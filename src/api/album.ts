import { call, type Id, type Paging } from '@/common/call'

/** The two libraries of articles that an industry's operator keeps. */
export const LibraryMode = { ALBUM: 1, CASE: 2 } as const
export type LibraryMode = typeof LibraryMode[keyof typeof LibraryMode]

export interface AlbumCaseType { id: Id, typeName: string, typeIcon: string }

export interface AlbumCase { id: number, caseName: string, createTime: string, pictureUrl: string, typeNames: string[] }

export interface AlbumCaseDetail extends AlbumCase {
  /** HTML. */
  caseContent: string
  /** The enterprise behind the article, if there is one. */
  opeId?: number
  opeName?: string
  entDid?: string
  logo?: string
  dataShare?: number
}

interface Library { mode: LibraryMode, industryId: Id }

export const getAlbumCaseTypes = call.post<Library, AlbumCaseType[] | null>('/zanth-system/app/albumCaseType/list')
/** An empty `typeId` asks for all types. */
export const findAlbumCases = call.post<Library & Paging & { typeId: Id }, AlbumCase[] | null>('/zanth-system/app/albumCase/list')
export const getAlbumCase = call.get<{ id: Id }, AlbumCaseDetail | null>('/zanth-system/app/albumCase/info/:id')
