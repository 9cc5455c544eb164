import { ID_CARD, needsCertificate, Relation, ReviewStatus, type EnterpriseAuth } from '@/api/authentication'
import { emptyRegion } from '@/api/region'
import type { Banner } from '@/components/kit/state-banner/tones'

export const emptyRecord: EnterpriseAuth = {
  spaceId: '',
  did: '',
  entType: '',
  authType: '',
  entName: '',
  licenceNo: '',
  licenceFileUrl: '',
  licenceAddress: '',
  ...emptyRegion,
  certType: ID_CARD,
  legalRealName: '',
  legalCertNo: '',
  authFileUrl: '',
  authFileName: '',
  status: ReviewStatus.NOT_SUBMITTED,
  refuseReason: '',
}

/** Whether every field that the record's type and relation ask for holds something. */
export function isComplete(record: EnterpriseAuth): boolean {
  const asked: (keyof EnterpriseAuth)[] = ['licenceFileUrl', 'entName', 'licenceNo', 'provinceCode', 'licenceAddress', 'legalRealName']
  if (needsCertificate(record.entType)) asked.push('legalCertNo')
  if (record.authType !== Relation.LEGAL_PERSON) asked.push('authFileUrl')
  return asked.every(field => record[field])
}

export function bannerOf({ status, refuseReason, correction }: EnterpriseAuth, isOnly: boolean): Banner {
  if (isOnly && correction?.status === ReviewStatus.UNDER_REVIEW) return { tone: 'waiting', title: '修改审核中', text: '审核通过前，以下认证信息继续有效' }
  if (isOnly && correction) return { tone: 'failed', title: '修改未通过，以下认证信息继续有效', text: correction.refuseReason }
  if (status === ReviewStatus.UNDER_REVIEW) return { tone: 'waiting', title: '审核中', text: '您的认证信息正在审核中...' }
  if (status === ReviewStatus.REJECTED) return { tone: 'failed', title: '审核认证失败，失败原因如下', text: refuseReason }
  if (status === ReviewStatus.PASSED && isOnly) return { tone: 'passed', title: '信息认证通过', text: refuseReason }
  return { tone: 'advice', text: '企业信息真实核验，包含单位名称、统一社会信用代码、法定代表人或经营者姓名及证件号。提交时确保这四项内容准确无误，避免认证核验不通过。' }
}
