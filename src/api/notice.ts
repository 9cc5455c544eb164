import { call, type Id, type Paging, type Rows } from '@/common/call'

/** The `pageCode` of each category of the message centre. */
export type NoticeCategory = 'XXTZ' | 'YQXX' | 'QYDT' | 'HYGX' | 'DBSH' | 'DBTP' | 'DBQY' | 'BDXZ' | 'DBPF' | 'QZSH' | 'XMZX'

/** A category of the message centre, with its newest notice. */
export interface MessageCategory {
  id: number
  pageCode: string
  title: string
  unReadCount: number
  message?: { title?: string, date?: string }
}

/** The answer to the question that a notice or a to-do asks. */
export const BusinessStatus = { PENDING: 0, AGREED: 1, REFUSED: 2, LAPSED: 3 } as const
export type BusinessStatus = typeof BusinessStatus[keyof typeof BusinessStatus]

export const NoticeStatus = { OPEN: 1, VOID: 2, EXPIRED: 3 } as const
export type NoticeStatus = typeof NoticeStatus[keyof typeof NoticeStatus]

/** One notice of a category. `NoticeData` gives the data of each kind. */
export interface SystemMessageItem<Data = unknown> {
  id: number
  title: string
  date: string
  content: string
  isUnRead: boolean
  /** The kind of the notice, which decides its buttons: a `NoticeCode`, or one that only a newer back end knows. */
  templateType: string
  /** The id of the matter that the notice is about: an invitation, an application, a proposed change. */
  businessGroup?: number
  businessStatus: BusinessStatus
  status: NoticeStatus
  contentData: Data
  /** The matter's deadline in milliseconds. */
  expTime?: number
}

export const ActState = { ALLOWED: 0, NOT_ENTITLED: 1, ALREADY_ANSWERED: 2, ENDED: 3, VOID: 4 } as const
export type ActState = typeof ActState[keyof typeof ActState]

/** Whether the user can still answer a vote or an application. If not, `message` says why. */
export interface ActCheck { state: ActState, message: string }

export const getMessageCategories = call.post<void, MessageCategory[]>('/zanth-system/app/messageCategory/list')
export const getCategoryUnread = call.post<{ categoryId: Id, industryId?: Id }, number>('/zanth-system/app/messageCategory/unReadCount')
export const markCategoryRead = call.post<{ categoryId: Id }>('/zanth-system/app/messageCategory/readMessage')
export const getSystemMessages = call.post<Paging & { categoryId: Id, industryId?: Id }, Rows<SystemMessageItem>>('/zanth-system/app/message/pageList')

/** The notices newer than `minSeqNo` arrive over the socket. */
export const pullSystemMessages = call.get<{ minSeqNo: number }>('/im/message/system/pullOfflineMessage')
