import { call, type Paging, type Rows } from '@/common/call'

export const UpdateType = { OPTIONAL: 0, FORCED: 1 } as const
export interface AppVersionInfo { isUpdate: boolean, type: number, url: string, description: string }
export const getLastVersion = call.post<{ versionNo: string, platform: string }, AppVersionInfo>('/zanth-system/app/version/lastVersion')

export interface SystemConfig {
  webrtc: object
  /** What an account can be registered with: "phone", "email". */
  registration: { mode: string[] }
}
export const getSystemConfig = call.get<void, SystemConfig>('/im/system/config')

/** Ties this device's id at the push service to the user. */
export const reportCid = call.post<{ cid: string }>('/im/user/reportCid?cid=:cid')
export const removeCid = call.delete('/im/user/removeCid')

export interface Industry { id: number, name: string, cardImg: string }
export const getIndustries = call.post<void, Industry[] | null>('/zanth-system/app/industry/industryList')
export const getHomeIndustries = call.post<void, Industry[]>('/zanth-system/app/industry/home')

export interface Video { id: number, videoUrl: string, coverImg: string, title: string, subTitle: string, viewNum: number }
export const findVideos = call.post<Paging, Rows<Video>>('/zanth-system/app/contentVideo/findPage')
export const countVideoView = call.post<{ id: number }>('/zanth-system/app/contentVideo/updateViewNum')
