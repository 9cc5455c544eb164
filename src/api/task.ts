import { get, path, post } from '@/common/request'

type Id = number | string

/** Pages read more fields than these. */
export interface Task { id: number, editStatus: number, checkStatus: number, [field: string]: unknown }

export const getTask = (id: Id) => get<Task>(path`/v1-zanth/zanth-contract/app/task/getById/${id}`)
/** Whether the task is the user's to do, or to accept. */
export const isTaskExecutor = (id: Id) => post<boolean>(path`/v1-zanth/zanth-contract/app/task/isExecutor/${id}`)
export const isTaskChecker = (id: Id) => post<boolean>(path`/v1-zanth/zanth-contract/app/task/isChecker/${id}`)
