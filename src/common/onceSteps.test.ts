import { beforeEach, expect, test, vi } from 'vitest'
import { modals } from '@/platform/feedback'
import { coverPages } from '@/platform/navigation'
import { forgetRequests, noteLoad, sendOnce } from './onceSteps'
import { ReplyCode } from './replyCodes'

/** The request doesn't arrive, is refused, or is carried out and its answer lost. */
type Failure = 'cut' | 'refused' | 'lost'

/** How the next requests fail. Those after them succeed. */
let failures: Failure[]
/** What the back end has stored under each request id. */
let stored: Map<string, string>
/** The words of each request that went out, with the number of its request id. */
let sent: string[]
let ids: string[]

beforeEach(() => {
  vi.useFakeTimers()
  forgetRequests()
  failures = []
  stored = new Map()
  sent = []
  ids = []
})

/** Answers with the words that are stored, or with how the step has failed. */
function send(words: string, place?: string): Promise<string> {
  const request = async (url: string) => {
    const id = url.split('requestId=')[1]!
    if (!ids.includes(id)) ids.push(id)
    sent.push(`${words}${ids.indexOf(id) + 1}`)
    const failure = failures.shift()
    if (failure === 'cut') throw new Error('断线')
    if (failure === 'refused') throw { code: 5000 }
    if (stored.has(id) && stored.get(id) !== words) throw { code: ReplyCode.OTHERWISE_DONE }
    stored.set(id, words)
    if (failure === 'lost') throw new Error('断线')
    return words
  }
  return sendOnce({ url: '/step', data: { words }, place }, request).catch(reason => reason instanceof Error ? 'lost' : 'refused')
}

/** Sends one step that gets no answer. What goes out after it is noted in `sent`. */
async function lose(words: string, place?: string, failure: Failure = 'lost') {
  failures = [failure]
  await send(words, place)
  sent = []
}

const wait = (time: number) => async () => void vi.advanceTimersByTime(time)
const load = async () => noteLoad()()
const sheet = () => coverPages(() => {})

test.each<[string, string[], (() => Promise<unknown>)?]>([
  ['again', ['拒绝1']],
  ['after a minute', ['拒绝2'], wait(61_000)],
  ['once the page has loaded', ['拒绝2'], load],
  ['after another act, which may have taken it back', ['恢复2', '拒绝3'], () => send('恢复')],
  ['after another act that was refused', ['恢复2', '拒绝1'], () => {
    failures = ['refused']
    return send('恢复')
  }],
])('an act whose answer was lost, sent %s', async (_, expected, between) => {
  await lose('拒绝')
  await between?.()
  expect(await send('拒绝')).toBe('拒绝')
  expect(sent).toEqual(expected)
})

test('an act is still a retry while its sheet is open over the renewed page', async () => {
  const close = sheet()
  await lose('拒绝')
  await load()
  await send('拒绝')
  await lose('拒绝')
  await load()
  close()
  sheet()
  await send('拒绝')
  expect(sent).toEqual(['拒绝3'])
})

test.each<[string, Failure, string[], string, string[]]>([
  ['has never arrived', 'cut', [], '一千', ['一千1']],
  ['is stored, and he wants no second record', 'lost', ['不用了'], '一百', ['一千1', '一百1']],
  ['is stored, and he wants both', 'lost', ['另外提交'], '一千', ['一千1', '一百1', '一千2']],
])('the user corrects a new record that got no answer, and the first %s', async (_, failure, choices, answer, expected) => {
  await lose('一百', '合约', failure)
  await wait(600_000)()
  await load()
  const sending = send('一千', '合约')
  for (const choice of choices) {
    await vi.waitFor(() => expect(modals[0]?.content).toMatch(/已提交：一百\n未提交：一千/))
    modals[0]!.answer(choice === '另外提交')
  }
  expect(await sending).toBe(answer)
  expect(sent).toEqual(expected)
})

test('of several versions that got no answer, the user reads the one that is stored', async () => {
  await lose('一百', '合约', 'cut')
  await lose('一千', '合约')
  const sending = send('一万', '合约')
  await vi.waitFor(() => expect(modals[0]?.content).toMatch(/已提交：一千\n未提交：一万/))
  modals[0]!.answer(false)
  expect(await sending).toBe('一千')
  expect([...stored.values()]).toEqual(['一千'])
})

test('several new records can be lost on one page, each at its own place', async () => {
  await lose('好', '第一条评论')
  failures = ['lost']
  await send('不好', '第二条评论')
  await send('好', '第一条评论')
  await send('不好', '第二条评论')
  expect(sent).toEqual(['不好2', '好1', '不好2'])
})
