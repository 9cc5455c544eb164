import { call, type Id } from '@/common/call'

export interface InfoItem { title: string, content: string }

/** How an organisation presents itself: the enterprise that operates it, and free items. */
export interface OrgSpaceInfo { entId?: Id, entName?: string, entLogo?: string, customInformationItemList?: InfoItem[] }
export const getOrgInfo = call.get<{ spaceId: Id }, OrgSpaceInfo | null>('/zanth-core-biz/app/new-org/getOrgInfoToMongo/:spaceId')
export const saveOrgInfo = call.post<OrgSpaceInfo & { spaceId: Id }>('/zanth-core-biz/app/new-org/save/org/info')

/** An enterprise whose people work in a space. */
export interface LinkedEnterprise { id: number, entId: number, name: string, logo?: string, memberCount?: number }
export const getLinkedEnterprises = call.get<{ spaceId: Id }, LinkedEnterprise[] | null>('/zanth-core-biz/app/new-ent/listSpaceIdentity/:spaceId')

export const MAX_ALBUM_PICTURES = 20

export interface EnterpriseSpaceInfo {
  address?: string
  spaceIntroduce?: string
  corporateAlbumList?: { url: string }[]
  corporateHonorsList?: { url: string }[]
}
export const getEnterpriseInfo = call.get<{ spaceId: Id }, EnterpriseSpaceInfo | null>('/zanth-core-biz/app/new-ent/getEntInfoToMongo/:spaceId')
export const saveCertifiedInfo = call.post<EnterpriseSpaceInfo & { spaceId: Id }>('/zanth-core-biz/app/new-ent/save/certified/ent/info')
/** An enterprise that isn't certified has only its introduction. */
export const saveUnverifiedInfo = call.post<{ spaceId: Id, spaceIntroduce: string }>('/zanth-core-biz/app/new-ent/save/unverified/ent/info')
