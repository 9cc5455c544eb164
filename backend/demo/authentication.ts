import { EntType, ID_CARD, Relation } from '@/api/authentication'
import { passEnterprise, rejectEnterprise, submitEnterprise } from '../authentication/enterpriseAuths.ts'
import { samplePath, samples, type SampleName } from '../authentication/samples.ts'
import type { Api } from '../core/api.ts'
import { daysAgo } from '../core/happened.ts'
import type { Space } from '../spaces/records.ts'
import type { Demo } from './index.ts'

const pudong = { provinceCode: '310000', provinceName: '上海市', cityCode: '310100', cityName: '上海市', areaCode: '310115', areaName: '浦东新区' }
const wuzhong = { provinceCode: '320000', provinceName: '江苏省', cityCode: '320500', cityName: '苏州市', areaCode: '320506', areaName: '吴中区' }

/** The records behind the demo enterprises: two passed, one under review and one rejected. */
export function seedAuthentication(api: Api, { users, spaces }: Demo) {
  const gu = { user: users.gu, card: samples['id-gu'].fields, region: pudong }
  const wang = { user: users.wang, card: samples['id-wang'].fields, region: wuzhong }

  function submit({ space }: { space: Space }, { user, card, region }: typeof gu, licence: SampleName & `licence-${string}`) {
    const { entName, licenceNo, address } = samples[licence].fields
    return submitEnterprise(api, space, user.id, {
      ...region,
      entType: EntType.PRIVATE,
      authType: Relation.LEGAL_PERSON,
      entName,
      licenceNo,
      licenceAddress: address,
      licenceFileUrl: samplePath(licence),
      certType: ID_CARD,
      legalRealName: card.realName,
      legalCertNo: card.idCardNo,
      authFileUrl: '',
      authFileName: '',
    })
  }

  const qiming = submit(spaces.qiming, gu, 'licence-qiming')
  const hengyue = submit(spaces.hengyue, wang, 'licence-hengyue')
  const underReview = submit(spaces.underReview, gu, 'licence-pujiang')
  const rejected = submit(spaces.rejected, gu, 'licence-donghai')
  daysAgo(239, () => passEnterprise(api, qiming))
  daysAgo(209, () => passEnterprise(api, hengyue))
  daysAgo(3, () => rejectEnterprise(api, rejected, '提交的营业执照已过期，请更新后重新提交'))
  return { qiming, hengyue, underReview, rejected }
}
