/** The tables from which both real-name forms and their read-only views are drawn. */
import type { Demand } from '@/api/merchantRules'
import { ContactType } from '@/api/realNameRules'
import type { FieldProps } from '../../form/text-field.vue'
import type { ValueName, Values } from './draft'

/** A row or a section with `when` is shown, and checked, only while that holds. */
interface Conditional { when?: (values: Values) => boolean }

interface RowBase extends Conditional, Demand { label: string, name: ValueName, note?: string }

export interface LetterRow extends RowBase {
  kind: 'letter'
  /** The question before the letter is removed. */
  removal: { title: string, content: string, confirmText?: string }
  hasFileName?: boolean
}

export interface DateRow extends RowBase {
  kind: 'date'
  placeholder?: string
  /** A range without its first or last year begins or ends today. */
  firstYear?: number
  lastYear?: number
  /** For a start date: the end date that must not lie before it. */
  end?: ValueName
  /** For an end date: its start date, and the label of the tick for a document that doesn't expire. */
  begin?: ValueName
  unlimitedLabel?: string
}

export type RealNameRow =
  | RowBase & { kind: 'fixed' | 'licence' | 'idCard' }
  | RowBase & { kind: 'text', placeholder: string, hasLongPlaceholder?: boolean, textarea?: boolean, type?: FieldProps['type'] }
  | RowBase & { kind: 'contactType', title: string, options: typeof contactTypes, wheel?: boolean }
  | Conditional & { kind: 'notice', label: string }
  | Conditional & { kind: 'link', label: string, text: string, url: string }
  | LetterRow
  | DateRow

export interface Section extends Conditional { title?: string, note?: string, rows: RealNameRow[] }

export const contactTypes: { value: ContactType, label: string }[] = [
  { value: ContactType.LEGAL, label: '法定代表人/经营者' },
  { value: ContactType.AGENT, label: '经办人' },
]

export const pictureHint = '请上传 大小不超过 5MB\n格式为 jpg/jpeg/png/bmp 的文件'
export const takenFromMerchant = '默认取商户开通时的单位证照信息'
