import { createHash } from 'node:crypto'
import type { Page, Route, WebSocketRoute } from '@playwright/test'
import type { Tables } from '../../backend/core/world'
import type { Backend } from '../../backend/server'
import { toPath } from '../../src/common/call'
import { expect } from '../world'
import { seeSuccess, type AnyCall, type Network, type Write } from './network'
import { expectToast } from './phone'

/**
 * Draws numbers between 0 and 1. Each depends only on the seed, on what it is drawn for and on how often that was drawn for before,
 * so calls that overtake each other don't change one another's lot.
 */
function createDraw(seed: string): (purpose: string) => number {
  const counts = new Map<string, number>()
  return (purpose) => {
    const count = counts.get(purpose) ?? 0
    counts.set(purpose, count + 1)
    return createHash('sha256').update(`${seed} ${purpose} ${count}`).digest().readUInt32BE() / 2 ** 32
  }
}

const LONGEST_DELAY = 120
const REFUSAL = '服务繁忙'

/** The ways in which a call fails, and what the phone says then. */
const refusal = { toast: REFUSAL, play: (route: Route) => route.fulfill({ json: { code: 5000, message: REFUSAL, data: null } }) }
const cut = { toast: '网络异常，请稍后重试', play: (route: Route) => route.abort('connectionreset') }
type Fault = typeof refusal

function matching({ address }: AnyCall): (url: URL) => boolean {
  const path = new RegExp(`^${toPath(address).split('?')[0]!.replace(/:\w+/g, '[^/]+')}$`)
  return url => path.test(url.pathname)
}

/** The tables in which a call that counts twice would show. */
const ledger: (keyof Tables)[] = [
  'projectLeads',
  'leadApplications',
  'talks',
  'nodes',
  'memberships',
  'invitations',
  'contracts',
  'contractMembers',
  'moduleComments',
  'confirmations',
  'confirmEntries',
  'signatories',
  'contractVersions',
  'tasks',
  'verdicts',
  'payOrders',
  'payApprovals',
  'payAttempts',
  'refunds',
]

/** A phone's socket, which can be cut. While it is down, the next socket doesn't get through to sign in. */
class Line {
  private ends: WebSocketRoute[] = []
  private isUp = Promise.resolve()

  carry = (socket: WebSocketRoute) => {
    const server = socket.connectToServer()
    socket.onMessage(frame => void this.isUp.then(() => server.send(frame)))
    this.ends = [socket, server]
  }

  async cutDuring(meanwhile: () => Promise<unknown>) {
    let mend = () => {}
    this.isUp = new Promise((resolve) => { mend = resolve })
    for (const end of this.ends) await end.close()
    await meanwhile()
    mend()
  }
}

/**
 * Every call is delayed. Each write is first refused or cut before it arrives; then it arrives twice, and its answer is lost.
 * Of the reads that the road names together, one is refused or cut. A phone that listens loses its socket.
 */
export function faultyNetwork({ api }: Backend, seed: string): Network {
  const draw = createDraw(seed)
  const pick = <Choice>(choices: Choice[], purpose: string) => choices[Math.floor(draw(purpose) * choices.length)]!
  const pickFault = ({ address }: AnyCall): Fault => pick([refusal, cut], `fault of ${address}`)
  const pickCall = (calls: AnyCall[]) => pick(calls, `one of ${calls.map(({ address }) => address)}`)
  const readLedger = () => JSON.parse(JSON.stringify(ledger.map(name => api.world.table(name)))) as unknown
  const lines = new Map<Page, Line>()

  /** Has a call sent, and holds it back. */
  async function hold(phone: Page, call: AnyCall, send: () => Promise<unknown>): Promise<Route> {
    let held: Route | undefined
    await phone.route(matching(call), (route) => { held = route }, { times: 1 })
    await send()
    await expect.poll(() => !!held, { message: `${call.address} is sent`, intervals: [20] }).toBe(true)
    return held!
  }

  async function seeFailure(phone: Page, { failure, reopen, typed = [] }: Write, route: Route, { toast, play }: Fault) {
    if (failure) await play(route).then(() => expect(failure).toBeVisible())
    else await expectToast(phone, toast, () => play(route))
    await reopen?.()
    for (const [field, text] of typed) await expect(field).toHaveValue(text)
  }

  return {
    async connect(phone, owner) {
      const line = new Line()
      lines.set(phone, line)
      await phone.routeWebSocket(/zanth-socket/, line.carry)
      await phone.route('**/v1-zanth/**', async (route) => {
        const path = new URL(route.request().url()).pathname.replace(/\d+/g, '')
        await new Promise(resolve => setTimeout(resolve, draw(`${owner}'s delay of ${path}`) * LONGEST_DELAY))
        await route.continue()
      })
    },

    async write(phone, write) {
      const { call, send, sendAgain = send, sendUnanswered = sendAgain, success, caughtUp } = write
      await seeFailure(phone, write, await hold(phone, call, send), pickFault(call))

      const route = await hold(phone, call, sendAgain)
      if (success) await expect(success, 'no success before the call has arrived').toBeHidden()
      await route.fetch()
      const written = readLedger()
      await route.fetch()
      if (!write.isReplacing) expect(readLedger(), 'a call that arrives twice counts once').toEqual(written)
      if (caughtUp) {
        await cut.play(route)
        return expect(caughtUp).toBeVisible()
      }
      await seeFailure(phone, write, route, cut)
      await sendUnanswered()
      await seeSuccess(write)
    },

    async read(phone, calls, open) {
      const call = pickCall(calls)
      const isCall = matching(call)
      const failed = phone.locator('[data-failed]').filter({ visible: true }).last()
      await phone.route(isCall, pickFault(call).play)
      await open()
      await expect(failed, `the failure of ${call.address} shows`).toBeVisible()
      await phone.unroute(isCall)
      // A frame may make the page load again before the tap does.
      await expect(async () => {
        if (await failed.isVisible()) await failed.getByRole('button').tap({ timeout: 2000 })
        expect(await failed.isVisible()).toBe(false)
      }).toPass({ timeout: 30_000, intervals: [50] })
    },

    async readUnasked(phone, calls, cause) {
      const call = pickCall(calls)
      const isCall = matching(call)
      const { play } = pickFault(call)
      let hasFailed = false
      await phone.route(isCall, route => play(route).then(() => { hasFailed = true }), { times: 1 })
      await cause()
      await expect.poll(() => hasFailed, { message: `${call.address} is sent`, intervals: [20] }).toBe(true)
    },

    listen: (phone, meanwhile) => lines.get(phone)!.cutDuring(meanwhile),
  }
}
