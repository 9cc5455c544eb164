import { call, type Id } from '@/common/call'
import type { BusinessType } from './acceptance'

/** What executors leave on a task: files, and the record of what they did. */

export const RecordType = { PROGRESS: 1, COMMENT: 2, FILE_UPLOADED: 3, FILE_DELETED: 4 } as const
export type RecordType = typeof RecordType[keyof typeof RecordType]

export interface TaskExecuteRecord {
  id: number
  userId: number
  realName: string
  headImageUrl?: string
  recordType: RecordType
  /** A text, or the name of the file. */
  recordContent: string
  createTime: string
}
export const getExecuteRecords = call.get<{ taskId: Id }, TaskExecuteRecord[] | null>('/zanth-contract/app/task/executeRecordList/:taskId')
export const commentOnTask = call.postNew<
  { businessId: Id, businessType?: BusinessType, recordType?: RecordType, recordContent: string, userId?: Id },
  boolean
>('/zanth-contract/app/task/insertExecuteRecord')

export const TaskFileType = { PICTURE: 1, VIDEO: 2, VOICE: 3, DOCUMENT: 4, OTHER: 5 } as const
export type TaskFileType = typeof TaskFileType[keyof typeof TaskFileType]

export const MAX_FILE_MEGABYTES = 10

export interface TaskFile { taskId: number, fileId: number, fileName: string, fileUrl: string, fileType: TaskFileType }
export const getTaskFiles = call.get<{ taskId: Id }, TaskFile[] | null>('/zanth-contract/app/task/file/list/:taskId')
export const deleteTaskFile = call.postOnce<{ taskId: number, fileId: number }, boolean>('/zanth-contract/app/task/file/delete')
/** For `uploadTo`. Documents take the same address as pictures. */
export const uploadTaskFile = call.postOnce<{ taskId: Id }, TaskFile>('/zanth-contract/app/task/file/upload/image?taskId=:taskId&isPermanent=true')
