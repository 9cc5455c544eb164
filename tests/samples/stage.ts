import type { Browser } from '@playwright/test'
import { signIn } from '../../backend/demo/users'
import type { Backend } from '../../backend/server'
import { callAs, type Caller } from '../../backend/testing'
import { getSpaceContent } from '../../src/api/space'
import type { Circumstances } from '../samples'
import { newPhone, startBackend } from '../world'
import { WatchedPhone } from './watchedPhone'

/** The world and the phones that the samples of one file share, since starting them costs far more than opening a page. */
export class Stage {
  private file = ''
  private backend?: Backend
  private readonly phones = new Map<string | null, WatchedPhone>()
  private readonly callers = new Map<string, Caller>()

  constructor(private readonly browser: Browser) {}

  async backendFor(file: string): Promise<Backend> {
    if (file !== this.file) await this.close()
    this.file = file
    return this.backend ??= await startBackend()
  }

  /** Sends calls as a person. Each signs in only once, since a third login would end that of the phone. */
  callAs = async (name: string): Promise<Caller> => {
    if (!this.callers.has(name)) this.callers.set(name, await callAs(this.backend!, name))
    return this.callers.get(name)!
  }

  async phoneOf(name: string | null): Promise<WatchedPhone> {
    if (!this.phones.has(name)) {
      const loginInfo = name ? await signIn(this.backend!, name) : undefined
      const phone = new WatchedPhone(await newPhone(this.browser, this.backend!.url, loginInfo))
      await phone.start({ isSignedIn: !!name })
      this.phones.set(name, phone)
    }
    return this.phones.get(name)!
  }

  async recordsFor({ as, space, stored }: Circumstances): Promise<Record<string, unknown>> {
    if (!space) return { ...stored }
    const person = await this.callAs(as ?? '顾明远')
    return { 'current-space-data': await person(getSpaceContent, { spaceId: space }), ...stored }
  }

  async close(): Promise<void> {
    for (const { page } of this.phones.values()) await page.context().close()
    await this.backend?.close()
    this.phones.clear()
    this.callers.clear()
    this.backend = undefined
  }
}
