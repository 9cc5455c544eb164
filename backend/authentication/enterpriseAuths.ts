import { ReviewStatus } from '@/api/authentication'
import { SpaceState } from '@/api/space'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import type { Space } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { renameNode } from '../spaces/structure.ts'
import type { EnterpriseAuthRow, EnterpriseDetails, Submission } from './records.ts'

export const enterpriseAuthOf = ({ world }: Api, spaceId: number): EnterpriseAuthRow | undefined =>
  world.table('enterpriseAuths').find(auth => auth.spaceId === spaceId)

/** What was handed in last: a correction of the passed record, or the record itself. */
export const latestOf = (auth: EnterpriseAuthRow): Submission => auth.correction ?? auth

/** A licence serves one space, from the moment when it is handed in. `ownSpaceId` doesn't count. */
export const isLicenceTaken = ({ world }: Api, licenceNo: string, ownSpaceId?: number): boolean =>
  !!world.table('enterpriseAuths').find(auth => auth.licenceNo === licenceNo && auth.spaceId !== ownSpaceId && auth.status !== ReviewStatus.REJECTED)

/** Hands an enterprise in for review, for the first time or corrected. One that has passed stays authenticated meanwhile. */
export function submitEnterprise(api: Api, space: Space, userId: number, details: EnterpriseDetails): EnterpriseAuthRow {
  const submission = { ...details, createUserId: userId, status: ReviewStatus.UNDER_REVIEW, refuseReason: '' }
  const earlier = enterpriseAuthOf(api, space.id)
  if (earlier?.status === ReviewStatus.PASSED) return Object.assign(earlier, { correction: submission })
  space.state = SpaceState.UNDER_REVIEW
  return earlier ? Object.assign(earlier, submission) : api.world.table('enterpriseAuths').add({ ...submission, spaceId: space.id })
}

function enterpriseOf(api: Api, { spaceId }: EnterpriseAuthRow) {
  const spaces = new Spaces(api)
  const node = spaces.mainNodeOf(spaceId)
  return { space: spaces.getSpace(spaceId), node, governorIds: spaces.governorsOf(node.id) }
}

function tellGovernors(api: Api, auth: EnterpriseAuthRow, notice: { templateType: 'TJRZTG' | 'TJRZBH', title: string, content: string }) {
  const { space, node, governorIds } = enterpriseOf(api, auth)
  const contentData = { spaceId: space.id, spaceName: space.name, opeId: node.id }
  for (const userId of governorIds) sendNotice(api, { ...notice, userId, contentData })
}

/** The space takes the enterprise's registered name. Whoever handed it in first becomes its authorised person, and stays so when others correct it. */
export function passEnterprise(api: Api, auth: EnterpriseAuthRow): void {
  const { space, node, governorIds } = enterpriseOf(api, auth)
  const { correction, entName } = Object.assign(auth, auth.correction, { status: ReviewStatus.PASSED })
  delete auth.correction
  space.state = SpaceState.NORMAL
  // He may have been dismissed during the review.
  if (!correction) space.authPersonId = governorIds.includes(auth.createUserId) ? auth.createUserId : governorIds[0]
  renameNode(api, node, entName)
  tellGovernors(api, auth, correction
    ? { templateType: 'TJRZTG', title: '认证信息已更新', content: `「${space.name}」修改的认证信息已通过审核，现已生效` }
    : { templateType: 'TJRZTG', title: '企业认证已通过', content: `「${space.name}」已认证为${entName}，现在可以签订合同、使用企业工具` })
}

export function rejectEnterprise(api: Api, auth: EnterpriseAuthRow, reason: string): void {
  const { space } = enterpriseOf(api, auth)
  Object.assign(latestOf(auth), { status: ReviewStatus.REJECTED, refuseReason: reason })
  if (auth.correction) {
    const content = `「${space.name}」${reason}。原认证信息继续有效，您可以在企业信息中重新修改`
    return tellGovernors(api, auth, { templateType: 'TJRZBH', title: '认证信息的修改未通过', content })
  }
  space.state = SpaceState.REJECTED
  tellGovernors(api, auth, { templateType: 'TJRZBH', title: '企业认证未通过', content: `「${space.name}」${reason}` })
}
