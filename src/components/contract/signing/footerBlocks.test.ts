import { expect, test } from 'vitest'
import { findFooterBlock, type SigningStanding } from './footerBlocks'

const confirming = (contType: SigningStanding['contType'], seat: SigningStanding['seat'], ownAnswer: SigningStanding['ownAnswer'], partybSts?: SigningStanding['partybSts']): SigningStanding =>
  ({ sts: 'CONFIRMING', contType, seat, ownAnswer, partybSts })

test.each<[SigningStanding, string]>([
  [{ sts: 'EDITING', contType: 'CONT_ORG' }, 'start'],
  [confirming('CONT_ORG', undefined, undefined), ''],
  [confirming('CONT_ORG', 'PARTY_B', 'PROCESSING'), 'back confirm'],
  [confirming('CONT_INDUSTRY', 'PARTY_A', 'APPROVED'), '我方已确认并签名 等待对方签名'],
  [confirming('CONT_PRO', 'PARTY_A', 'APPROVED'), '我方已确认 等待对方确认'],
  [confirming('CONT_ORG_JOB', 'PARTY_A', 'PROCESSING'), 'back confirm'],
  [confirming('CONT_ORG_JOB', 'PARTY_A', 'APPROVED', 'PROCESSING'), '我方已确认并签名 等待对方签名'],
  [confirming('CONT_ORG_JOB', 'PARTY_B', 'PROCESSING'), 'signers confirmAtOnce'],
  [confirming('CONT_ORG_JOB', 'PARTY_B', 'APPROVED', 'PROCESSING'), 'signers 等待我方其他成员签名'],
  [confirming('CONT_ORG_JOB', 'PARTY_B', 'APPROVED', 'APPROVED'), '我方已确认并签名 等待对方签名'],
  [{ sts: 'PRE_SIGN', seat: 'PARTY_A', ownAnswer: 'APPROVED' }, '各方已确认，需要甲方发起提签 back submit'],
  [{ sts: 'PRE_SIGN' }, ''],
  [{ sts: 'START_SIGN', seat: 'PARTY_A' }, '已提签，等待签章服务商处理结果 back submitted'],
  [{ sts: 'START_SIGN', seat: 'PARTY_B' }, '各方已确认，等待甲方发起提签'],
  [{ sts: 'SIGNING', seat: 'PARTY_B', isSignPending: true }, '等待各签约方完成电子签章 sign'],
  [{ sts: 'SIGNING', isSignPending: true }, ''],
  [{ sts: 'REDIT_CONFIRMING', seat: 'PARTY_A', ownAnswer: 'PROCESSING' }, ''],
])('%j shows "%s"', (standing, shown) => {
  const { hasSigners, done, waiting, hasBack, action } = findFooterBlock(standing) ?? {}
  expect([hasSigners && 'signers', done, waiting, hasBack && 'back', action].filter(Boolean).join(' ')).toBe(shown)
})
