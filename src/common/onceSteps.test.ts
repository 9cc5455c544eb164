import { beforeEach, expect, test, vi } from 'vitest'
import { modals } from '@/platform/feedback'
import { coverPages } from '@/platform/navigation'
import { forgetRequests, noteLoad, sendOnce } from './onceSteps'

type Outcome = 'done' | 'refused' | 'lost'

/** How the next requests end. */
let outcomes: Outcome[]
/** The words of each request that went out, with the number of its request id. */
let sent: string[]
let ids: string[]

beforeEach(() => {
  vi.useFakeTimers()
  forgetRequests()
  sent = []
  ids = []
})

/** Answers with the words that are stored, or with how the step has failed. */
function send(words: string, place?: string): Promise<string> {
  const request = async (url: string) => {
    const id = url.split('requestId=')[1]!
    if (!ids.includes(id)) ids.push(id)
    sent.push(`${words}${ids.indexOf(id) + 1}`)
    const outcome = outcomes.shift()
    if (outcome === 'lost') throw new Error('断线')
    if (outcome === 'refused') throw { code: 5000 }
    return words
  }
  return sendOnce({ url: '/step', data: { words }, place }, request).catch(reason => reason instanceof Error ? 'lost' : 'refused')
}

/** Sends one step whose answer is lost. What goes out after it is noted in `sent`. */
async function lose(words: string, place?: string) {
  outcomes = ['lost']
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
    outcomes = ['refused']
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

test.each<[string, Outcome[], string, string[]]>([
  ['has been stored, and he wants no second record', ['done'], '一百', ['一百1']],
  ['has been stored, and he wants both', ['done', 'done'], '一千', ['一百1', '一千2']],
  ['was never stored', ['refused', 'done'], '一千', ['一百1', '一千2']],
  ['is lost again', ['lost'], 'lost', ['一百1']],
])('the user corrects a new record whose answer was lost, and the first %s', async (_, next, answer, expected) => {
  await lose('一百', '合约')
  await wait(600_000)()
  await load()
  outcomes = [...next]
  const sending = send('一千', '合约')
  if (next[0] === 'done') {
    await vi.waitFor(() => expect(modals[0]?.content).toMatch(/已提交：一百\n未提交：一千/))
    modals[0]!.answer(next.length > 1)
  }
  expect(await sending).toBe(answer)
  expect(sent).toEqual(expected)
})

test('several new records can be lost on one page, each at its own place', async () => {
  await lose('好', '第一条评论')
  outcomes = ['lost']
  await send('不好', '第二条评论')
  await send('好', '第一条评论')
  await send('不好', '第二条评论')
  expect(sent).toEqual(['不好2', '好1', '不好2'])
})
