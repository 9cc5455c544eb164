/*
 * Plays the payment provider by turning rows that are under review into items with buttons.
 * Applications, changes and businesses are first brought into one shape, a matter, which carries
 * its own way to be decided; the rest of the code needn't know which table it came from. A matter
 * with a signatory is shown for signing first and for review after that. No list is kept: matters
 * are gathered anew from the tables whenever they are needed.
 */
import { AuditStatus } from '@/api/merchant'
import type { MerchantDetails } from '@/api/merchantRules'
import { maskNumber } from '@/common/mask'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { StandInButton, StandInItem } from '../core/standIns.ts'
import { decideApplication, decideChange } from './applications.ts'
import { businessKinds, decideBusiness } from './businesses.ts'
import { industryNameOf } from './merchants.ts'
import type { Business, MerchantRow, Reviewed } from './records.ts'
import { sign } from './review.ts'

export const PROVIDER = '收款商户服务商'

interface Matter {
  row: Reviewed
  title: string
  /** What the reviewer looks at. */
  papers: Pick<StandInItem, 'lines' | 'pictures'>
  /**
   * Already bound to its row and to the decision function of its table. A pass comes without a
   * reason.
   */
  decide: (status: AuditStatus, reason?: string) => void
}

/**
 * Pictures are found by name: a detail whose key ends in 'Pic', such as licensePic, is shown.
 */
const papersOfMerchant = (details: MerchantDetails) => ({
  lines: [`${details.regName} ${details.licenseCode}`, `法定代表人 ${details.legalName} ${maskNumber(details.legalCertNo)}`],
  pictures: Object.entries(details).filter(([name]) => name.endsWith('Pic')).map(([, url]) => String(url)),
})

/**
 * A business may have no details or just one kind of them, so the empty default keeps the
 * destructuring from failing and absent lines are filtered out. Without onlinePayInfo, pictures
 * stays undefined.
 */
function papersOfBusiness({ details: { onlinePayInfo, wxPayInfo, aliPayInfo } = {} }: Business) {
  const lines = [onlinePayInfo?.merBusName, onlinePayInfo?.onlineBusiName, wxPayInfo?.shortName, wxPayInfo?.mccName, aliPayInfo?.shortName]
  return { lines: lines.filter((line): line is string => !!line), pictures: onlinePayInfo?.mccfile.map(({ filePath }) => filePath!) }
}

function findMatters(api: Api): Matter[] {
  const merchants = api.world.table('merchants')
  const isWaiting = ({ auditStatus }: Reviewed) => auditStatus === AuditStatus.UNDER_REVIEW
  // Gives titles such as 启明储能（新能源）信息修改, by which the tests find a matter.
  const titleOf = (merchant: MerchantRow, subject: string) => `${merchant.details.shortName}（${industryNameOf(api, merchant)}）${subject}`
  return [
    ...merchants.filter(isWaiting).map((row): Matter => ({
      row,
      title: titleOf(row, '商户开通'),
      papers: papersOfMerchant(row.details),
      decide: (status, reason) => decideApplication(api, row, status, reason),
    })),
    ...api.world.table('merchantChanges').filter(isWaiting).map((row): Matter => ({
      row,
      title: titleOf(merchants.get(row.merchantId)!, '信息修改'),
      papers: papersOfMerchant(row.details),
      // The title comes from the merchant as it stands, while the papers show the details that the
      // change asks for.
      decide: (status, reason) => decideChange(api, row, status, reason),
    })),
    ...api.world.table('businesses').filter(isWaiting).map((row): Matter => ({
      row,
      title: titleOf(merchants.get(row.merchantId)!, `${businessKinds[row.payType].name}业务`),
      papers: papersOfBusiness(row),
      decide: (status, reason) => decideBusiness(api, row, status, reason),
    })),
  ]
}

/**
 * Expects a row with a signatory, which the caller has checked.
 */
function toSigningItem(api: Api, { row, title, decide }: Matter): StandInItem {
  return {
    id: row.id,
    title,
    lines: [`签约短信已发送至 ${maskNumber(row.signatory!.mobileNo)}，等待签约人确认`],
    buttons: [
      { label: '签约', press: () => sign(api, row) },
      { label: '拒签', press: () => decide(AuditStatus.SIGNING_REFUSED, '签约人拒绝签署电子协议') },
    ],
  }
}

function toReviewItem({ row, title, papers, decide }: Matter): StandInItem {
  const turnDown = (label: string, status: AuditStatus, value: string): StandInButton => ({
    label,
    fields: { reason: { label: `${label}原因`, value } },
    press({ reason = '' }) {
      // Blanks alone don't count, as the applicant is shown this reason.
      if (!reason.trim()) throw new Refusal('请填写原因')
      decide(status, reason.trim())
    },
  })
  return {
    id: row.id,
    title,
    ...papers,
    buttons: [
      { label: '通过', press: () => decide(AuditStatus.PASSED) },
      turnDown('驳回', AuditStatus.REJECTED, '资料不清晰，请重新上传'),
      turnDown('失败', AuditStatus.FAILED, '结算账户验证失败，请核对后重新提交'),
    ],
  }
}

/** The payment provider, and the signatories whom it asks by SMS, as a person plays them on /dev/. */
export function merchantProvider(api: Api): void {
  // Signing sets no new audit status here; the row stays under review, and once isSigned holds,
  // the same matter appears with the review buttons.
  api.standIns.add(PROVIDER, () => findMatters(api).map(matter =>
    matter.row.signatory && !matter.row.isSigned ? toSigningItem(api, matter) : toReviewItem(matter)))

  // Searches only rows that are still under review, across three tables by id alone. It therefore
  // relies on a deadline not outliving its matter and on ids that differ between the tables.
  const matterOf = (id: number) => findMatters(api).find(({ row }) => row.id === id)!
  api.deadlines.on('merchantSigning', {
    describe: id => `${matterOf(id).title}的签约短信`,
    // An expired SMS takes the same path as a pressed refusal, with another reason.
    end: id => matterOf(id).decide(AuditStatus.SIGNING_REFUSED, '签约短信超过7天未确认，已自动作废'),
  })
}
