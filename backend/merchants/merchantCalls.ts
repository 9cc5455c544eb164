/*
 * Answers the calls about merchants: listing and reading them, saving drafts, submitting, and
 * following changes. The readers check the input, then `readFiling` settles the right of the user
 * and which stored row is meant, and applications.ts does the work. On the way out `toMerchant`
 * and `toState` shape the rows. The status of the stored row decides which calls accept it.
 */
import type { z } from 'zod'
import { entTypeName } from '@/api/authentication'
import {
  AuditStatus,
  createMerchant,
  getMerchant,
  getMerchantChange,
  getMerchantChanges,
  getMerchants,
  getServedIndustries,
  saveMerchantDraft,
  SignatoryType,
  SubmitStatus,
  updateMerchant,
  type Merchant,
} from '@/api/merchant'
import { deriveDetails, detailNames, notificationWays, UNLIMITED, type DetailName, type MerchantDetails } from '@/api/merchantRules'
import { maskName, maskNumber } from '@/common/mask'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { User } from '../users/records.ts'
import { changesOf, requestChange, saveDraft, submitApplication } from './applications.ts'
import { authenticationOf, findSubmitted, getOwnMerchant, industryNameOf, mustManageAccounts } from './merchants.ts'
import type { MerchantRow, Reviewed } from './records.ts'
import { maskSignatory } from './review.ts'

/** A draft may hold anything that can be typed, so the readers check only the kind of each value. */
function readerOf(name: DetailName): z.ZodType<string | number> {
  if (name === 'busiType') return read.oneOf([1, 2])
  if (name === 'smsSendFlag') return read.oneOf(notificationWays.map(({ value }) => value))
  if (name.endsWith('Pic')) return read.url
  // This test has to come before the one for `Date`: a name ending in `EndDate` ends in `Date`
  // too, and would then refuse UNLIMITED.
  if (name.endsWith('EndDate')) return read.time.or(read.oneOf([UNLIMITED]))
  return name.endsWith('Date') ? read.time : read.text(300)
}

/**
 * Each field is optional, so a half-filled draft gets through. Gaps are found on submission, when
 * the rules for details run.
 */
const detailReaders = Object.fromEntries(detailNames.map(name => [name, read.optional(readerOf(name), '')]))

/** State and ids of the provider come back with the record, and are not read. */
const application = {
  ...detailReaders as { [Name in DetailName]: z.ZodType<MerchantDetails[Name]> },
  id: read.optional(read.id),
  entId: read.id,
  industryId: read.id,
}

/**
 * Checks the kind of the values only; whether this person may sign is decided when the order or
 * application is checked. The business calls use the same reader.
 */
export const signatory = read.object({ type: read.oneOf(SignatoryType), name: read.text(16), certNo: read.text(18), mobileNo: read.text(13) })

