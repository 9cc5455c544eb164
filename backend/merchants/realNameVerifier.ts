/*
 * Plays the reviewers of WeChat and Alipay and the contact who scans the codes. Verifications that
 * can't be submitted again are listed, and the next step and the halt decide which buttons each
 * one offers. A press calls finishStep, haltRealName or unfreeze, which change the verification
 * and send the notice, so the next listing shows other buttons.
 */
import { canSubmitAgain, RealNameState } from '@/api/realName'
import { maskNumber } from '@/common/mask'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { StandInButton, StandInItem } from '../core/standIns.ts'
import { industryNameOf } from './merchants.ts'
import { finishStep, haltRealName, merchantOf, nextStepOf, stateOf, unfreeze, verifiers, type Halt, type RealName } from './realNames.ts'

export const VERIFIER = '微信与支付宝'

/**
 * The order of the tests matters: a halted verification usually still has a next step, so the halt
 * has to be looked at first.
 */
function buttonsOf(api: Api, realName: RealName): StandInButton[] {
  const halt = (label: string, state: Halt, value: string): StandInButton => ({
    label,
    fields: { reason: { label: `${label}原因`, value } },
    press({ reason = '' }) {
      if (!reason.trim()) throw new Refusal('请填写原因')
      haltRealName(api, realName, state, reason.trim())
    },
  })
  const finish = (label: string): StandInButton => ({ label, press: () => finishStep(api, realName) })
  const freeze = halt('冻结', RealNameState.FROZEN, '经营信息存在异常，请联系客服核实')
  const cancel = halt('作废', RealNameState.CANCELLED, '联系人撤销了申请')
  const next = nextStepOf(realName)

  if (realName.halt) return [{ label: '解冻', press: () => unfreeze(api, realName) }, cancel]
  // A completed verification can be frozen, but no longer cancelled.
  if (!next) return [freeze]
  // Only the review can end in a rejection. The steps after it are done by scanning, with a label
  // such as 扫码账户验证.
  if (next.state === RealNameState.UNDER_REVIEW) return [finish('通过'), halt('驳回', RealNameState.REJECTED, '联系人证件号码与姓名不符'), cancel]
  return [finish(`扫码${next.name}`), freeze, cancel]
}

function toItem(api: Api, realName: RealName): StandInItem {
  const { payType, values } = realName.filed
  const merchant = merchantOf(api, realName)
  const next = nextStepOf(realName)
  // Empty values are left out, and the endings cover names such as licensePic,
  // identificationFrontUrl and companyProveCopy.
  const pictures = Object.entries(values).filter(([name, url]) => url && /(Pic|Url|Copy)$/.test(name)).map(([, url]) => url)
  return {
    id: realName.id,
    title: `${merchant.details.shortName}（${industryNameOf(api, merchant)}）${verifiers[payType].name}实名`,
    lines: [
      realName.halt ? `已冻结：${realName.halt.reason}` : next ? `等待${next.name}` : '已完成',
      `联系人 ${values.name} ${maskNumber(values.mobile)} ${maskNumber(values.idCardNumber)}`,
    ],
    pictures: stateOf(realName) === RealNameState.UNDER_REVIEW ? pictures : [],
    buttons: buttonsOf(api, realName),
  }
}

/** The reviewers of WeChat and Alipay, and the contacts who scan their codes, as a person plays them on /dev/. */
export function realNameVerifier(api: Api): void {
  // Rejected and cancelled ones vanish until they are submitted anew; completed ones stay, or they
  // could not be frozen.
  api.standIns.add(VERIFIER, () => api.world.table('realNames').filter(realName => !canSubmitAgain(stateOf(realName))).map(realName => toItem(api, realName)))
}
