import { entTypeName, ReviewStatus } from '@/api/authentication'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { passEnterprise, rejectEnterprise } from './enterpriseAuths.ts'
import type { EnterpriseAuthRow } from './records.ts'

/** The platform's reviewer, who passes or rejects the enterprises that were handed in. */
export function reviewStandIn(api: Api): void {
  function reject(auth: EnterpriseAuthRow, reason = '') {
    if (!reason.trim()) throw new Refusal('请填写驳回原因')
    rejectEnterprise(api, auth, reason.trim())
  }

  const waiting = () => api.world.table('enterpriseAuths').filter(({ status }) => status === ReviewStatus.UNDER_REVIEW)
  api.standIns.add('企业认证审核', () => waiting().map(auth => ({
    id: auth.id,
    title: auth.entName,
    lines: [
      `${entTypeName(auth.entType)}，${auth.licenceNo}`,
      auth.provinceName + auth.cityName + auth.areaName + auth.licenceAddress,
      `法定代表人/经营者：${auth.legalRealName}`,
      ...auth.authFileUrl ? [`授权书：${auth.authFileName} ${auth.authFileUrl}`] : [],
    ],
    pictures: [auth.licenceFileUrl],
    buttons: [
      { label: '通过', press: () => passEnterprise(api, auth) },
      { label: '驳回', fields: { reason: { label: '驳回原因', value: '营业执照影像不清晰，请重新上传' } }, press: ({ reason }) => reject(auth, reason) },
    ],
  })))
}
