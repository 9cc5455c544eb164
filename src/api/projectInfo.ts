import { call, type Id } from '@/common/call'
import type { Budget, ProjectFile } from './projectRules'

/** What a project's governors write about it. */
export interface ProjectDetails extends Budget {
  projectName: string
  /** The introduction with the highlights. */
  developmentStatus: string
  /** Pictures and at most one video. The first is the cover. */
  villageAreaDescriptionAttachment: ProjectFile[]
  villageDomainProvinceCode: string
  villageDomainProvinceText: string
  villageDomainCityCode: string
  villageDomainCityText: string
  villageDomainDistrictCode: string
  villageDomainDistrictText: string
  villageDomainLocation: string
  contactPerson: string
  contactPhone: string
  /** One of `cooperationModes`, and its name. */
  cooperationNeedsType?: number
  cooperationNeeds: string
  /** The attachments. */
  developmentStatusAttachment: ProjectFile[]
}

export interface ProjectInformation extends ProjectDetails { spaceId: Id, industryId?: Id | null }

/** For the space's members. Empty until a governor has saved it. */
export const getProjectInfo = call.get<{ spaceId: Id }, ProjectInformation | null>('/zanth-core-biz/app/new-pro/getProInfoToMongo/:spaceId')
export const saveProjectInfo = call.post<ProjectInformation>('/zanth-core-biz/app/new-pro/save/pro/info')
