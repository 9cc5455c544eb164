import { call, type Id } from '@/common/call'

export interface Task { id: number, editStatus: number, checkStatus: number }

export const getTask = call.get<{ id: Id }, Task>('/zanth-contract/app/task/getById/:id')
/** These two calls tell whether the user is the task's executor, or its checker. */
export const isTaskExecutor = call.post<{ id: Id }, boolean>('/zanth-contract/app/task/isExecutor/:id')
export const isTaskChecker = call.post<{ id: Id }, boolean>('/zanth-contract/app/task/isChecker/:id')
