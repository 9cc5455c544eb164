/** What a picker shows for each candidate, and who can be ticked. */
import type { InviteCandidate } from '@/api/invite'
import { SpaceType, SpaceTypeText } from '@/api/space'
import type { InviteIdentity } from '@/store/inviteStore'
import { ListType, type PickerSetup } from '@/utils/inviteOpeners'
import { InviteSource } from '@/utils/inviteSource'

export type Picking = PickerSetup & InviteIdentity & { source?: InviteSource }

export interface Offer {
  hasBox?: boolean
  /** The person has been asked already, or is in. */
  state?: '已邀请' | '已加入' | '已加入签约'
  /** The person is not in the user's enterprise or organisation, and is chosen through a warning. */
  outsideOf?: '企业' | '组织'
  /** What a tap on a row without a box tells. */
  refusal?: string
}

const contractOffers: Record<SpaceType, (person: InviteCandidate, picking: Picking) => Offer> = {
  [SpaceType.ENTERPRISE]({ inOpe, isInternal }, { type, isPostContract, spaceType, userTag }) {
    const isFriendForPosition = type === ListType.FRIENDS && isPostContract
    if (isFriendForPosition && !inOpe) return { outsideOf: '企业' }
    if (isFriendForPosition && isInternal) return { refusal: '该用户属于公司外部(共享经济服务)成员，暂不支持签订岗位合约' }
    return { hasBox: !(spaceType === SpaceTypeText.PROJECT && userTag === 'AGENT' && isInternal) }
  },
  [SpaceType.PROJECT]({ inOpe, isInternal }, { type, userTag }) {
    if (userTag !== 'AGENT') return { hasBox: true }
    if (type === ListType.OWN_ENTERPRISE) return { hasBox: !isInternal }
    if (type === ListType.FRIENDS) return { hasBox: !(isInternal && inOpe) }
    return { hasBox: !!inOpe && !isInternal }
  },
  [SpaceType.ORGANISATION]({ inOpe, isInternal }, { type, isPostContract }) {
    if (type === ListType.FRIENDS && isPostContract && !inOpe) return { hasBox: true, outsideOf: '组织' }
    return { hasBox: !(type === ListType.OWN_ENTERPRISE && isPostContract && (isInternal || inOpe)) }
  },
}

export function getOffer(person: InviteCandidate, picking: Picking): Offer {
  const { inOpe, isOpeInviting, isExists, isInviteing } = person
  if (picking.contractOrSpace === 'space') {
    if (inOpe && isOpeInviting) return {}
    if (inOpe || isOpeInviting) return { state: inOpe ? '已加入' : '已邀请' }
    return { hasBox: true }
  }
  if (isInviteing || isExists) return { state: isInviteing ? '已邀请' : '已加入签约' }
  return contractOffers[picking.variant](person, picking)
}

/** The labels behind the name of a natural person. */
export function getLabels({ isInternal, inOpe }: InviteCandidate, { variant, type, spaceType, userTag }: Picking): string[] {
  if (!isInternal) return []
  const labels: string[] = []
  if (variant === SpaceType.ENTERPRISE) {
    if (spaceType === SpaceTypeText.ENTERPRISE) labels.push('(外部成员)')
    if (spaceType === SpaceTypeText.PROJECT && userTag === 'AGENT') labels.push('自然人身份不可选')
  }
  else {
    if (type === ListType.OWN_ENTERPRISE) labels.push('外部成员')
    if (variant === SpaceType.PROJECT && inOpe && userTag === 'AGENT') labels.push('自然人身份不可选')
  }
  return labels
}

function listsEnterprise({ source, spaceType, type, partyType }: Picking): boolean {
  if (source === InviteSource.COM_POST_SIGN_B) return type === ListType.OWN_ENTERPRISE
  if (source !== InviteSource.GENERAL) return false
  return spaceType === SpaceTypeText.ENTERPRISE || (spaceType === SpaceTypeText.ORGANISATION && partyType === 'PARTY_B')
}

/** The person's standing in the enterprise, where the list is an enterprise's. */
export function getRoleLine({ isManager, isAuthPerson }: InviteCandidate, picking: Picking): string | undefined {
  if (!listsEnterprise(picking)) return
  return [isManager && '治理人', isAuthPerson && '授权人'].filter(Boolean).join(' | ') || '成员'
}
