import { UNLIMITED } from '@/api/merchantRules'
import { alipayNames, pickTexts, wechatNames, type AlipayValues, type ContactType, type WechatValues } from '@/api/realNameRules'
import { formatDate } from '@/common/date'
import { toField, type Field } from '@/common/fields'

export type Values = WechatValues & AlipayValues
export type ValueName = keyof Values

/** Some values, and what the screen shows in place of the personal ones. */
export interface Particulars { values: Partial<Values>, masks: Partial<Values> }

/** A real-name application as the rows show it. Dates are "YYYY-MM-DD". */
export interface RealNameDraft extends Particulars {
  values: Values
  /** What the choice of each contact type fills in. A read-only view has none. */
  contacts?: Record<ContactType, Particulars>
}

export const toValues = (known: Partial<Record<ValueName, string | number | null>>): Values => pickTexts([...wechatNames, ...alipayNames], known)

export function fillIn(draft: RealNameDraft, { values, masks }: Particulars): void {
  Object.assign(draft.values, values)
  Object.assign(draft.masks, masks)
}

export function chooseContact(draft: RealNameDraft, type: ContactType): void {
  if (type === draft.values.contactType) return
  draft.values.contactType = type
  fillIn(draft, draft.contacts![type])
}

/** A masked text that isn't edited keeps its real value. A half-edited mask means nothing, so the first edit empties the field. */
export const fieldOf = ({ values, masks }: RealNameDraft, name: ValueName): Field<string> => toField(() => masks[name] || values[name], (text) => {
  // Phone keyboards write the last sign of an identity number as a small x, which WeChat refuses.
  const typed = name === 'idCardNumber' ? text.toUpperCase() : text
  values[name] = masks[name] && typed.includes('*') ? '' : typed
  delete masks[name]
})

const endlessDates = ['2999-12-31', '9999-12-31']

/** A document's date, however it is written, as the rows hold it. What is no date gives the empty text. */
export function readDocumentDate(written?: string): string {
  const date = formatDate(written?.trim())
  const isEndless = written === UNLIMITED || written === 'LONG_TERM' || endlessDates.includes(date)
  return isEndless ? UNLIMITED : date
}
