import { entTypeName, findEnterpriseAuth } from '@/api/authentication'
import { AuditStatus, getMerchant, type MerchantApplication } from '@/api/merchant'
import { demandOf, deriveDetails, detailNames, emptyDetails, needsCapital, type DetailName } from '@/api/merchantRules'
import { SpaceState } from '@/api/space'
import type { Id } from '@/common/call'
import { isSame } from '@/common/isSame'
import { readMoney } from '@/common/money'
import { getCurrentSpace } from '@/store/currentSpace'
import { defaultIndustry } from './accounts'
import { resumeDraft } from './firstDraft'

interface ChosenIndustry { industryId?: Id, industryName?: string }

function newApplication({ industryId = defaultIndustry.id, industryName = defaultIndustry.name }: ChosenIndustry): MerchantApplication {
  const { id: spaceId = '', spaceName = '', opeId: entId = '', opeName: entName = '' } = getCurrentSpace()
  return { ...emptyDetails(), spaceId, spaceName, entId, entName, entType: '', entTypeName: '', industryId, industryName }
}

/** The back end may leave an empty field out or send null, and a row needs a text. */
export function withAllDetails<Loaded extends MerchantApplication>(loaded: Loaded): Loaded {
  return { ...loaded, ...Object.fromEntries(detailNames.map(name => [name, loaded[name] ?? ''])) }
}

/** If it can't be loaded the form works all the same, and the user types the credit code. */
async function findAuthentication(spaceId: Id) {
  const space = getCurrentSpace()
  if (isSame(spaceId, space.id) && space.spaceState === SpaceState.UNAUTHENTICATED) return undefined
  return findEnterpriseAuth({ spaceId }).catch(() => undefined)
}

/** The application to fill in, new for the chosen industry if it has no id, and the fields that the user can't change. The enterprise's authentication wins over what was stored. */
export async function loadApplication(id?: Id, industry: ChosenIndustry = {}): Promise<{ application: MerchantApplication, locked: DetailName[] }> {
  const draftId = id ?? await resumeDraft(newApplication(industry))
  const application = draftId ? withAllDetails(await getMerchant({ id: draftId })) : newApplication(industry)
  const locked = application.auditStatus === AuditStatus.PASSED ? detailNames.filter(name => demandOf(name).isLocked) : []
  const { entType, licenceNo } = await findAuthentication(application.spaceId || getCurrentSpace().id || '') ?? {}
  if (entType) Object.assign(application, { entType, entTypeName: entTypeName(entType) })
  if (licenceNo) {
    application.licenseCode = licenceNo
    locked.push('licenseCode')
  }
  return { application, locked }
}

/** With exactly two decimals. A text that is no number, or is empty though required, is left as it is so that its row can refuse it. */
export function normaliseCapital({ regCapital, entType }: Pick<MerchantApplication, 'regCapital' | 'entType'>): string {
  if (!regCapital) return needsCapital(entType) ? '' : '0.00'
  return readMoney(regCapital)?.toFixed(2) ?? regCapital
}

export const toBody = (application: MerchantApplication): MerchantApplication => ({ ...application, ...deriveDetails(application) })
