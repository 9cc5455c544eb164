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
