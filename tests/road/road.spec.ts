/*
 * Plays one long journey through the app on two phones, first over a network that delays, refuses
 * and cuts calls, then over a sound one. Each run opens the phones, takes the steps in the order
 * of their table and gives them the same pages along with the network's functions. At the end the
 * backend's tables are read, to show that no repeated call was carried out twice.
 */
import type { Browser, Page } from '@playwright/test'
import { versionsOf } from '../../backend/contracts/contracts'
import { signIn } from '../../backend/demo/users'
import { approvalsOf, attemptsOf, ordersOf, refundsOf } from '../../backend/payments/orders'
import type { Backend } from '../../backend/server'
import { OrderStatus, PayStatus } from '../../src/api/payOrder'
import { addressOf, expect, newPhone, test } from '../world'
import { amendContract, confirmContract, seatBothParties, signContract, startContract, writeContract } from './contract'
import { faultyNetwork } from './faults'
import { findLead, handOverLead, publishLead, talkAboutLead } from './lead'
import { soundNetwork, type Network } from './network'
import { approveOrder, payOrder, raiseOrder, refundOrder } from './payment'
import { CONTRACT, PROJECT, TASK, type Road } from './road'
import { acceptTask, admitChecker, doTask, sendTaskBack } from './task'

/** Each step begins where the one before has left the two phones. No phone is reloaded or given an address. */
const steps: Record<string, (road: Road) => Promise<void>> = {
  'a lead is published': publishLead,
  'the lead is found': findLead,
  'they talk about it': talkAboutLead,
  'it is handed over into a space': handOverLead,
  'a project contract is started': startContract,
  'both parties take their seats': seatBothParties,
  'the contract is written': writeContract,
  'both confirm it': confirmContract,
  'both sign it': signContract,
  'party A joins the work unit': admitChecker,
  'the task is done': doTask,
  'the task is sent back and done again': sendTaskBack,
  'the task is accepted': acceptTask,
  'a payment is raised': raiseOrder,
  'the payment is approved': approveOrder,
  'it is paid': payOrder,
  'it is refunded': refundOrder,
  'the contract is amended': amendContract,
  'both confirm the amendment': confirmContract,
  'both sign again': signContract,
}

/**
 * Rows are found by their names and counted, since a call that was repeated and carried out twice
 * would leave a second row that the screens need not show.
 */
function expectEverythingOnce({ api }: Backend, start: number) {
  const { world } = api
  expect(world.table('projectLeads').filter(({ projectName }) => projectName === PROJECT)).toHaveLength(1)
  expect(world.table('spaces').filter(({ name }) => name === PROJECT)).toHaveLength(1)

  const contracts = world.table('contracts').filter(({ name }) => name === CONTRACT)
  // An array here also fixes the length, so a second contract of this name fails even if it is
  // signed too.
  expect(contracts).toMatchObject([{ sts: 'SIGNED_SUCCESS' }])
  // Both versions have to be there in this order, the first amount and then the amended one.
  expect(versionsOf(api, contracts[0]!).map(({ terms }) => terms.amount)).toEqual([100_000, 75_000])

  for (const words of ['我对这个项目有兴趣', '欢迎，请提交申请', '金额没有问题']) {
    // Messages from before the start are left out, so one that the world already held with the
    // same words does no harm.
    expect(world.table('messages').filter(({ content, sendTime }) => content.includes(words) && sendTime > start), words).toHaveLength(1)
  }

  const task = world.table('tasks').find(({ taskName }) => taskName === TASK)!
  expect(world.table('verdicts').filter(({ workId }) => workId === task.id).map(({ checkRemark }) => checkRemark)).toEqual(['缺少出厂报告', '报告齐全'])

  const orders = ordersOf(api, contracts[0]!.id)
  expect(orders).toMatchObject([{ fen: 2_500_000, status: OrderStatus.REFUNDED }])
  expect(approvalsOf(api, orders[0]!)).toHaveLength(1)
  // Lapsed attempts may be left in any number, but without them exactly one paid attempt must
  // remain.
  expect(attemptsOf(api, orders[0]!).map(({ status }) => status).filter(status => status !== PayStatus.LAPSED)).toEqual([PayStatus.PAID])
  expect(refundsOf(api, orders[0]!)).toHaveLength(1)
}

/** Other seeds give other faults: `FAULT_SEED=7 npm run journeys -- road`. */
const seed = process.env.FAULT_SEED ?? '1'

/**
 * These are makers and not networks, because the faulty one needs the backend of its own test.
 */
const networks: Record<string, (backend: Backend) => Network> = {
  'while calls are delayed, refused and cut': backend => faultyNetwork(backend, seed),
  'on a sound network': () => soundNetwork,
}

async function openPhone(browser: Browser, backend: Backend, network: Network, owner: string): Promise<Page> {
  const phone = await newPhone(browser, backend.url, await signIn(backend, owner))
  // The clock and the network have to be in place before the first address is opened. The page
  // then starts its timers on the clock that `fastForward` moves in the phone helpers.
  await phone.clock.install()
  await network.connect(phone, owner)
  await phone.goto(addressOf('pages/home/index'))
  // Most taps wait for a page or a sheet to come to rest, which would take half of the road's time.
  const devTools = await phone.context().newCDPSession(phone)
  // At this rate an animation of 300 ms is over in 15 ms.
  await devTools.send('Animation.setPlaybackRate', { playbackRate: 20 })
  return phone
}

for (const [condition, makeNetwork] of Object.entries(networks)) {
  test(`two enterprises go from a lead to an amended contract ${condition}`, async ({ backend, browser, page: desk }) => {
    const start = Date.now()
    const network = makeNetwork(backend)
    const [gu, wang] = await Promise.all([openPhone(browser, backend, network, '顾明远'), openPhone(browser, backend, network, '王启明')])
    const errors: Error[] = []
    for (const phone of [gu, wang]) phone.on('pageerror', error => errors.push(error))

    try {
      // A step that throws ends the loop, as the later ones would find the phones in the wrong
      // place.
      for (const [title, take] of Object.entries(steps)) await test.step(title, () => take({ gu, wang, desk, ...network }))
    }
    finally {
      for (const phone of [gu, wang]) await phone.context().close()
    }
    expectEverythingOnce(backend, start)
    expect(errors).toEqual([])
  })
}
