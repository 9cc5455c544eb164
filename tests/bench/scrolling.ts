/*
 * Counts the frames that come late while the app's long lists scroll on a slowed processor, and
 * compares them with a list of plain rows. The lists are filled once in the back end; then each
 * round scrolls every list on a new phone of its own. The medians of the rounds decide whether a
 * list stays within its `moreLate`.
 */
import type { Page } from '@playwright/test'
import { timeWork } from './clock'
import { median, printRow } from './compare'
import { fillComments, fillSearchResults, fillTodos, type LongList } from './longLists'
import { closePhones, newPhoneOf, slowDown, type Bench } from './phone'

/** `work` is the main thread's processor time for the whole way. */
interface Scroll { late: number, frames: number, work: number }

const roundCount = 5
const distance = 12_000
/**
 * About 16.7 ms. `countLate` rounds to whole turns of this length, so a frame of 24 ms is still on
 * time, while one of 26 ms makes one late.
 */
const frameLength = 1000 / 60

/** A frame that takes three turns makes two late, so that a few long stalls don't look better than many short ones. */
const countLate = (lengths: number[]) => lengths.reduce((sum, length) => sum + Math.max(0, Math.round(length / frameLength) - 1), 0)

/** Records the length of each frame until the returned handle's `stop` is called. */
const recordFrames = (phone: Page) => phone.evaluateHandle(() => {
  const times: number[] = []
  // `request` is renewed in each frame, so that `stop` cancels the one that is pending.
  let request = requestAnimationFrame(function note(now) {
    times.push(now)
    request = requestAnimationFrame(note)
  })
  return {
    stop() {
      cancelAnimationFrame(request)
      // The slice shifts the list by one, so `times[i]` is the time before `time`: three times
      // give two lengths.
      return times.slice(1).map((time, i) => time - times[i]!)
    },
  }
})

async function scroll(bench: Bench, { title, address, shows }: Omit<LongList, 'moreLate'>): Promise<Scroll> {
  const phone = await newPhoneOf(bench, '顾明远')
  await phone.goto(address)
  await phone.getByText(shows).first().waitFor()
  // A real user pauses to read before scrolling.
  await phone.waitForTimeout(1000)
  await slowDown(phone)

  const session = await phone.context().newCDPSession(phone)
  // 12,000 px at 3,000 px a second take about four seconds.
  const gesture = { x: 195, y: 500, yDistance: -distance, speed: 3000, gestureSourceType: 'mouse' } as const
  const recording = await recordFrames(phone)
  const work = await timeWork(phone, () => session.send('Input.synthesizeScrollGesture', gesture))
  const frames = await recording.evaluate(({ stop }) => stop())

  // Whichever element scrolls, its offset is the largest. A list that hardly moved would have few
  // late frames and pass for a smooth one.
  const scrolled = await phone.evaluate(() => Math.max(...[...document.querySelectorAll('*')].map(box => box.scrollTop)))
  if (scrolled < distance / 2) throw new Error(`The list of ${title} has moved only ${scrolled} px.`)
  await closePhones(phone)
  const late = countLate(frames)
  // The turns that were missed count as frames too: 200 recorded with 40 late make 240.
  return { late, frames: frames.length + late, work }
}

/**
 * Each field has its own median, so the three numbers in a row may stem from different rounds.
 */
const medianOf = (scrolls: Scroll[], field: keyof Scroll) => Math.round(median(scrolls.map(round => round[field])))

function describe(scrolls: Scroll[]) {
  const late = scrolls.map(round => round.late)
  const details = `rounds from ${Math.min(...late)} to ${Math.max(...late)}, ${medianOf(scrolls, 'work')} ms of work`
  return `${medianOf(scrolls, 'late')} of ${medianOf(scrolls, 'frames')} (${details})`
}

export async function benchScrolling(bench: Bench): Promise<void> {
  const plain = { title: 'plain rows', address: `${await bench.serveReference('plain')}?rows=1000#list`, shows: '储能电池采购合同' }
  const lists = [fillTodos, fillComments, fillSearchResults].map(fill => fill(bench.backend))
  const scrolls = new Map([plain, ...lists].map(list => [list.title, [] as Scroll[]]))
  for (let round = 0; round < roundCount; round++) {
    // The lists take turns within a round, so that a slow spell of the machine doesn't fall on one
    // list alone.
    for (const list of [plain, ...lists]) scrolls.get(list.title)!.push(await scroll(bench, list))
  }

  const reference = scrolls.get(plain.title)!
  for (const { title, moreLate } of lists) {
    const figure = scrolls.get(title)!
    printRow(
      `late frames while scrolling ${title}, against plain rows (processor at a quarter)`,
      describe(figure),
      `${moreLate} more than ${describe(reference)}`,
      medianOf(figure, 'late') <= medianOf(reference, 'late') + moreLate,
    )
  }
}
