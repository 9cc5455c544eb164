/*
 * Compares the processor time of a key stroke in the app's merchant form with that in a form of
 * one row. Both phones stay open on their forms, and the rounds type the same text into them in
 * turns.
 */
import type { Page } from '@playwright/test'
import { addressOf } from '../world'
import { timeWork } from './clock'
import { alternate, printRatio } from './compare'
import { closePhones, newPhone, newPhoneOf, type Bench } from './phone'

const text = 'QimingGrid'

/** The work for one key, from its event to the paint. The pause between the keys gives each a frame of its own. */
async function timeKeyStroke(phone: Page) {
  const field = phone.getByLabel('商户简称')
  // The field is emptied so that each round starts alike and the check below can compare the whole
  // value.
  await field.fill('')
  await phone.waitForTimeout(300)
  const work = await timeWork(phone, () => phone.keyboard.type(text, { delay: 60 }))
  if (await field.inputValue() !== text) throw new Error('The field has not taken the keys.')
  // Ten keys are typed, so 50 ms of work make 5 ms for each.
  return work / text.length
}

export async function benchTyping(bench: Bench): Promise<void> {
  const { spaces, merchants } = bench.backend.demo
  const { space, node } = spaces.qiming
  const currentSpace = { id: space.id, spaceName: space.name, opeId: node.id, opeName: node.name, spaceType: space.kind }
  // `newPhone` stringifies each record once more, so this one is stored as a JSON text within a
  // JSON string.
  const merchantForm = await newPhoneOf(bench, '顾明远', { 'current-space-data': JSON.stringify(currentSpace) })
  await merchantForm.goto(addressOf('pages/tools/account-management/merchant-activation-edit', { id: merchants.rejected.id }))
  const oneRow = await newPhone(bench)
  await oneRow.goto(`${await bench.serveReference('plain')}#form`)

  const rounds = await alternate(9, () => timeKeyStroke(merchantForm), () => timeKeyStroke(oneRow))
  printRatio('a key stroke in the merchant form, against one in a form of one row (processor time)', rounds, 1.4)
  await closePhones(merchantForm, oneRow)
}
