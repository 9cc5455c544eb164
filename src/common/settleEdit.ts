import { showActionSheet } from '@/platform/feedback'
import { mergeEdit, type Clash, type EditRules } from './mergeEdit'

export interface EditOptions<Form> extends Omit<EditRules, 'groups'> {
  /** The fields by their names on the screen. Fields that make sense only together, such as a province and its city, share one name. */
  names?: Record<string, (keyof Form & string) | (keyof Form & string)[]>
}

const PUT_OFF = 'The user has gone back to what he was writing.'
const MOST_SHOWN = 200

/** Texts are shown; pictures, files and codes mean nothing to a reader. */
function describe(values: object): string {
  const text = Object.values(values).filter(value => typeof value === 'string' && !/^(https?:|\/|\d+$)/.test(value)).join(' ')
  return text.length > MOST_SHOWN ? `${text.slice(0, MOST_SHOWN)}……` : text
}

/**
 * Lays the user's own changes over a record as it is stored by now. If somebody else has changed the very same value, the user chooses.
 * It rejects silently if he would rather go on writing.
 */
export async function settleEdit<Form extends object>(start: Form, own: Form, stored: Form, { names = {}, ...rules }: EditOptions<Form> = {}): Promise<Form> {
  const groups = Object.values(names).map(fields => [fields].flat())
  const { merged, clashes } = mergeEdit(start, own, stored, { ...rules, groups })
  if (!clashes.length) return merged

  const tell = ({ fields, stored: theirs }: Clash) => {
    const name = Object.keys(names).find((_, i) => groups[i]!.includes(fields[0] as keyof Form & string))
    const subject = name ? `「${name}」` : '您修改的内容'
    const text = describe(theirs)
    return text ? `${subject}刚刚被他人修改为：${text}` : `${subject}刚刚被他人修改`
  }
  const choice = await showActionSheet(['保存我的内容', '采用对方的内容'], clashes.map(tell).join('\n'))
  if (choice < 0) throw PUT_OFF
  return choice === 0 ? merged : Object.assign(merged, ...clashes.map(clash => clash.stored))
}