export function merchantCalls(api: Api): void {
  const { world } = api

  // Works for merchants and for changes alike. A row without a status is reported as a draft.
  const toState = ({ id, auditStatus, reason }: Reviewed) =>
    ({ id, submitStatus: auditStatus ? SubmitStatus.SUBMITTED : SubmitStatus.DRAFT, auditStatus: auditStatus ?? '' as const, auditErrorMsg: reason ?? '' })

  // Details are taken from the row that is passed in, so a copy with other details can be shown as
  // well. The `!` marks rely on the enterprise's node and its space existing.
  function toMerchant(merchant: MerchantRow): Merchant {
    const { entId, industryId, huifuId, details } = merchant
    const { spaceId, name: entName } = world.table('nodes').get(entId)!
    const { entType } = authenticationOf(api, entId)
    return {
      ...details,
      ...deriveDetails(details),
      ...toState(merchant),
      ...{ huifuId, spaceId, entId, entName, entType, industryId },
      entTypeName: entTypeName(entType),
      spaceName: world.table('spaces').get(spaceId)!.name,
      industryName: industryNameOf(api, merchant),
      legalNameDesensitize: maskName(details.legalName),
      legalCertNoDesensitize: maskNumber(details.legalCertNo),
    }
  }

  /** A stored application stays with its enterprise, whatever `entId` comes with it. */
  function readFiling(user: User, { id, entId, industryId, ...details }: MerchantDetails & { id?: number, entId: number, industryId: number }) {
    // With an id the right is checked on the stored merchant, otherwise on the enterprise that was
    // sent. If row 12 belongs to enterprise 5 and the input says 8, the filing still gets 5.
    const stored = id ? getOwnMerchant(api, user, id) : undefined
    if (!stored) mustManageAccounts(api, user, entId)
    return { stored, filing: { entId: stored?.entId ?? entId, industryId, details } }
  }

  api.answer(getMerchants, { entId: read.id }, (user, { entId }) => {
    mustManageAccounts(api, user, entId)
    return world.table('merchants').filter(merchant => merchant.entId === entId).reverse().map((merchant) => {
      // The list picks a few fields, so the legal person's data stays out of it.
      const { id, shortName, industryId, industryName, submitStatus, auditStatus } = toMerchant(merchant)
      return { id, shortName, industryId, industryName, submitStatus, auditStatus }
    })
  })

  api.answer(getServedIndustries, { entId: read.id }, (user, { entId }) => {
    mustManageAccounts(api, user, entId)
    // Each industry is listed, also those that were applied for already; `isApply` tells them
    // apart.
    return world.table('industries').all()
      .map(({ id, name }) => ({ id, name, shortIntr: `为${name}产业的项目提供商品或服务`, isApply: findSubmitted(api, entId, id) ? 1 : 0 }))
  })

  api.answer(getMerchant, { id: read.id }, (user, { id }) => toMerchant(getOwnMerchant(api, user, id)))

  api.answer(saveMerchantDraft, application, (user, input) => {
    const { stored, filing } = readFiling(user, input)
    return saveDraft(api, filing, stored).id
  })

  api.answer(createMerchant, application, (user, input) => {
    const { stored, filing } = readFiling(user, input)
    // A stored draft may be submitted here, but a row that has a status belongs to
    // `updateMerchant`.
    if (stored?.auditStatus) throw new Refusal('商户已提交，请勿重复提交')
    return submitApplication(api, filing, stored)
  })

  // `signUserInfo` is split off first, because `readFiling` puts whatever is left over into the
  // details.
  api.answer(updateMerchant, { ...application, signUserInfo: read.optional(signatory) }, (user, { signUserInfo, ...input }) => {
    const { stored, filing } = readFiling(user, input)
    if (!stored?.auditStatus) throw new Refusal('商户尚未提交')
    // An open merchant gets a change request and keeps working with its old details. Any other
    // status means submitting again, which `submitApplication` refuses while a review is running.
    if (stored.auditStatus === AuditStatus.PASSED) return requestChange(api, stored, filing.details, signUserInfo)
    return submitApplication(api, filing, stored, signUserInfo)
  })

  api.answer(getMerchantChanges, { id: read.id }, (user, { id }) =>
    changesOf(api, getOwnMerchant(api, user, id)).reverse().map(change => ({ ...toState(change), createTime: formatTime(change.createTime) })))

  api.answer(getMerchantChange, { id: read.id }, (user, { id }) => {
    const change = world.table('merchantChanges').get(id)
    if (!change) throw new Refusal('修改记录不存在')
    // The change's details are laid over a copy, so the stored merchant isn't touched.
    // `toState(change)` has to come after it: it replaces the id and status of the merchant with
    // those of the change.
    return {
      ...toMerchant({ ...getOwnMerchant(api, user, change.merchantId), details: change.details }),
      ...toState(change),
      createTime: formatTime(change.createTime),
      changeModuleNo: JSON.stringify(change.blocks),
      signUserInfo: maskSignatory(change.signatory!),
    }
  })
}
