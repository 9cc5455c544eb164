import { showActionSheet } from '@/platform/feedback'
import { mergeEdit, type Clash, type EditRules } from './mergeEdit'

export interface EditOptions<Form> extends Omit<EditRules, 'groups'> {
  /** The fields by their names on the screen. Fields that make sense only together, such as a province and its city, share one name. */
  names?: Record<string, (keyof Form & string) | (keyof Form & string)[]>
}

export const PUT_OFF = 'The user has gone back to what he was writing.'
/** A text up to this length is shown whole. */
const MOST_SHOWN = 200
/** How much of what both texts have in common is shown before their difference. */
const LEAD = 20

/** These fields hold a code, whose number means nothing to a reader. */
const codeField = /(code|id|type|mode|model|rule|level|identity|sex|sort)$/i

/** Texts and amounts are shown; pictures, files and codes mean nothing to a reader. */
const toText = (values: object): string => Object.entries(values)
  .filter(([name, value]) => ['string', 'number'].includes(typeof value) && !/^(https?:|\/)/.test(value) && !codeField.test(name))
  .map(([, value]) => value)
  .join(' ')

/** The stored texts; of a long one, from its first change to its last. If that is long too, only its two ends. */
export function describe({ start, stored }: Pick<Clash, 'start' | 'stored'>): string {
  const [mine, theirs] = [toText(start), toText(stored)]
  if (theirs.length <= MOST_SHOWN) return theirs
  let first = 0
  while (first < theirs.length && theirs[first] === mine[first]) first++
  const added = theirs.length - mine.length
  let last = theirs.length
  while (last > first + Math.max(0, added) && theirs[last - 1] === mine[last - 1 - added]) last--
  const from = Math.max(0, Math.min(first - LEAD, theirs.length - MOST_SHOWN))
  const end = Math.max(from + MOST_SHOWN, last)
  const changed = theirs.slice(from, end)
  const shown = changed.length > 2 * MOST_SHOWN ? `${changed.slice(0, MOST_SHOWN)}……${changed.slice(-MOST_SHOWN)}` : changed
  return `${from ? '……' : ''}${shown}${end < theirs.length ? '……' : ''}`
}

/**
 * Lays the user's own changes over a record as it is stored by now. If somebody else has changed the very same value, the user chooses.
 * It rejects silently if he would rather go on writing. `readAgain` gives what is stored after he has taken his time to choose.
 */
export async function settleEdit<Form extends object>(
  start: Form,
  own: Form,
  stored: Form,
  options: EditOptions<Form> = {},
  readAgain?: () => Promise<Form>,
): Promise<Form> {
  const { names = {}, ...rules } = options
  const groups = Object.values(names).map(fields => [fields].flat())
  const { merged, clashes } = mergeEdit(start, own, stored, { ...rules, groups })
  if (!clashes.length) return merged

  const tell = (clash: Clash) => {
    const name = Object.keys(names).find((_, i) => groups[i]!.includes(clash.fields[0] as keyof Form & string))
    const subject = name ? `「${name}」` : '您修改的内容'
    const text = describe(clash)
    return text ? `${subject}刚刚被他人修改为：${text}` : `${subject}刚刚被他人修改`
  }
  const choice = await showActionSheet(['保存我的内容', '采用对方的内容'], clashes.map(tell).join('\n'))
  if (choice < 0) throw PUT_OFF
  const chosen = choice === 0 ? merged : Object.assign(merged, ...clashes.map(clash => clash.stored)) as Form
  return readAgain ? settleEdit(stored, chosen, await readAgain(), options, readAgain) : chosen
}

/**
 * Finds the text to save. If another party has changed it, the user chooses between the two.
 * `known` holds the texts that are no change by others: the one that the user began from, and those that he has sent since, also when no answer came.
 * `readAgain` gives what is stored after his choice.
 */
export async function settleText(name: string, known: string[], own: string, stored: string, readAgain: () => Promise<string>): Promise<string> {
  const start = known.includes(stored) ? stored : known.findLast(text => text !== own) ?? own
  const options = { names: { [name]: 'text' as const } }
  const { text } = await settleEdit({ text: start }, { text: own }, { text: stored }, options, async () => ({ text: await readAgain() }))
  // If the sending fails now, the next try doesn't ask again.
  if (text === own) known.push(stored)
  return text
}
