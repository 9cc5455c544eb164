import { ReviewStatus } from '@/api/authentication'
import { SpaceState } from '@/api/space'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import type { Space } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { renameNode } from '../spaces/structure.ts'
import type { EnterpriseAuthRow, EnterpriseDetails } from './records.ts'

export const enterpriseAuthOf = ({ world }: Api, spaceId: number): EnterpriseAuthRow | undefined =>
  world.table('enterpriseAuths').find(auth => auth.spaceId === spaceId)

/** A licence serves one space, from the moment when it is handed in. */
export const isLicenceTaken = ({ world }: Api, licenceNo?: string): boolean =>
  !!world.table('enterpriseAuths').find(auth => auth.licenceNo === licenceNo && auth.status !== ReviewStatus.REJECTED)

/** Hands an enterprise in for review, for the first time or corrected. */
export function submitEnterprise(api: Api, space: Space, userId: number, details: EnterpriseDetails): EnterpriseAuthRow {
  const fields = { ...details, spaceId: space.id, createUserId: userId, status: ReviewStatus.UNDER_REVIEW, refuseReason: '' }
  const earlier = enterpriseAuthOf(api, space.id)
  space.state = SpaceState.UNDER_REVIEW
  return earlier ? Object.assign(earlier, fields) : api.world.table('enterpriseAuths').add(fields)
}

function enterpriseOf(api: Api, { spaceId }: EnterpriseAuthRow) {
  const spaces = new Spaces(api)
  const node = spaces.mainNodeOf(spaceId)
  return { space: spaces.getSpace(spaceId), node, governorIds: spaces.governorsOf(node.id) }
}

function tellGovernors(api: Api, auth: EnterpriseAuthRow, notice: { templateType: 'TJRZTG' | 'TJRZBH', title: string, content: string }) {
  const { space, node, governorIds } = enterpriseOf(api, auth)
  const contentData = { spaceId: space.id, spaceName: space.name, opeId: node.id }
  for (const userId of governorIds) sendNotice(api, { ...notice, userId, category: 'XXTZ', contentData })
}

/** The space takes the enterprise's registered name, and whoever handed it in becomes its authorised person. */
export function passEnterprise(api: Api, auth: EnterpriseAuthRow): void {
  const { space, node, governorIds } = enterpriseOf(api, auth)
  auth.status = ReviewStatus.PASSED
  space.state = SpaceState.NORMAL
  // He may have been dismissed during the review.
  space.authPersonId = governorIds.includes(auth.createUserId) ? auth.createUserId : governorIds[0]
  renameNode(api, node, auth.entName)
  tellGovernors(api, auth, { templateType: 'TJRZTG', title: '企业认证已通过', content: `「${space.name}」已认证为${auth.entName}，现在可以签订合同、使用企业工具` })
}

export function rejectEnterprise(api: Api, auth: EnterpriseAuthRow, reason: string): void {
  const { space } = enterpriseOf(api, auth)
  auth.status = ReviewStatus.REJECTED
  auth.refuseReason = reason
  space.state = SpaceState.REJECTED
  tellGovernors(api, auth, { templateType: 'TJRZBH', title: '企业认证未通过', content: `「${space.name}」${reason}` })
}
