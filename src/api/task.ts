import { call, type Id } from '@/common/call'

export interface Task { id: number, editStatus: number, checkStatus: number }

export const getTask = call.get<{ id: Id }, Task>('/zanth-contract/app/task/getById/:id')
/** Whether the task is the user's to do, or to accept. */
export const isTaskExecutor = call.post<{ id: Id }, boolean>('/zanth-contract/app/task/isExecutor/:id')
export const isTaskChecker = call.post<{ id: Id }, boolean>('/zanth-contract/app/task/isChecker/:id')
