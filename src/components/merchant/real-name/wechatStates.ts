/** What the WeChat pages show for each state of the real-name verification, and where they lead. */
import { AuditStatus, isTurnedDown } from '@/api/merchant'
import { RealNameState, type WechatRealName } from '@/api/realName'
import type { Id } from '@/common/call'
import type { Banner } from '@/components/kit/state-banner/tones'
import { pageLink } from '@/platform/navigation'
import { adviceFor, type Confirmation } from './confirmation'
import { businessStepOf, realNameSteps, type Hub } from './hubSteps'

/**
 * The fields that decide the stage and the banner. A whole `WechatRealName` fits as well, which is
 * how `confirmationOf` can pass its record on.
 */
type Standing = Pick<WechatRealName, 'auditStatus' | 'authorizeStat' | 'applyReason'>

/** Until the merchant has authorised the provider, a passed application is still at the account's verification. */
function stageOf(realName?: Standing | null): RealNameState {
  // Null and undefined both count as never applied.
  if (!realName) return RealNameState.NOT_APPLIED
  // PASSED with `authorizeStat` 1 stays PASSED; with 0 or no value it becomes VERIFY_ACCOUNT.
  // Other states come through unchanged, whatever `authorizeStat` says.
  return realName.auditStatus === RealNameState.PASSED && realName.authorizeStat !== 1 ? RealNameState.VERIFY_ACCOUNT : realName.auditStatus
}

type RealNamePage = 'weChatRealName' | 'weChatRealNameDetail' | 'passedVerify'

/**
 * VERIFY_SUB_MERCHANT has no entry, so in that state `wechatHubOf` returns an empty real-name
 * step, without state or button.
 */
const hubTargets: Partial<Record<RealNameState, RealNamePage>> = {
  [RealNameState.NOT_APPLIED]: 'weChatRealName',
  [RealNameState.UNDER_REVIEW]: 'weChatRealNameDetail',
  [RealNameState.REJECTED]: 'weChatRealNameDetail',
  [RealNameState.CONFIRM_CONTACT]: 'passedVerify',
  [RealNameState.VERIFY_ACCOUNT]: 'passedVerify',
  [RealNameState.PASSED]: 'passedVerify',
  [RealNameState.FROZEN]: 'passedVerify',
  [RealNameState.CANCELLED]: 'passedVerify',
}

export function wechatHubOf(
  { merchantId, industryId }: { merchantId: Id, industryId: Id },
  business?: { id: Id, auditStatus?: AuditStatus },
  realName?: Standing | null,
): Hub {
  const stage = stageOf(realName)
  const target = hubTargets[stage]
  // An existing business opens its detail page by `id`, and `merchantId` goes along only if the
  // review turned it down. Without a business the link leads to the activation page, which gets
  // the merchant instead.
  const businessLink = business
    ? pageLink('pages/weChatBusiness/activateWechatDetail', { id: business.id, industryId, merchantId: isTurnedDown(business.auditStatus) ? merchantId : undefined })
    : pageLink('pages/weChatBusiness/activateWechatPayment', { merchantId, industryId })
  // The real-name pages are opened by the id of the business. Until there is one, that step shows
  // its state but has no link, hence no button.
  return {
    isBusinessPassed: business?.auditStatus === AuditStatus.PASSED,
    business: { state: businessStepOf(business?.auditStatus), link: businessLink },
    realName: target ? { state: realNameSteps[stage], link: business && pageLink(`pages/weChatBusiness/${target}`, { businessId: business.id }) } : {},
  }
}

const approved: Banner = { tone: 'passed', text: '您提交的微信实名信息已审核通过' }

/**
 * Entries without a `text` leave room for the reason that `bannerOf` fills in. NOT_APPLIED and
 * VERIFY_SUB_MERCHANT have no banner.
 */
const banners: Partial<Record<RealNameState, Banner>> = {
  [RealNameState.UNDER_REVIEW]: { tone: 'waiting', title: '审核中', text: '您的业务信息正在审核中...' },
  [RealNameState.REJECTED]: { tone: 'failed', title: '审核驳回' },
  [RealNameState.CONFIRM_CONTACT]: approved,
  [RealNameState.VERIFY_ACCOUNT]: approved,
  [RealNameState.PASSED]: approved,
  [RealNameState.FROZEN]: { tone: 'failed', title: '已冻结' },
  [RealNameState.CANCELLED]: { tone: 'failed', title: '已作废' },
}

export function bannerOf({ auditStatus, applyReason }: Standing): Banner | undefined {
  const banner = banners[auditStatus]
  // The spread comes last, so a banner's own text wins over `applyReason`: REJECTED shows the
  // reason, UNDER_REVIEW its fixed sentence.
  return banner && { text: applyReason, ...banner }
}

const followSteps = '您提交的微信实名信息已审核通过，请按照步骤操作即可'

/**
 * A stage with a `text` gets a passed banner in `confirmationOf`. FROZEN and CANCELLED have none
 * and fall back on `bannerOf`, which shows the reason.
 */
const steps: Partial<Record<RealNameState, { title?: string, step?: string, text?: string }>> = {
  [RealNameState.CONFIRM_CONTACT]: { title: '待确认联系', step: '待确认联系信息（开户意愿确认-核实商家身份）', text: followSteps },
  [RealNameState.VERIFY_ACCOUNT]: { title: '待账户验证', step: '待账户验证（核实收款商户号））', text: followSteps },
  [RealNameState.PASSED]: { title: '已授权', step: '微信实名已完成', text: '已完成微信实名认证，可正常进行微信交易' },
  [RealNameState.FROZEN]: { title: '已冻结', step: '授权二维码' },
  [RealNameState.CANCELLED]: { title: '已作废' },
}

export function confirmationOf(realName: WechatRealName, code?: string): Confirmation {
  const stage = stageOf(realName)
  // Whoever applies anew from this page comes back to it while the new application is under review.
  const { title = banners[stage]?.title ?? '', step, text } = steps[stage] ?? {}
  // A passed but unauthorised application has the stage VERIFY_ACCOUNT, so it still gets the code,
  // the contact and the advice. Once authorised, all three are undefined, whereas a missing
  // contact name before that is an empty string.
  const needsScan = stage !== RealNameState.PASSED
  return {
    title,
    step,
    banner: text ? { tone: 'passed', text } : bannerOf(realName),
    merchantName: realName.shortName,
    entTypeName: realName.entTypeName,
    subMerchantNos: realName.smid ?? [],
    code: needsScan ? code : undefined,
    contactName: needsScan ? realName.contactNameDesensitize ?? '' : undefined,
    advice: needsScan ? adviceFor('微信') : undefined,
  }
}
