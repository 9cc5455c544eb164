import { call, type Id } from '@/common/call'

export const MAX_BULLETINS = 3

export interface BulletinDraft {
  /** Null while a new one is written. */
  id: number | null
  spaceId?: Id
  opeId?: Id
  spaceType: number
  title: string
  /** Its place among the space's bulletins, from 1. */
  sort: number
  content: string
}
export interface SpaceBulletin extends BulletinDraft { id: number, nickName: string, headImageUrl: string, createTime: string }
export interface BulletinEditRecord { headImageUrl: string, nickName: string, submitTime: string, operateTypeText?: string }

export const getBulletins = call.post<{ spaceId: Id }, SpaceBulletin[] | null>('/zanth-core-biz/app/digital-space-notice/list')
/** Null once it has been deleted. */
export const getBulletin = call.get<{ id: Id }, SpaceBulletin | null>('/zanth-core-biz/app/digital-space-notice/get/:id')
export const createBulletin = call.postNew<BulletinDraft>('/zanth-core-biz/app/digital-space-notice/create')
export const modifyBulletin = call.put<BulletinDraft>('/zanth-core-biz/app/digital-space-notice/modify')
export const deleteBulletin = call.deleteOnce<{ id: Id }>('/zanth-core-biz/app/digital-space-notice/delete/:id')
export const getBulletinHistory = call.post<{ noticeId: Id }, BulletinEditRecord[] | null>('/zanth-core-biz/app/digital-space-notice-record/list')
