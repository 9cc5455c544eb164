import type { Locator, Page } from '@playwright/test'
import type { Call } from '../../src/common/call'
import { expect } from '../world'

export type AnyCall = Pick<Call<never, unknown>, 'address'>

/** A step of the road that changes something in the back end. */
export interface Write {
  call: AnyCall
  /** The taps that send the call. */
  send: () => Promise<unknown>
  /** The taps that send it after a failure, if they are other ones. */
  sendAgain?: () => Promise<unknown>
  /** The taps that follow a lost answer, if they are other ones again. */
  sendUnanswered?: () => Promise<unknown>
  /** What shows only when the step has been taken. A hand-over to another app has none. */
  success?: Locator
  /** What marks a failure, if that is not a toast. */
  failure?: Locator
  /** The fields that a failure must leave filled, each with its text. */
  typed?: [field: Locator, text: string][]
  /** The taps that lead back to the fields, if sending has closed their dialog. */
  reopen?: () => Promise<unknown>
  /** The taps that follow a success which came with its answer. */
  goOn?: () => Promise<unknown>
  /** What shows by itself although the answer was lost. Without it the person sends again, and must then see the success. */
  caughtUp?: Locator
  /** A repeated call replaces what the first has made. The road's end checks that only one of them counted. */
  isReplacing?: boolean
}

type Taps = () => Promise<unknown>

/** The road names its calls, so that a network can make them fail. A sound network only takes the taps. */
export interface Network {
  /** Runs before the phone opens the app. */
  connect: (phone: Page, owner: string) => Promise<unknown>
  write: (phone: Page, write: Write) => Promise<unknown>
  /** `open` shows a page or a sheet that needs all of these calls. */
  read: (phone: Page, calls: AnyCall[], open: Taps) => Promise<unknown>
  /** `cause` makes the phone send these calls by itself, while what it shows stays on the screen. */
  readUnasked: (phone: Page, calls: AnyCall[], cause: Taps) => Promise<unknown>
  /** What happens in `meanwhile` is told to the phone by its socket. */
  listen: (phone: Page, meanwhile: Taps) => Promise<unknown>
}

export async function seeSuccess({ success, goOn }: Write): Promise<void> {
  if (success) await expect(success).toBeVisible()
  await goOn?.()
}

export const soundNetwork: Network = {
  async connect() {},
  write: (_phone, write) => write.send().then(() => seeSuccess(write)),
  read: (_phone, _calls, open) => open(),
  readUnasked: (_phone, _calls, cause) => cause(),
  listen: (_phone, meanwhile) => meanwhile(),
}
