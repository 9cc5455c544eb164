import { getProjectInfo, saveProjectInfo } from '@/api/projectInfo'
import { addressRules, BudgetType, cooperationModes, MAX_BUDGET, nameOfCooperation, nameRules } from '@/api/projectRules'
import { phonePattern } from '@/common/patterns'
import { matches } from '@/common/rules'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import { industryOfProject } from './entities.ts'
import { keepProjectInfo, projectInfoOf } from './projectInfos.ts'
import { readByRule, readProjectDocuments, readProjectMedia } from './readers.ts'

const readAmount = read.optional(read.money.refine(amount => amount <= MAX_BUDGET, '单笔金额不能超过99999'))

const readDetails = {
  projectName: readByRule(20, ...nameRules),
  developmentStatus: read.words(500),
  villageAreaDescriptionAttachment: readProjectMedia,
  villageDomainProvinceCode: read.region.provinceCode,
  villageDomainProvinceText: read.region.provinceName,
  villageDomainCityCode: read.region.cityCode,
  villageDomainCityText: read.region.cityName,
  villageDomainDistrictCode: read.region.areaCode,
  villageDomainDistrictText: read.region.areaName,
  villageDomainLocation: readByRule(100, ...addressRules),
  // The form takes ten characters. But the publisher of a lead becomes the contact by his whole name, and the form sends that back.
  contactPerson: read.words(50),
  contactPhone: readByRule(11, matches(phonePattern, '手机号码格式错误，请重新输入')),
  cooperationNeedsType: read.oneOf(cooperationModes.map(({ value }) => value)),
  budgetType: read.oneOf(BudgetType),
  budget: readAmount,
  budgetMax: readAmount,
  developmentStatusAttachment: readProjectDocuments,
}

export function projectInfoCalls(api: Api): void {
  const spaces = new Spaces(api)

  api.answer(getProjectInfo, { spaceId: read.id }, (user, { spaceId }) => {
    spaces.mustBeIn(user, spaceId)
    const info = projectInfoOf(api, spaceId)
    return info ? { ...info.details, spaceId, industryId: spaces.getSpace(spaceId).industryId } : null
  })

  api.answer(saveProjectInfo, { spaceId: read.id, ...readDetails }, (user, { spaceId, ...details }) => {
    spaces.mustGovern(user, spaces.mainNodeOf(spaceId).id)
    industryOfProject(api, spaceId)
    const budgetMax = details.budgetType === BudgetType.RANGE ? details.budgetMax : undefined
    if (budgetMax && (details.budget ?? 0) >= budgetMax) throw new Refusal('起始金额须小于结束金额')
    const cooperationNeeds = nameOfCooperation(details.cooperationNeedsType)
    keepProjectInfo(api, spaceId, { ...details, budgetMax, cooperationNeeds })
  })
}
