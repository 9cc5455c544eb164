import { call, type Id } from '@/common/call'

/** A lower organisation whose contract is still to be signed. */
export interface UnsignedOrganisation { opeId: number, spaceId: number, spaceName: string, createTime: string, entId?: number | null, rootOrgId: number }

/** Takes the organisation above them. */
export const getUnsignedOrganisations = call.post<{ spaceId?: Id, opeId?: Id, industryId?: Id | null }, UnsignedOrganisation[] | null>(
  '/zanth-core-biz/app/new-org/listNotSigned',
)
export const renameUnsignedOrganisation = call.put<{ spaceId: Id, opeId: Id, industryId?: Id | null, spaceName: string }>(
  '/zanth-core-biz/app/new-org/updateNotSigned',
)
export const deleteUnsignedOrganisation = call.deleteOnce<{ spaceId: Id, opeId: Id }>('/zanth-core-biz/app/new-org/deleteNotSigned')
