import { call, type Id } from '@/common/call'

export const WORK_UNIT_NAME = /^[\u4E00-\u9FA5A-Za-z\d]{1,10}$/

/** A work unit whose contract with the one above it is still to be signed. */
export interface UnsignedWorkUnit { opeId: number, spaceId: number, proName: string, createTime: string, parentOpeId: number }

/** Takes the unit above them. */
export const getUnsignedWorkUnits = call.post<{ spaceId: Id, opeId: Id, industryId?: Id | null }, UnsignedWorkUnit[] | null>(
  '/zanth-core-biz/app/new-pro/listNotSigned',
)
/** Answers the new unit's id. */
export const createWorkUnit = call.postNew<{ parentId: Id, proName: string }, number | null>('/zanth-core-biz/app/new-pro/createWorkGroup')
export const renameUnsignedWorkUnit = call.put<{ spaceId: Id, opeId: Id, industryId?: Id | null, proName: string, parentId?: Id }>(
  '/zanth-core-biz/app/new-pro/updateNotSigned',
)
export const deleteUnsignedWorkUnit = call.deleteOnce<{ spaceId: Id, opeId: Id }>('/zanth-core-biz/app/new-pro/deleteNotSigned')
