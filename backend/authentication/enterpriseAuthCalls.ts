import { z } from 'zod'
import {
  certTypeNames,
  EntType,
  findEnterpriseAuth,
  ID_CARD,
  needsCertificate,
  Relation,
  ReviewStatus,
  submitEnterpriseAuth,
  updateEnterpriseAuth,
  type AuthReply,
} from '@/api/authentication'
import { SpaceType } from '@/api/space'
import { AuthStatus } from '@/api/user'
import { mask, maskName, maskNumber } from '@/common/mask'
import { certificatePattern } from '@/common/patterns'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Space } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { enterpriseAuthOf, isLicenceTaken, latestOf, submitEnterprise } from './enterpriseAuths.ts'
import type { EnterpriseAuthRow, EnterpriseDetails, Submission } from './records.ts'

/** The app sends the whole record. Its status, reason and creator have no reader, so a request can't authenticate itself. */
const submission = {
  ...read.region,
  spaceId: read.id,
  entType: read.oneOf(EntType),
  authType: read.oneOf(Relation),
  entName: read.words(128),
  licenceNo: read.words(50).toUpperCase(),
  licenceFileUrl: read.url,
  licenceAddress: read.words(300),
  certType: read.optional(read.oneOf(Object.keys(certTypeNames)), ID_CARD),
  legalRealName: read.optional(read.words(50), ''),
  legalCertNo: read.optional(z.string().regex(certificatePattern, '仅支持数字、字母或组合，长度最大18字符'), ''),
  authFileUrl: read.optional(read.url, ''),
  authFileName: read.optional(read.text(255), ''),
}

/** A correction may leave the legal person's data out, which then stay. What the type or the relation doesn't ask for is not kept. */
function complete(given: EnterpriseDetails, earlier?: EnterpriseDetails): EnterpriseDetails {
  const hasLetter = given.authType === Relation.AUTHORISED_PERSON
  const letter = given.authFileUrl ? given : earlier
  return {
    ...given,
    legalRealName: given.legalRealName || (earlier?.legalRealName ?? ''),
    legalCertNo: needsCertificate(given.entType) ? given.legalCertNo || (earlier?.legalCertNo ?? '') : '',
    authFileUrl: hasLetter && letter ? letter.authFileUrl : '',
    authFileName: hasLetter && letter ? letter.authFileName : '',
  }
}

export function enterpriseAuthCalls(api: Api): void {
  const spaces = new Spaces(api)
  const isGovernorOf = (user: User, space: Space) => spaces.governorsOf(spaces.mainNodeOf(space.id).id).includes(user.id)

  api.answer(findEnterpriseAuth, { spaceId: read.id }, (user, { spaceId }) => {
    spaces.mustBeFormal(user, spaceId)
    const space = spaces.getSpace(spaceId)
    const auth = enterpriseAuthOf(api, spaceId)
    if (!auth) return null
    const toAnswer = (submission: Submission) => ({
      ...submission,
      spaceId,
      did: space.did,
      licenceNoDesensitize: mask(submission.licenceNo, 4, 4),
      legalRealNameDesensitize: maskName(submission.legalRealName),
      legalCertNoDesensitize: submission.legalCertNo.length > 10 ? maskNumber(submission.legalCertNo) : mask(submission.legalCertNo, 1, 1),
    })
    const { correction, ...current } = auth
    if (!isGovernorOf(user, space)) return { ...toAnswer(current), legalRealName: '', legalCertNo: '', authFileUrl: '' }
    return { ...toAnswer(current), correction: correction && toAnswer(correction) }
  })

  function findFault(userId: number, spaceId: number, earlier: EnterpriseAuthRow | undefined, given: EnterpriseDetails) {
    const { entType, authType, legalRealName, legalCertNo, authFileUrl, licenceNo } = given
    const latest = earlier && latestOf(earlier)
    if (latest?.status === ReviewStatus.UNDER_REVIEW) return `${latest.createUserId === userId ? '您' : '其他治理人'}提交的认证信息正在审核中，本次填写的内容未提交`
    // Another code would be another enterprise, and the signed contracts name this one.
    if (earlier?.status === ReviewStatus.PASSED && licenceNo !== earlier.licenceNo) return '已认证企业的统一社会信用代码不可修改'
    if (!legalRealName) return '请完善经营者真实姓名'
    if (needsCertificate(entType) && !legalCertNo) return '请填写证件号码'
    if (authType === Relation.AUTHORISED_PERSON && !authFileUrl) return '请完善授权书'
    return isLicenceTaken(api, licenceNo, spaceId) && '该企业已在其他数字空间认证或正在审核'
  }

  function submit(user: User, { spaceId, ...given }: EnterpriseDetails & { spaceId: number }): AuthReply {
    const space = spaces.getSpace(spaceId)
    if (space.kind !== SpaceType.ENTERPRISE || !isGovernorOf(user, space)) throw new Refusal('只有企业空间的治理人可以提交认证')
    if (user.authStatus !== AuthStatus.VERIFIED) throw new Refusal('请先完成个人实名认证')
    const earlier = enterpriseAuthOf(api, spaceId)
    const details = complete(given, earlier && latestOf(earlier))
    const errorReason = findFault(user.id, spaceId, earlier, details)
    if (errorReason) return { result: false, errorReason }
    submitEnterprise(api, space, user.id, details)
    return { result: true }
  }

  api.answer(submitEnterpriseAuth, submission, submit)
  api.answer(updateEnterpriseAuth, submission, submit)
}
