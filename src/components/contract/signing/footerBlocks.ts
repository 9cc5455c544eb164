import type { ContractStatus, ContractType } from '@/api/contract'
import type { Party } from '@/api/contractMember'
import type { ConfirmAnswer } from '@/api/contractSigning'

/** Where a contract and the user stand, as far as the footer cares. */
export interface SigningStanding {
  sts?: ContractStatus
  contType?: ContractType
  /** The party that the user represents. An initiator may represent none. */
  seat?: Party
  /** The user's own answer in the running confirmation, and that of party B as a whole. */
  ownAnswer?: ConfirmAnswer
  partybSts?: ConfirmAnswer
  /** The provider waits for signatures. */
  isSignPending?: boolean
}

/** `confirm` waits for the reading countdown, `confirmAtOnce` doesn't. `submitted` is disabled, and so is the button beside it that returns to editing. */
export type FooterAction = 'start' | 'confirm' | 'confirmAtOnce' | 'submit' | 'submitted' | 'sign'

export interface FooterBlock {
  /** What has been done, and what is waited for. */
  done?: string
  waiting?: string
  /** Shows party B's signers with how far each is. */
  hasSigners?: boolean
  hasBack?: boolean
  action?: FooterAction
}

const isDue = ({ sts, ownAnswer }: SigningStanding) => sts === 'CONFIRMING' && ownAnswer === 'PROCESSING'
const hasApproved = ({ sts, ownAnswer }: SigningStanding) => sts === 'CONFIRMING' && ownAnswer === 'APPROVED'
/** Party B of an organisation's position can have two signers, so that type has blocks of its own. */
const signsOrgJob = ({ contType, seat }: SigningStanding, party: Party) => contType === 'CONT_ORG_JOB' && seat === party

const toConfirm: FooterBlock = { hasBack: true, action: 'confirm' }
const signed: FooterBlock = { done: '我方已确认并签名', waiting: '等待对方签名' }

const blocks: [when: (standing: SigningStanding) => boolean, block: FooterBlock][] = [
  [({ sts }) => sts === 'EDITING', { action: 'start' }],

  [now => signsOrgJob(now, 'PARTY_A') && isDue(now), toConfirm],
  [now => signsOrgJob(now, 'PARTY_A') && hasApproved(now), signed],
  [now => signsOrgJob(now, 'PARTY_B') && isDue(now), { hasSigners: true, action: 'confirmAtOnce' }],
  [now => signsOrgJob(now, 'PARTY_B') && hasApproved(now) && now.partybSts !== 'APPROVED', { hasSigners: true, waiting: '等待我方其他成员签名' }],
  [now => signsOrgJob(now, 'PARTY_B') && hasApproved(now) && now.partybSts === 'APPROVED', signed],

  [now => now.contType !== 'CONT_ORG_JOB' && isDue(now), toConfirm],
  [now => now.contType !== 'CONT_ORG_JOB' && now.contType !== 'CONT_PRO' && hasApproved(now), signed],
  [now => now.contType === 'CONT_PRO' && hasApproved(now), { done: '我方已确认', waiting: '等待对方确认' }],

  [({ sts, seat }) => sts === 'PRE_SIGN' && seat === 'PARTY_A', { waiting: '各方已确认，需要甲方发起提签', hasBack: true, action: 'submit' }],
  [({ sts, seat }) => (sts === 'PRE_SIGN' || sts === 'START_SIGN') && seat === 'PARTY_B', { waiting: '各方已确认，等待甲方发起提签' }],
  [({ sts, seat }) => sts === 'START_SIGN' && seat === 'PARTY_A', { waiting: '已提签，等待签章服务商处理结果', hasBack: true, action: 'submitted' }],
  [({ sts, seat, isSignPending }) => sts === 'SIGNING' && !!seat && !!isSignPending, { waiting: '等待各签约方完成电子签章', action: 'sign' }],
]

/** What the footer shows a representative or the initiator. No two blocks hold at the same time. */
export const findFooterBlock = (standing: SigningStanding): FooterBlock | undefined => blocks.find(([when]) => when(standing))?.[1]
