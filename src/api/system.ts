import { path, get, post } from '@/common/request'

export interface Agreement { id: number, name: string, agreementId: number, version: string, isLastVersion: boolean }
/** What the user agrees to. */
export interface Consent { agreementId: number | string, version: string }
export interface AgreementText extends Agreement { usageScenarios: string, contents: string }
export interface AppVersionInfo {
  isUpdate: boolean
  /** 1: the update can't be declined. */
  type: number
  url: string
  description: string
}
export interface Industry { id: number, name: string, cardImg: string }
export interface Video { id: number, videoUrl: string, coverImg: string, title: string, subTitle: string, viewNum: number }
export interface Paging { current: number, pageSize: number }
/** One page of a list. The count may come as a text. */
export interface Rows<Row> { data: Row[], totalCount: number | string }

export const getAgreements = (tag?: 'LOGIN' | 'SHARE') =>
  post<Agreement[]>('/v1-zanth/zanth-system/app/agreement/list', { tag })
export const getAgreement = (id: string) => get<AgreementText>(path`/v1-zanth/zanth-system/app/agreement/${id}`)
export const agreeAgreement = (agreements: Consent[]) =>
  post<boolean>('/v1-zanth/zanth-system/app/agreement/agreeAgreement', agreements)

export const getLastVersion = (versionNo: string, platform: string) =>
  post<AppVersionInfo>('/v1-zanth/zanth-system/app/version/lastVersion', { versionNo, platform })

export const getIndustries = () => post<Industry[] | null>('/v1-zanth/zanth-system/app/industry/industryList')
export const getHomeIndustries = () => post<Industry[]>('/v1-zanth/zanth-system/app/industry/home')

export const findVideos = (paging: Paging) => post<Rows<Video>>('/v1-zanth/zanth-system/app/contentVideo/findPage', paging)
export const countVideoView = (id: number) => post('/v1-zanth/zanth-system/app/contentVideo/updateViewNum', { id })

/** A kind of system message with its newest one. */
export interface MessageCategory {
  id: number
  pageCode: string
  title: string
  unReadCount: number
  message?: { title?: string, date?: string }
}
export const getMessageCategories = () => post<MessageCategory[]>('/v1-zanth/zanth-system/app/messageCategory/list')
export const getCategoryUnread = (categoryId: number, industryId?: number) =>
  post<number>('/v1-zanth/zanth-system/app/messageCategory/unReadCount', { categoryId, industryId })
export const readCategory = (categoryId: number | string) =>
  post('/v1-zanth/zanth-system/app/messageCategory/readMessage', { categoryId })

/** One message of a category. */
export interface SystemMessageItem {
  id: number
  title: string
  date: string
  content: string
  isUnRead: boolean
  /** What kind of news it is; its buttons depend on it. */
  templateType: string
  /** What the message is about: an invitation, an application, a vote. */
  businessGroup?: number
  /** The answer: 0 none yet, 1 agreed, 2 refused, 3 lapsed. */
  businessStatus: number
  /** 1 open, 2 no longer valid, 3 expired. */
  status: number
  /** Which fields there are depends on the kind. */
  contentData: Record<string, any>
  /** Until when something can be signed. */
  expTime?: number
}
export const getSystemMessages = (query: Paging & { categoryId: number | string, industryId?: number }) =>
  post<Rows<SystemMessageItem>>('/v1-zanth/zanth-system/app/message/pageList', query)
