import { getProjectInfo, type ProjectDetails, type ProjectInformation } from '@/api/projectInfo'
import { BudgetType } from '@/api/projectRules'
import { isBlank } from '@/common/rules'
import { getCurrentIndustry } from '@/store/currentIndustry'
import { getCurrentSpace } from '@/store/currentSpace'

/** The information of the current space. Until something is saved it holds only the space's name. */
export async function loadProjectInfo(): Promise<ProjectInformation | null> {
  const { id: spaceId, spaceName = '', industryId } = getCurrentSpace()
  if (!spaceId) return null
  return {
    projectName: spaceName,
    developmentStatus: '',
    villageAreaDescriptionAttachment: [],
    villageDomainProvinceCode: '',
    villageDomainProvinceText: '',
    villageDomainCityCode: '',
    villageDomainCityText: '',
    villageDomainDistrictCode: '',
    villageDomainDistrictText: '',
    villageDomainLocation: '',
    contactPerson: '',
    contactPhone: '',
    cooperationNeedsType: undefined,
    cooperationNeeds: '',
    budgetType: BudgetType.FIXED,
    budget: undefined,
    budgetMax: undefined,
    developmentStatusAttachment: [],
    ...await getProjectInfo({ spaceId }),
    spaceId,
    industryId: industryId ?? getCurrentIndustry().id,
  }
}

const requiredFields: (keyof ProjectDetails)[] = [
  'villageAreaDescriptionAttachment',
  'projectName',
  'developmentStatus',
  'villageDomainProvinceCode',
  'villageDomainLocation',
  'cooperationNeedsType',
  'contactPerson',
  'contactPhone',
]

export const isFilledIn = (details: ProjectDetails): boolean => !requiredFields.some(field => isBlank(details[field]))
