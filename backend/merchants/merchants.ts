import type { MerchantData, NoticeCodeOf } from '@/api/noticeData'
import { ToolCode } from '@/api/tool'
import { enterpriseAuthOf } from '../authentication/enterpriseAuths.ts'
import type { EnterpriseAuthRow } from '../authentication/records.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { holdersOf, mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import type { MerchantRow } from './records.ts'

export const mustManageAccounts = (api: Api, user: User, entId: number): void => mustHold(api, user, entId, ToolCode.ENTERPRISE_ACCOUNT_MGMT)

/** A merchant holds identity numbers and bank data, so reading it needs the account tool too. */
export function getOwnMerchant(api: Api, user: User, id: number | undefined): MerchantRow {
  const merchant = api.world.table('merchants').get(id)
  if (!merchant) throw new Refusal('商户不存在')
  mustManageAccounts(api, user, merchant.entId)
  return merchant
}

/** An enterprise has at most one submitted merchant for each industry. Drafts don't count. */
export const findSubmitted = ({ world }: Api, entId: number, industryId: number): MerchantRow | undefined =>
  world.table('merchants').find(merchant => merchant.entId === entId && merchant.industryId === industryId && !!merchant.auditStatus)

/** The account tool is locked until the enterprise is authenticated, so an enterprise that files anything has this record. */
export const authenticationOf = (api: Api, entId: number): EnterpriseAuthRow => enterpriseAuthOf(api, api.world.table('nodes').get(entId)!.spaceId)!

export const industryNameOf = ({ world }: Api, { industryId }: MerchantRow): string => world.table('industries').get(industryId)?.name ?? ''

/** Tells everybody who manages the enterprise's accounts of a decision of the provider. */
export function tellManagers(api: Api, merchant: MerchantRow, notice: { templateType: NoticeCodeOf<MerchantData>, title: string, content: string }): void {
  const { id, entId, industryId } = merchant
  const contentData = { id, spaceId: api.world.table('nodes').get(entId)!.spaceId, industryId, industryName: industryNameOf(api, merchant) }
  for (const userId of holdersOf(api, entId, ToolCode.ENTERPRISE_ACCOUNT_MGMT)) sendNotice(api, { userId, contentData, ...notice })
}
