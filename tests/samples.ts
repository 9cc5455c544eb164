import { expect, test as base, type Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import type { PagePath } from '../src/pages'
import type { QueryValues } from '../src/platform/navigation'
import { findFaults, takePictures } from './samples/screen'
import { Stage } from './samples/stage'

/** One way in which a page is opened. */
export interface Sample {
  /** The demo person who opens it; 顾明远 when left out, and null for somebody who is not signed in. */
  as?: string | null
  query?: QueryValues
  /** The id of the space that the person works in. */
  space?: number
  /** Other records that earlier pages leave on the phone, by key. */
  stored?: Record<string, unknown>
  /** Opened in place of the page, for one that needs a store's state or a page below it. `act` then leads to the page. */
  from?: { path: PagePath, query?: QueryValues }
  /** Taps and typing before the check and the picture: the way from `from`, an opened dialog, a filled form. */
  act?: (phone: Page) => Promise<unknown>
  /** A text that proves the page has found its record. */
  shows?: string | RegExp
  /** The sample is about a failure, so refused calls and a failure state are no fault. */
  isFailure?: boolean
}

type Describe = Sample | ((world: Backend & Pick<Stage, 'callAs'>) => Sample | Promise<Sample>)

const test = base.extend<object, { stage: Stage }>({
  stage: [async ({ browser }, use) => {
    const stage = new Stage(browser)
    await use(stage)
    await stage.close()
  }, { scope: 'worker' }],
})

/**
 * Opens a page, fails on any fault of it, and leaves its picture in `screenshots/`. Further samples of a page take a name.
 * The samples of a file share one world and one phone for each person, so a sample must not use up what another needs.
 */
export function testPage(path: PagePath, ...rest: [sample?: Describe] | [name: string, sample: Describe]): void {
  const [name, describe = {}] = (typeof rest[0] === 'string' ? rest : ['', ...rest]) as [string, Describe?]
  const picture = [path.replace('pages/', '').replaceAll('/', '.'), name].filter(Boolean).join('~')

  test(`${path} ${name}`.trim(), async ({ stage }, { titlePath: [file] }) => {
    const backend = await stage.backendFor(file!)
    const sample = typeof describe === 'function' ? await describe({ ...backend, callAs: stage.callAs }) : describe
    const phone = await stage.phoneOf(sample.as === undefined ? '顾明远' : sample.as)
    const { page } = phone
    try {
      await phone.open(sample.from ?? { path, query: sample.query }, await stage.recordsFor(sample))
      if (sample.act) {
        await sample.act(page)
        await phone.settle()
      }
      await expect(page).toHaveURL(({ hash }) => hash.split('?')[0] === `#/${path}`)
      if (sample.shows) await expect(page.getByText(sample.shows).filter({ visible: true }).first()).toBeVisible()
      // What comes by socket or from the phone's database may still be on its way.
      await expect.poll(() => findFaults(page, !!sample.isFailure), { message: 'faults on the screen', timeout: 5000 }).toEqual([])
    }
    finally {
      await takePictures(phone, `screenshots/${picture}`)
      expect.soft([...phone.errors, ...sample.isFailure ? [] : phone.refusals], 'errors and refused calls').toEqual([])
    }
  })
}
