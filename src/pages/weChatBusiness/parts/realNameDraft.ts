import type { WechatRealName } from '@/api/realName'
import { agentNames, ContactType, hasAgent, pickTexts } from '@/api/realNameRules'
import type { UserInfo } from '@/api/user'
import { toValues, type Particulars, type RealNameDraft } from '@/components/merchant/real-name/draft'
import type { EntInfo } from '@/utils/entInfo'

type Unit = Pick<EntInfo, 'entType' | 'entTypeName' | 'licensePic' | 'legalName' | 'legalNameDesensitize'>
type Agent = Pick<UserInfo, 'showContractName' | 'realNameDesensitize'>

/** A stored application keeps its contact until the type is changed, also when a colleague edits it. */
export function startDraft(unit: Unit, user: Agent, stored?: WechatRealName | null): RealNameDraft {
  // Numbers and documents must never be filed under another person's name.
  const noNumbers = { mobile: '', idCardNumber: '' }
  const holdsOthersDocuments = stored && hasAgent(stored) && stored.name !== user.showContractName
  const noDocuments = holdsOthersDocuments ? pickTexts(agentNames, {}) : {}
  const contacts: Record<ContactType, Particulars> = {
    [ContactType.LEGAL]: { values: { ...noNumbers, name: unit.legalName }, masks: { name: unit.legalNameDesensitize } },
    [ContactType.AGENT]: {
      values: { ...noNumbers, ...noDocuments, name: user.showContractName },
      masks: { name: user.realNameDesensitize },
    },
  }
  return {
    values: toValues({ ...unit, contactType: ContactType.LEGAL, name: unit.legalName, ...stored }),
    masks: { name: stored?.name ? stored.contactNameDesensitize : unit.legalNameDesensitize },
    contacts,
  }
}

export const toView = (stored: WechatRealName): RealNameDraft => ({
  values: toValues({ ...stored, name: stored.contactNameDesensitize, mobile: stored.mobileDesensitize, idCardNumber: stored.idCardNumberDesensitize }),
  masks: {},
})
