/*
 * Answers the app's calls on a task's execution record, comments and files. Each call first
 * fetches the task through a check on the user: seeing the task is enough to read, while changing
 * something also takes an executor. Changes leave an entry in taskRecords through addRecord or
 * attachFile, and the record call reads these entries back.
 */
import { isOver } from '@/api/task'
import {
  commentOnTask,
  deleteTaskFile,
  getExecuteRecords,
  getTaskFiles,
  MAX_FILE_MEGABYTES,
  RecordType,
  TaskFileType,
  uploadTaskFile,
  type TaskFile,
} from '@/api/taskWork'
import { extensionOf, MEGABYTE } from '@/common/files'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { keepUpload } from '../platform/files.ts'
import type { FileRow, TaskRow } from './records.ts'
import { getManagedTask, getVisibleTask, mustBeExecutor, mustBeRunning } from './rights.ts'
import { addRecord, attachFile } from './tasks.ts'
import { toPerson } from './toWork.ts'

/**
 * Every refusal during an upload goes out under this code, with its own message kept.
 */
const UPLOAD_REFUSED = 1417

/**
 * The patterns are anchored at both ends, so the whole extension must match: "docx" is a document,
 * "docxx" is not.
 */
const fileTypes: [extensions: RegExp, type: TaskFileType][] = [
  [/^(png|jpe?g|gif|webp|bmp)$/, TaskFileType.PICTURE],
  [/^(mp4|mov|webm)$/, TaskFileType.VIDEO],
  [/^(mp3|m4a|amr)$/, TaskFileType.VOICE],
  [/^(pdf|txt|docx?|xlsx?|pptx?)$/, TaskFileType.DOCUMENT],
]

function toFile({ id, taskId, fileName, fileUrl }: FileRow): TaskFile {
  // The type isn't stored but read from the name each time, so a change to the patterns also
  // reaches files uploaded earlier. An extension that no pattern knows gives OTHER.
  const fileType = fileTypes.find(([extensions]) => extensions.test(extensionOf(fileName)))?.[1] ?? TaskFileType.OTHER
  return { fileId: id, taskId, fileName, fileUrl, fileType }
}

/** The files and the execution record of a task. */
export function workCalls(api: Api): void {
  const files = api.world.table('taskFiles')

  function getOwnTask(userId: number, id: number): TaskRow {
    const task = getManagedTask(api, userId, id)
    mustBeExecutor(task, userId)
    return task
  }

  api.answer(getExecuteRecords, { taskId: read.id }, (user, { taskId }) => {
    // The row itself isn't needed here. The call is made for its check.
    getVisibleTask(api, user.id, taskId)
    const newestFirst = api.world.table('taskRecords').filter(record => record.taskId === taskId).reverse()
    return newestFirst.map(({ id, userId, recordType, recordContent, time }) =>
      ({ id, ...toPerson(api, userId), recordType, recordContent, createTime: formatTime(time) }))
  })

  api.answer(commentOnTask, { businessId: read.id, recordContent: read.words(200) }, (user, { businessId, recordContent }) => {
    const task = getVisibleTask(api, user.id, businessId)
    mustBeRunning(api, task)
    mustBeExecutor(task, user.id)
    if (isOver(task)) throw new Refusal('任务已结束，无法留言')
    addRecord(api, task, user.id, RecordType.COMMENT, recordContent)
    return true
  })

  api.answer(getTaskFiles, { taskId: read.id }, (user, { taskId }) => {
    getVisibleTask(api, user.id, taskId)
    return files.filter(file => file.taskId === taskId).map(toFile)
  })

  api.answer(uploadTaskFile, { taskId: read.id }, async (user, { taskId }, request) => {
    try {
      // Checked before the upload is read, so that a refused user leaves no file behind. The
      // second check below is needed because the task can change during the await. The name is cut
      // from the front, which keeps the extension that toFile needs.
      getOwnTask(user.id, taskId)
      const { name, url } = await keepUpload(api, request, MAX_FILE_MEGABYTES * MEGABYTE)
      // The acceptance may have begun while the file was on its way.
      return toFile(attachFile(api, getOwnTask(user.id, taskId), user.id, name.slice(-200), url))
    }
    catch (error) {
      // Other errors pass unchanged, so a real failure doesn't look like a refusal.
      throw error instanceof Refusal ? new Refusal(error.message, UPLOAD_REFUSED) : error
    }
  })

  api.answer(deleteTaskFile, { taskId: read.id, fileId: read.id }, (user, { taskId, fileId }) => {
    const task = getOwnTask(user.id, taskId)
    const file = files.get(fileId)
    // Covers both an unknown file id and a file of another task. Without it, an executor of one
    // task could delete the files of another by naming their ids.
    if (file?.taskId !== taskId) throw new Refusal('附件不存在')
    files.remove(fileId)
    addRecord(api, task, user.id, RecordType.FILE_DELETED, file.fileName)
    return true
  })
}
