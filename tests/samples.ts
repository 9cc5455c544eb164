import { expect, test as base, type Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import type { PagePath } from '../src/pages'
import type { PlainPath, QueryArgument, QueryFor } from '../src/platform/pageQueries'
import type { StoredRecords, StoredValues } from '../src/platform/storage'
import { findFaults, takePictures } from './samples/screen'
import { Stage } from './samples/stage'

export interface Circumstances {
  /** The demo person who opens it; 顾明远 when left out, and null for somebody who is not signed in. */
  as?: string | null
  /** The id of the space that the person works in. */
  space?: number
  /** Other records that earlier pages leave on the phone, by key. */
  stored?: Partial<StoredValues> & { [Key in keyof StoredRecords]?: Partial<StoredRecords[Key]> }
  /** Taps and typing before the check and the picture: the way from `from`, an opened dialog, a filled form. */
  act?: (phone: Page) => Promise<unknown>
  /** A text that proves the page has found its record. */
  shows?: string | RegExp
  /** The sample is about a failure, so refused calls and a failure state are no fault. */
  isFailure?: boolean
}

type WithQuery<Path extends PagePath> = QueryArgument<Path> extends []
  ? { query?: never }
  : [] extends QueryArgument<Path> ? { query?: QueryFor<Path> } : { query: QueryFor<Path> }

/** A page that needs a store's state or a page below it is reached from another, by the taps of `act`. */
export interface FromAnotherPage extends Circumstances {
  from: { [Path in PagePath]: { path: Path } & WithQuery<Path> }[PagePath]
  query?: never
}

/** One way in which a page is opened. */
export type Sample<Path extends PagePath> = FromAnotherPage | Circumstances & WithQuery<Path> & { from?: never }

/** Without a literal in the expected type, the compiler would widen the `1` of a returned query to `number`. */
interface KeepsLiterals { query?: Record<string, 0 | '' | true | NonNullable<unknown> | null | undefined> }
type Given<Value> = Value | ((world: Backend & Pick<Stage, 'callAs'>) => Value & KeepsLiterals | Promise<Value & KeepsLiterals>)
type LooseSample = Circumstances & Partial<Pick<FromAnotherPage, 'from'>> & { query?: object }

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
export function testPage(path: PlainPath): void
export function testPage<Path extends PagePath>(path: Path, sample: Given<Sample<NoInfer<Path>>>): void
export function testPage<Path extends PagePath>(path: Path, name: string, sample: Given<Sample<NoInfer<Path>>>): void
export function testPage(path: PagePath, ...rest: unknown[]): void {
  const [name, describe = {}] = (typeof rest[0] === 'string' ? rest : ['', ...rest]) as [string, Given<LooseSample>?]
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
