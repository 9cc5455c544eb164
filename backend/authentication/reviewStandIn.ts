import { entTypeName, ReviewStatus } from '@/api/authentication'
import { formatPlace } from '@/common/place'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { latestOf, passEnterprise, rejectEnterprise } from './enterpriseAuths.ts'
import type { EnterpriseAuthRow } from './records.ts'

/** The platform's reviewer, who passes or rejects the enterprises that were handed in. */
export function reviewStandIn(api: Api): void {
  function reject(auth: EnterpriseAuthRow, reason = '') {
    if (!reason.trim()) throw new Refusal('请填写驳回原因')
    rejectEnterprise(api, auth, reason.trim())
  }

  const waiting = () => api.world.table('enterpriseAuths').filter(auth => latestOf(auth).status === ReviewStatus.UNDER_REVIEW)
    .map(auth => ({ auth, ...latestOf(auth) }))
  api.standIns.add('企业认证审核', () => waiting().map(({ auth, ...handedIn }) => ({
    id: auth.id,
    title: handedIn.entName,
    lines: [
      `${auth.correction ? '修改，' : ''}${entTypeName(handedIn.entType)}，${handedIn.licenceNo}`,
      formatPlace([handedIn.provinceName, handedIn.cityName, handedIn.areaName, handedIn.licenceAddress]),
      `法定代表人/经营者：${handedIn.legalRealName}`,
      ...handedIn.authFileUrl ? [`授权书：${handedIn.authFileName} ${handedIn.authFileUrl}`] : [],
    ],
    pictures: [handedIn.licenceFileUrl],
    buttons: [
      { label: '通过', press: () => passEnterprise(api, auth) },
      { label: '驳回', fields: { reason: { label: '驳回原因', value: '营业执照影像不清晰，请重新上传' } }, press: ({ reason }) => reject(auth, reason) },
    ],
  })))
}
