/*
 * Opens the same contract on two signed-in phones, starts a request on the first and checks that
 * both show its timeout. A shortened expiry on the first phone spares the test the full wait.
 */
import type { Contract } from '../backend/services/contract'
import { expect, test } from './world'
test('times out on both phones', async ({ openAs, backend }) => {
  const name = '储能电池采购合同'
  const { id } = backend.api.world.table<Contract>('contracts').find(contract => contract.name === name)!
  const phones = [await openAs('顾明远', 'pages/chat/chat'), await openAs('王启明', 'pages/chat/chat')]
  for (const phone of phones) {
    phone.on('console', m => console.log(m.type(), m.text().slice(0, 200)))
    await phone.getByText(name).click()
    await phone.waitForURL(/scene=4/)
    await phone.goto(phone.url().replace('scene=4', `scene=2&id=${id}`))
  }
  // Only the first phone gets the changed answer, and each fetch counts its 7 seconds anew. The
  // route must stand before the taps below cause that fetch.
  await phones[0].route('**/voteInfo/*', async (route) => {
    const response = await route.fetch()
    const json = await response.json()
    json.data.expireTime = new Date(Date.now() + 7000).toISOString()
    await route.fulfill({ response, json })
  })
  await phones[0].getByRole('button', { name: '更多', exact: true }).click()
  await phones[0].getByRole('button', { name: '改约' }).click()
  for (const phone of phones) await expect(phone.getByRole('timer')).toHaveText(/^00:00:0\d$/)
  // Nine seconds outlast the seven set above.
  await phones[0].waitForTimeout(9000)
  for (const [i, phone] of phones.entries()) await phone.screenshot({ path: `/tmp/x${i}.png` })
  for (const phone of phones) await expect(phone.getByText('申请超时未获通过')).toBeVisible()
  // After a reload, the notice can't be left over from the page's earlier state.
  await phones[1].reload()
  await expect(phones[1].getByText('申请超时未获通过')).toBeVisible()
})
